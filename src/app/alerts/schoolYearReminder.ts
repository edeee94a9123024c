import { can } from '@/core/utils/can'
import { dayjs } from '@/core/utils/dates'
import type { School } from '@/models/people/schools'
import { getUpcomingSchoolYear, hasSchoolYearEnded, isEndOfSchoolYear } from '@/models/people/schoolYears'

const key = 'schoolYearChangeReminderHiddenUntil'

/** Whether it is time to lead the school into its next year. Put off before the old one ends, it waits for the end. */
export function isSchoolYearChangeDue(school: Pick<School, 'timetable'> | undefined): boolean {
  if (!school || !can('change-schoolyear', school.timetable)) return false
  const ended = hasSchoolYearEnded(school)
  if (!ended && !(isEndOfSchoolYear(school) && getUpcomingSchoolYear(school))) return false
  const hiddenUntil = localStorage.getItem(key)
  return !hiddenUntil || (ended && !dayjs().isBefore(hiddenUntil))
}

export const putOffReminder = () => localStorage.setItem(key, dayjs().add(1, 'day').format('YYYY-MM-DD HH:mm:ss'))
