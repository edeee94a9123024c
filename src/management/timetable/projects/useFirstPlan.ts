import { useRoute, useRouter } from 'vue-router'
import { grades } from '@/models/timetable/grades'
import { timetable_meta } from '@/models/timetable/timetableMeta'

/** Opens the plan of the first class, with the days that its project has. */
export function useFirstPlan() {
  const route = useRoute()
  const router = useRouter()
  return async (): Promise<void> => {
    const grade = grades.all()[0]
    if (!grade) return
    const { startDate } = route.query
    const daysToShow = timetable_meta.all()[0]?.days_to_show
    const params = { entity: 'grades', id: grade.id }
    // what was open over another plan is closed
    const state = { windows: 0 }
    await router.replace({ name: 'management-timetable', params, query: { startDate, daysToShow }, state })
  }
}
