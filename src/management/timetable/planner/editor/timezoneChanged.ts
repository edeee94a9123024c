import { dayjs } from '@/core/utils/dates'
import type { Lesson } from '@/models/timetable/lessons'

/** A lesson whose date is midnight elsewhere falls on another day than the one that it is planned for. */
export function timezoneChanged({
  date,
  day,
  time_begins_at,
}: Pick<Lesson, 'date' | 'day' | 'time_begins_at'>): boolean {
  if (!time_begins_at || !date) return false
  const moment = date + time_begins_at
  // times of day are moments of January 1970, and count with the offset of then
  const offset = -new Date(moment).getTimezoneOffset()
  return dayjs.unix(moment).add(offset, 'minute').isoWeekday() !== day
}
