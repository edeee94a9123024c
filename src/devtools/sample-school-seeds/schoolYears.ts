import { dayjs } from '@/core/utils/dates'

/** All dates of the seeds count from the moment in which the first page that needs them opens. */
export const now = dayjs()
const monday = now.startOf('isoWeek')

export const dateText = (date: dayjs.Dayjs) => date.format('YYYY-MM-DD')
export const today = dateText(now)

/** Monday at midnight, so many weeks and days from this one. */
export const thisWeek = (weeks = 0, days = 0) => monday.add(weeks, 'week').add(days, 'day')

/** The calendar year in which the school year of a moment began. The next one counts from 20 June on. */
export const firstYearAt = (moment: dayjs.Dayjs) =>
  moment.isAfter(`${moment.year()}-06-20`) ? moment.year() : moment.year() - 1

/** School years overlap by three months, as they do on the platform. */
const schoolYear = (first: number) => ({
  key: `${first}-${first + 1}`,
  begins_at: `${first}-06-01`,
  ends_at: `${first + 1}-09-01`,
  name: `${first} / ${first + 1}`,
})

const firstYear = firstYearAt(now)
export const seedCurrentSchoolYear = schoolYear(firstYear)
export const seedPreviousSchoolYear = schoolYear(firstYear - 1)

/** Such as "11-22" in the calendar year in which the school year began. */
export const inFirstYear = (day: string) => `${firstYear}-${day}`
