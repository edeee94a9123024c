import { d, dayjs } from '@/core/utils/dates'
import { getDateTime } from '@/core/utils/dateTime'

const MINUTE = 60_000

export interface Times {
  begins_at: string | null
  ends_at: string | null
  is_all_day: boolean
}

const isFromMidnight = (moment: string | null) => getDateTime(moment).time === '00:00:00'
const isUntilMidnight = (moment: string | null) => getDateTime(moment).time === '23:59:59'

/** From the first second of the first day to the last one of the last. */
export const wholeDays = ({ begins_at, ends_at }: Times) => ({
  begins_at: d.timestamp(dayjs(begins_at).startOf('day')),
  ends_at: d.timestamp(dayjs(ends_at).endOf('day')),
})

/** The times as they are stored: whoever leaves a day from its beginning to its end as it is means all of it. */
export const storedTimes = (times: Times): Times =>
  times.is_all_day || (isFromMidnight(times.begins_at) && isUntilMidnight(times.ends_at))
    ? { ...wholeDays(times), is_all_day: true }
    : times

/** Reckons by the clock on the wall: who plans from ten to ten means it so, also when the clocks are changed between. */
const wallTime = (moment: string | null) => Date.parse(`${d.timestamp(moment).replace(' ', 'T')}Z`)
const fromWallTime = (time: number) => new Date(time).toISOString().slice(0, 19).replace('T', ' ')

/** Where an event ends whose beginning moves. It keeps its length; what filled a day becomes a lesson long. */
export function movedEnd(begin: string, before: string, end: string | null): string {
  const filledDays = isFromMidnight(before) && isUntilMidnight(end) && !isFromMidnight(begin)
  const minutes = filledDays ? 0 : Math.floor(Math.abs(wallTime(end) - wallTime(before)) / MINUTE)
  return fromWallTime(wallTime(begin) + (minutes || 45) * MINUTE)
}
