import { can } from '@/core/utils/can'
import { d, dayjs } from '@/core/utils/dates'
import { stored } from '@/core/utils/stored'
import type { School } from '@/models/people/schools'
import { getUpcomingSchoolYear, hasSchoolYearEnded, isEndOfSchoolYear } from '@/models/people/schoolYears'

const hiddenUntil = () => stored('schoolYearChangeReminderHiddenUntil', '')

/** Whether it is time to lead the school into its next year. Put off before the old one ends, it waits for the end. */
export function isSchoolYearChangeDue(school: Pick<School, 'timetable'> | undefined): boolean {
  if (!school || !can('change-schoolyear', school.timetable)) return false
  const ended = hasSchoolYearEnded(school)
  if (!ended && !(isEndOfSchoolYear(school) && getUpcomingSchoolYear(school))) return false
  const { value: end } = hiddenUntil()
  return !end || (ended && !dayjs().isBefore(end))
}

export const putOffReminder = () => void (hiddenUntil().value = d.timestamp(dayjs().add(1, 'day')))
