import { useRouter } from 'vue-router'
import { stillHere } from '@/core/routing/navigation'
import { grades } from '@/models/timetable/grades'

/** Leads to the plan of the first class once another project is open, unless the user has gone elsewhere meanwhile. */
export function useNewTimetablePage() {
  const router = useRouter()
  return async function opening(open: () => Promise<unknown>): Promise<void> {
    const isHere = stillHere()
    await open()
    const grade = grades.all()[0]
    if (grade && isHere())
      await router.replace({ name: 'management-timetable', params: { entity: 'grades', id: grade.id } })
  }
}
