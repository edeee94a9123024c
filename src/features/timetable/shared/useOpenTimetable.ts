import { useRoute, useRouter } from 'vue-router'
import type { Id } from '@/api/replies/timetable'
import { tableOf } from '@/models/records/records'

const kinds = ['users', 'bookables', 'subjects', 'lessons', 'grades', 'teachers']

/** Opens the timetable of a record, at the days that the present one shows. */
export function useOpenTimetable() {
  const route = useRoute()
  const router = useRouter()
  return (record: { id: Id }) => {
    const entity = kinds.find((kind) => kind === tableOf(record)) ?? 'users'
    const name = route.name === 'management-timetable' ? 'management-timetable' : 'timetable'
    return router.push({ name, params: { entity, id: record.id }, query: route.query })
  }
}
