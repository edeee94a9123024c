import type { Id } from '@/api/replies/timetable'
import { tableOf } from '@/models/records/records'
import type { Bookable } from '@/models/timetable/bookables'
import type { Course } from '@/models/timetable/courses'
import type { Grade } from '@/models/timetable/grades'
import { bookablesOf, courseOf, gradesOf, teachersOf, type Lesson } from '@/models/timetable/lessons'
import type { Subject } from '@/models/timetable/subjects'
import type { Teacher } from '@/models/timetable/teachers'

/** What courses are looked for by. */
export type CourseEntity = Teacher | Grade | Subject | Bookable

export interface Chosen {
  teachers: readonly Teacher[]
  grades: readonly Grade[]
  subjects: readonly Subject[]
}

/** A course with those who take part in it, as a lesson can have them. */
export interface CourseChoice extends Pick<Chosen, 'teachers' | 'grades'> {
  course: Course
  bookables: readonly Bookable[]
  /** an earlier one, which says what else a new one is like */
  lesson?: Lesson
}

export function sorted(entities: readonly CourseEntity[]): Chosen {
  const from = (table: string) => entities.filter((entity) => tableOf(entity) === table) as never[]
  return { teachers: from('teachers'), grades: from('grades'), subjects: from('subjects') }
}

const has = (list: readonly { id: Id }[], { id }: { id: Id }) => list.some((other) => other.id === id)

function isWanted({ course, ...parts }: CourseChoice, { teachers, grades, subjects }: Chosen): boolean {
  return (
    (!teachers.length || teachers.some((teacher) => has(parts.teachers, teacher))) &&
    grades.every((grade) => has(parts.grades, grade)) &&
    (!subjects.length || subjects.some(({ id }) => id === course.subject_id))
  )
}

/** The courses of these lessons that match, each as in its lesson with the most teachers. */
export function coursesFor(lessons: readonly Lesson[], chosen: Chosen): CourseChoice[] {
  const found = new Map<Id, CourseChoice>()
  for (const lesson of lessons) {
    const course = courseOf(lesson)
    if (!course) continue
    const teachers = teachersOf(lesson)
    const grades = gradesOf(lesson)
    const bookables = bookablesOf(lesson)
    const choice = { course, lesson, teachers, grades, bookables }
    const before = found.get(course.id)
    if (isWanted(choice, chosen) && !(before && before.teachers.length >= teachers.length)) found.set(course.id, choice)
  }
  const all = [...found.values()]
  const isNumbered = ({ course }: CourseChoice) => /^\d+$/.test(String(course.id))
  const numbered = all.filter(isNumbered).sort((one, other) => Number(one.course.id) - Number(other.course.id))
  return [...numbered, ...all.filter((choice) => !isNumbered(choice))]
}

/** The only course that matches, taught by more teachers than it has had, or by fewer. */
export function teamTeaching([choice, ...others]: readonly CourseChoice[], { teachers, grades }: Chosen) {
  if (!choice || others.length || !teachers.length || !choice.teachers.length) return undefined
  const more = teachers.length - choice.teachers.length
  return more ? { isLarger: more > 0, choice: { course: choice.course, teachers, grades, bookables: [] } } : undefined
}

const isExactly = (wanted: readonly { id: Id }[], present: readonly { id: Id }[]) =>
  wanted.length === present.length && wanted.every((one) => has(present, one))

/** Nothing that matches is quite what was asked for. */
export const lacksCourse = (choices: readonly CourseChoice[], { teachers, grades, subjects }: Chosen): boolean =>
  !choices.length ||
  (subjects.length > 0 &&
    !choices.some((choice) => isExactly(teachers, choice.teachers) && isExactly(grades, choice.grades)))
