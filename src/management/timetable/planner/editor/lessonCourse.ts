/*
 * Finds or makes the course that a lesson needs, and adds teachers and grades to a copy of it.
 * Nothing is changed in the course passed in, and nothing is saved here.
 */
import type { Id } from '@/api/replies/timetable'
import { courses, coursesOfSubject, type Course } from '@/models/timetable/courses'
import { lessonsOf } from '@/models/timetable/lessons'
import type { Subject } from '@/models/timetable/subjects'
import type { Chosen, CourseChoice } from './courseChoice'

type People = Pick<CourseChoice, 'teachers' | 'grades'>

/**
 * Ids are compared as text, so 7 and "7" are one. Of two pivots with the same id the later one
 * stays, in the place of the earlier.
 */
const oncePerId = <Key extends string, Pivot extends Record<Key, Id>>(pivots: readonly Pivot[], key: Key) => [
  ...new Map(pivots.map((pivot) => [String(pivot[key]), pivot])).values(),
]

/** A copy of a course to which these belong too. */
export function joined(course: Course, { teachers, grades }: People): Course {
  const course_id = course.id
  return {
    ...course,
    teachers_pivot: oncePerId(
      [...course.teachers_pivot, ...teachers.map(({ id }) => ({ teacher_id: id, course_id }))],
      'teacher_id',
    ),
    grades_pivot: oncePerId(
      [...course.grades_pivot, ...grades.map(({ id }) => ({ grade_id: id, course_id }))],
      'grade_id',
    ),
  }
}

/** A course without lessons to which all of these belong, or else a new one. */
export function courseFor(subject: Subject, { teachers, grades }: Chosen): Course {
  // Grades must match exactly, but teachers need only be among those of the course: asking for
  // teacher 1 also finds a course with teachers 1 and 2.
  const unused = coursesOfSubject(subject).find(
    (course) =>
      !lessonsOf(course).length &&
      course.grades_pivot.length === grades.length &&
      grades.every(({ id }) => course.grades_pivot.some(({ grade_id }) => grade_id === id)) &&
      teachers.every(({ id }) => course.teachers_pivot.some(({ teacher_id }) => teacher_id === id)),
  )
  const course = unused ?? courses.make({ id: crypto.randomUUID(), subject_id: subject.id })
  // A new course gets its people only here.
  return joined(course, { teachers, grades })
}
