import { dayjs } from '@/core/utils/dates'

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
