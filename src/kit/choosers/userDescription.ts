/*
 * Finds the line of text that describes a user in a list. `userDescription` returns at the first
 * case that fits: the period of a course enrolment, then a pending user without a subtitle, then
 * the date of expiry, and at last the subtitle with the way of joining. The period comes from
 * `enrolmentPeriod`, which compares its dates with the active school year of `mySchool`.
 */
import { d, dayjs } from '@/core/utils/dates'
import { t, textFor } from '@/core/text/texts'
import { mySchool } from '@/models/people/me'
import { getCurrentActiveSchoolYear } from '@/models/people/schools'
import type { User } from '@/models/people/users'

/** What lists show of a user, from the records or from elsewhere. */
export type ListedUser = Pick<User, 'id' | 'type' | 'meta'> &
  Partial<Pick<User, 'state' | 'sex' | 'is_admin' | 'method' | 'expire_at'>>

/** How long a student takes part in a course. */
export interface CourseEnrollment {
  state: string
  joined_at?: string | null
  left_at?: string | null
}

const isSameDay = (a: string, b: string) => dayjs(a).isSame(b, 'day')

export function enrolmentPeriod({ joined_at, left_at }: CourseEnrollment): string {
  const year = mySchool.value && getCurrentActiveSchoolYear(mySchool.value)
  const fromBegin = year && joined_at && isSameDay(joined_at, year.begins_at)
  // Somebody who has not left counts as staying until the end, even when no school year is known.
  const tilEnd = !left_at || (year && isSameDay(left_at, year.ends_at))
  const texts = 'classbook.course_selection.enrolled_user_description'
  if (fromBegin && tilEnd) return t(`${texts}.whole_schoolyear`)
  // A missing `joined_at` leaves an empty place here, which the filter drops, so the text then
  // starts with the word for "to".
  return [
    fromBegin ? t(`${texts}.schoolyear_begin`) : joined_at && d.date(joined_at),
    t(`${texts}.to`),
    tilEnd ? t(`${texts}.schoolyear_end`) : d.date(left_at),
  ]
    .filter(Boolean)
    .join(' ')
}

const isEnrolled = (user: ListedUser, enrolment?: Partial<CourseEnrollment>): enrolment is CourseEnrollment =>
  user.state === 'ACTIVE' && ['SELECTED', 'DESELECTED'].includes(enrolment?.state ?? '')

export function userDescription(
  user: ListedUser,
  { enrolment, showMethod }: { enrolment?: Partial<CourseEnrollment>; showMethod?: boolean } = {},
): string {
  const subtitle = user.meta.subtitle ?? ''
  if (isEnrolled(user, enrolment)) return enrolmentPeriod(enrolment)
  if (user.state === 'PENDING' && !subtitle) return t('ui.kivo_user_list_item.user_description.pending')
  if (user.expire_at) return t('ui.kivo_user_list_item.user_description.expires', { date: d.date(user.expire_at) })
  const method = showMethod && user.method && textFor(`channels.edit.users_list.user_join_types.${user.method}`)
  return [subtitle, method && `· ${method}`].filter(Boolean).join(' ')
}
