/*
 * Holds the courses of a timetable, ties them to their subjects and enrolled users, and keeps
 * doubles out. `createAndPush` and `updateAndPush` run `refuseDuplicate` before they send or store
 * anything, and it searches the stored courses through `getCourse`. Enrolments are rows of
 * `userCourse`, which links users and courses in both directions.
 */
import type { CourseReply, Id } from '@/api/replies/timetable'
import { UsersApi } from '@/api/UsersApi'
import { notice } from '@/core/notices/notices'
import { t } from '@/core/text/texts'
import { users } from '@/models/people/users'
import { Records } from '@/models/records/records'
import { many, one, paired } from '@/models/records/relations'
import { PlannerModel } from './PlannerModel'
import { subjects } from './subjects'

export type Course = Omit<CourseReply, 'subject'>

/**
 * What decides whether two courses are the same; name, colour and the like do not count.
 */
type Compared = Pick<Course, 'id' | 'subject_id' | 'grades_pivot' | 'teachers_pivot'>

export const courses = new PlannerModel<Course>(
  {
    name: 'courses',
    key: 'id',
    blank: () => ({
      id: '',
      school_id: null,
      subject_id: null,
      season_id: null,
      shortcut: null,
      name: null,
      description: null,
      content: null,
      is_temp: null,
      is_custom: null,
      is_required: null,
      type: null,
      intern_id: null,
      intern_data: null,
      init_at: null,
      created_at: null,
      updated_at: null,
      meta: {},
      color: '',
      user_color: null,
      grades_pivot: [],
      teachers_pivot: [],
    }),
    // Pivot rows are reduced to their two ids, and `course_id` is taken from the course itself,
    // whatever the input says.
    created: ({ id, grades_pivot, teachers_pivot }) => ({
      grades_pivot: grades_pivot.map(({ grade_id }) => ({ grade_id, course_id: id })),
      teachers_pivot: teachers_pivot.map(({ teacher_id }) => ({ teacher_id, course_id: id })),
    }),
  },
  { check: refuseDuplicate },
)

export const subjectOf = one(courses, 'subject', subjects, 'subject_id')
export const coursesOfSubject = many(subjects, 'courses', courses, 'subject_id')

/** Who is enrolled in a course. */
export const userCourse = new Records<{
  /**
   * Forms the key together with `course_id`, so a user has one row per course.
   */
  user_id: number
  course_id: Id
  state: string | null
  created_at: string | null
}>({
  name: 'userCourse',
  key: ['user_id', 'course_id'],
  blank: () => ({ user_id: 0, course_id: '', state: null, created_at: null }),
  index: ['user_id', 'course_id'],
})

many(courses, 'users_pivot', userCourse, 'course_id')
// The same enrolments seen from both sides, hence the two ids in opposite order.
paired(courses, 'users', users, userCourse, 'course_id', 'user_id')
paired(users, 'courses', courses, userCourse, 'user_id', 'course_id')

/**
 * Looks one way only: `list` may hold more than `wanted`, and an empty `wanted` always passes.
 * `getCourse` therefore compares the lengths as well where extras matter.
 */
const holdsAll = <Item>(list: readonly Item[], wanted: readonly Item[], key: keyof Item) =>
  wanted.every((item) => list.some((other) => other[key] === item[key]))

/** Another course of the same subject, grades and teachers. It may have more teachers when `exact` is off. */
export const getCourse = (course: Compared, exact = true): Course | undefined =>
  courses
    .all()
    .find(
      ({ id, subject_id, grades_pivot, teachers_pivot }) =>
        id !== course.id &&
        subject_id === course.subject_id &&
        grades_pivot.length === course.grades_pivot.length &&
        holdsAll(grades_pivot, course.grades_pivot, 'grade_id') &&
        (!exact || teachers_pivot.length === course.teachers_pivot.length) &&
        holdsAll(teachers_pivot, course.teachers_pivot, 'teacher_id'),
    )

export const courseAlreadyExists = (course: Compared) => getCourse(course)
/**
 * For a course with teacher 1, a stored one with teachers 1 and 2 is found; the other way round it
 * is not.
 */
export const similarCourseExists = (course: Compared) => getCourse(course, false)

/**
 * Must stay a function declaration, since `courses` uses it further up while the module loads.
 */
function refuseDuplicate(course: Compared): void {
  // A course that is being updated does not meet itself here, as `getCourse` skips its own id.
  if (!courseAlreadyExists(course)) return
  notice({ type: 'error', text: t('management.timetable_popover.duplicated_course_warning') })
  // Throwing is what stops the change: `createAndPush` rejects with it, while `updateAndPush`
  // throws at once instead of returning a promise.
  throw new Error('Course already exists')
}

/** The stored course keeps its colour until the timetable is loaded again. */
export const setColor = (userId: number, courseId: Id, color: string) =>
  UsersApi.postTtCoursesColor(userId, { course_id: courseId, color }, { showMessages: false })
