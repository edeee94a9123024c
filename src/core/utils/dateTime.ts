import type { ConfigType } from 'dayjs'
import { d, dayjs } from './dates'

/** Minutes after midnight, as the clock on the wall has them. */
export const minutesOfDay = (date: Date): number => date.getHours() * 60 + date.getMinutes()

/**
 * A moment of the class book by the clock of the school, which is what goes back there. Abroad, a device would make another
 * time of it, or another day.
 */
export const schoolTime = (moment: string): string => moment.replace(/[+-]\d\d:?\d\d$/, '')

/** The end of a day means its last second. */
export function getDateTime(value: ConfigType) {
  const time = dayjs(value).format('HH:mm:ss')
  return {
    dateWithTime: d.timestamp(value),
    date: d.yearlong_month_date(value),
    time: time.startsWith('23:59') ? '23:59:59' : time,
  }
}

/** Changes the date of a moment, or its time, which is then a text such as "14:30". */
export function mergeDateTime(value: ConfigType, base: ConfigType, part: 'date' | 'time'): string {
  const [date, time] =
    part === 'date' ? [getDateTime(value).date, getDateTime(base).time] : [getDateTime(base).date, String(value)]
  return d.timestamp(`${date} ${time}`)
}

/** Goes some days on or back, past the days after the last weekday (Monday is 1). */
export function addWeekdays(date: dayjs.Dayjs, days: number, lastWeekday: number): dayjs.Dayjs {
  const moved = date.add(days, 'day')
  if (moved.isoWeekday() <= lastWeekday) return moved
  return days < 0 ? moved.isoWeekday(lastWeekday) : moved.add(1, 'week').isoWeekday(1)
}

/** The moment of a time on a date; without a complete time, such as "07:30", the end of that day. */
export const generateDateTime = (date: ConfigType, time?: string | null): string =>
  dayjs(`${d.yearlong_month_date(date)} ${/^\d\d:\d\d$/.test(time ?? '') ? time : '23:59'}`).format()
