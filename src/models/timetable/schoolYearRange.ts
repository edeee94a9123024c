import { d, dayjs } from '@/core/utils/dates'

/** The school year that a plan is made for: from 20 June on, the coming one. */
export function suggestSchoolYearRange(now = dayjs()) {
  const year = now.year()
  const first = now.isAfter(`${year}-06-20`) ? year : year - 1
  return {
    key: `${first}-${first + 1}`,
    begins_at: `${first}-08-01`,
    ends_at: `${first + 1}-07-15`,
    name: `${first} / ${first + 1}`,
  }
}

/**
 * What the date pickers of a school year allow: the calendar years in which it begins and ends. A date that is none counts as
 * one of the year that is to be planned.
 */
export function getDateRangeBySchoolYear(beginsAt?: string | null, endsAt?: string | null, now = dayjs()) {
  if (!beginsAt || !endsAt) return undefined
  const first = now.year(Number(suggestSchoolYearRange(now).begins_at.slice(0, 4)))
  const yearOf = (date: string, otherwise: typeof now) => (dayjs(date).isValid() ? dayjs(date) : otherwise)
  const begin = yearOf(beginsAt, first)
  const end = yearOf(endsAt, first.add(1, 'year'))
  return {
    minDateBeginsAt: d.timestamp(begin.startOf('year')),
    maxDateBeginsAt: d.timestamp(begin.endOf('year')),
    minDateEndsAt: d.timestamp(end.startOf('year')),
    maxDateEndsAt: d.timestamp(end.endOf('year')),
  }
}

export function dateRangeBySuggestedSchoolYear(now = dayjs()) {
  const { begins_at, ends_at } = suggestSchoolYearRange(now)
  return getDateRangeBySchoolYear(begins_at, ends_at, now)!
}

export type DateBounds = ReturnType<typeof dateRangeBySuggestedSchoolYear>
