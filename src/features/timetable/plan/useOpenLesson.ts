import { useRoute, useRouter } from 'vue-router'
import type { GridLesson } from '@/models/timetable/gridLessons'
import { withoutOverlap } from '../shared/overlaps'

/** Opens a lesson beside the timetable. From one lesson to the next the way back still leads to the timetable. */
export function useOpenLesson() {
  const route = useRoute()
  const router = useRouter()
  return async ({ id: lessonId }: Pick<GridLesson, 'id'>) => {
    const { entity, id } = route.params
    const params = { entity, id }
    const query = withoutOverlap(route.query)
    if (route.name !== 'timetable') await router.replace({ name: 'timetable', params, query })
    await router.push({ name: 'course-details', params: { ...params, lessonId }, query })
  }
}
