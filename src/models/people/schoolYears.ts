import { dayjs } from '@/core/utils/dates'
import { getCurrentActiveSchoolYear, type School } from './schools'

type Timed = Pick<School, 'timetable'>

/** The year after the present one, once the school has it. One that plans far ahead may have more, in any order. */
export function getUpcomingSchoolYear(school: Timed) {
  const current = getCurrentActiveSchoolYear(school)
  const later = school.timetable?.schoolyears.filter(({ key }) => current && key > current.key) ?? []
  return later.sort((one, other) => (one.key < other.key ? -1 : 1))[0]
}

export const hasMoreThanOneSchoolYear = (school: Timed) =>
  Boolean(getCurrentActiveSchoolYear(school)) && school.timetable!.schoolyears.length > 1

export const hasSchoolYearEnded = (school: Timed) =>
  dayjs().isAfter(getCurrentActiveSchoolYear(school)?.ends_at ?? null)

/** The first weeks of the year, and whatever was before. */
function isBeginning(school: Timed, weeks: number): boolean {
  const current = getCurrentActiveSchoolYear(school)
  return Boolean(current) && dayjs().isBefore(dayjs(current!.begins_at).add(weeks, 'weeks'))
}
export const isStartOfSchoolYear = (school: Timed) => isBeginning(school, 3)
export const is8WeeksAfterSchoolYearChange = (school: Timed) => isBeginning(school, 8)

/** The last weeks of the year, and whatever comes after. */
function isEnding(school: Timed, weeks: number): boolean {
  const current = getCurrentActiveSchoolYear(school)
  return Boolean(current) && dayjs().isAfter(dayjs(current!.ends_at).subtract(weeks, 'weeks'))
}
export const isEndOfSchoolYear = (school: Timed) => isEnding(school, 3)
export const isLast10WeeksOfSchoolYear = (school: Timed) => isEnding(school, 10)
