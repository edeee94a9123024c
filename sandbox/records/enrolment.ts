import type { Platform } from '../platform.ts'
import type { Course } from '../school/timetable.ts'
import { DAY, later } from '../times.ts'
import { displayname, personRow, type Person } from './person.ts'
import { schoolYearStart } from './school.ts'
import { state } from '../state.ts'

export const STATES = ['SELECTED', 'DESELECTED', 'PENDING'] as const

/** Whether a pupil belongs to a course of his class, and how long. */
export interface Enrolment {
  id: number
  state: (typeof STATES)[number]
  joined_at: string
  /** null for the end of the school year */
  left_at: string | null
}

export const firstDay = () => `${schoolYearStart()}-08-01`

/** Pupils whose classes have a course. */
export const candidatesOf = ({ people }: Platform, course: Course) =>
  people
    .filter(
      ({ type, state, grade_id }) =>
        type === 'STUDENT' && state === 'ACTIVE' && !!grade_id && course.grade_ids.includes(grade_id),
    )
    .sort((one, other) => one.lastname.localeCompare(other.lastname, 'de'))

/** Every pupil has one of these for his class, whatever his courses. */
export const gradeEnrolmentId = ({ id }: Person) => 50_000 + id

/** A few of each class are new at school. Some have begun their lessons, the others wait for their courses. */
function beginning(pupil: Person): Pick<Enrolment, 'state' | 'joined_at'> {
  const place = pupil.id % 8
  if (pupil.id < 100 || pupil.id >= 3000 || place > 1) return { state: 'SELECTED', joined_at: firstDay() }
  const weekAgo = later(-7 * DAY).slice(0, 10)
  return place ? { state: 'SELECTED', joined_at: weekAgo } : { state: 'PENDING', joined_at: firstDay() }
}

const idOf = (course: Course, pupil: Person) => course.id * 100_000 + pupil.id

/** Of several courses at the same time, everybody takes one. The accounts have yet to choose. */
function chosen({ timetable }: Platform, course: Course, pupil: Person): Pick<Enrolment, 'state' | 'joined_at'> {
  const offered = timetable.courses.filter(
    ({ choice, grade_ids }) => choice === course.choice && grade_ids.includes(pupil.grade_id!),
  )
  const isTaken = offered[pupil.id % offered.length] === course
  return { state: pupil.id < 100 ? 'PENDING' : isTaken ? 'SELECTED' : 'DESELECTED', joined_at: firstDay() }
}

/** Memberships that somebody changed since the start, by their ids. */
export const enrolmentsOf = state(() => new Map<number, Enrolment>())

export const enrolmentOf = (platform: Platform, course: Course, pupil: Person): Enrolment =>
  enrolmentsOf(platform).get(idOf(course, pupil)) ?? {
    id: idOf(course, pupil),
    left_at: null,
    ...(course.choice ? chosen(platform, course, pupil) : beginning(pupil)),
  }

export function enrol(platform: Platform, course: Course, pupil: Person, change: Partial<Enrolment>): void {
  const enrolment = { ...enrolmentOf(platform, course, pupil), ...change }
  enrolmentsOf(platform).set(enrolment.id, enrolment)
}

/** Pupils of a course on one day. The lessons of earlier school years show those who belong to it all year. */
export const membersOn = (platform: Platform, course: Course, date: string) =>
  candidatesOf(platform, course).filter((pupil) => {
    const { state, joined_at, left_at } = enrolmentOf(platform, course, pupil)
    const hasJoined = joined_at.startsWith(firstDay()) || joined_at.slice(0, 10) <= date
    return state === 'SELECTED' && hasJoined && (!left_at || left_at.slice(0, 10) >= date)
  })

export const enrolmentRecord = (platform: Platform, course: Course, pupil: Person) => ({
  ...enrolmentOf(platform, course, pupil),
  course_id: course.id,
  user: personRow(pupil),
})

export const candidateRecord = (platform: Platform, course: Course, pupil: Person) => ({
  state: enrolmentOf(platform, course, pupil).state,
  grade_enrollment: { id: gradeEnrolmentId(pupil), user: personRow(pupil) },
})

/** Names of those who have no course at its time yet. */
export function pendingUsers(platform: Platform, course: Course): string | null {
  const names = candidatesOf(platform, course)
    .filter((pupil) => enrolmentOf(platform, course, pupil).state === 'PENDING')
    .map(displayname)
  const shown = names.length > 3 ? [...names.slice(0, 2), `${names.length - 2} weitere`] : names
  return shown.length ? new Intl.ListFormat('de').format(shown) : null
}
