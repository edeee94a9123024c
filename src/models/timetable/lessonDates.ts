import type { LessonOfDay } from '@/api/replies/timetable'

const HOUR = 60 * 60 * 1000

/** The time zone that the device names, if it does. */
export const deviceZone = (): string | undefined => Intl.DateTimeFormat().resolvedOptions().timeZone

/** minutes before UTC */
const offsetOf = (date: Date) => -date.getTimezoneOffset()

const lastSunday = (year: number, month: number) => {
  const last = new Date(year, month + 1, 0)
  return new Date(year, month, last.getDate() - last.getDay())
}

/** How many hours a lesson moves, so that it stands beside the periods, which come without a day. */
function correction(begin: Date, zone: string | undefined): number {
  const year = begin.getFullYear()
  const offset = offsetOf(begin)
  const isDaylightSaving = offset > offsetOf(new Date(year, 0)) || offset > offsetOf(new Date(year, 5))
  const isSummer = begin > lastSunday(year, 2) && begin < lastSunday(year, 9)
  if (zone ? zone === 'Europe/Istanbul' : offset === 180) return isSummer ? 0 : -1
  if (zone ? zone === 'America/Mexico_City' : offset === -360) return 0
  const isShifted = (offset === 0 && !isDaylightSaving) || (isSummer && !(offset === 120 && isDaylightSaving))
  return isShifted ? 1 : 0
}

/** When a lesson begins and ends, as the device shows it. */
export function getLessonDates(
  { begins_at, ends_at }: Pick<LessonOfDay, 'begins_at' | 'ends_at'>,
  zone = deviceZone(),
): { lessonDateBegins: Date; lessonDateEnds: Date } {
  const moved = correction(new Date(begins_at * 1000), zone) * HOUR
  return {
    lessonDateBegins: new Date(begins_at * 1000 + moved),
    lessonDateEnds: new Date(ends_at * 1000 + moved),
  }
}
