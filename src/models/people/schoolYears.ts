import { dayjs } from '@/core/utils/dates'
import { getCurrentActiveSchoolYear, type School } from './schools'

type Timed = Pick<School, 'timetable'>

/** The year after the present one, once the school has it. */
export function getUpcomingSchoolYear(school: Timed) {
  const current = getCurrentActiveSchoolYear(school)
  return current && school.timetable?.schoolyears.find(({ key }) => key > current.key)
}

export const hasSchoolYearEnded = (school: Timed) =>
  dayjs().isAfter(getCurrentActiveSchoolYear(school)?.ends_at ?? null)

/** Its first three weeks, and whatever was before. */
export function isStartOfSchoolYear(school: Timed): boolean {
  const current = getCurrentActiveSchoolYear(school)
  return Boolean(current) && dayjs().isBefore(dayjs(current!.begins_at).add(3, 'weeks'))
}

/** Its last three weeks, and whatever comes after. */
export function isEndOfSchoolYear(school: Timed): boolean {
  const current = getCurrentActiveSchoolYear(school)
  return Boolean(current) && dayjs().isAfter(dayjs(current!.ends_at).subtract(3, 'weeks'))
}
