import type { SchoolTimetable } from '@/api/replies/timetable'
import { dayjs } from '@/core/utils/dates'

type Told = 'active' | 'from_yesterday' | 'two_days_old' | 'not_published'

/** How old a school's timetable is, at a glance: a colour, and the name of the text that says the same. */
export function uploadState(
  { last_updated_at, meta }: Pick<SchoolTimetable, 'last_updated_at' | 'meta'>,
  now: number,
): { color: 'danger' | 'warning' | 'success' | 'gray' | 'dark'; text?: Told } {
  if (meta?.state === 'PROCESSING') return { color: 'gray', text: 'not_published' }
  if (meta?.state !== 'DONE') return { color: 'dark' }
  const days = last_updated_at ? dayjs(now).diff(last_updated_at, 'day') : 0
  if (days >= 2) return { color: 'danger', text: 'two_days_old' }
  return days >= 1 ? { color: 'warning', text: 'from_yesterday' } : { color: 'success', text: 'active' }
}
