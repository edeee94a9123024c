import { dayjs } from '@/core/utils/dates'
import type { Holiday } from '@/models/timetable/holidays'
import type { Days } from '../projects/projectDates'

/** Whether these days and a holiday have one in common. The last day of each counts in full. */
export function overlaps({ begins_at, ends_at }: Days, holiday: Pick<Holiday, 'begins_at' | 'ends_at'>): boolean {
  const first = dayjs(begins_at)
  const last = dayjs(ends_at)
  return !dayjs.unix(holiday.begins_at).isAfter(last, 'day') && !dayjs.unix(holiday.ends_at).isBefore(first, 'day')
}
