/*
 * Holds the lessons of the plan and ties them to courses, subjects, patterns and those who take
 * part. Teachers, grades and bookables hang on a lesson through three pivot tables, which are read
 * from either side. When a lesson is sent, its related records are reduced to such links. The
 * relations stand at the end because they need the models and pivots to exist already.
 */
import type { Id, LessonReply } from '@/api/replies/timetable'
import { UsersApi } from '@/api/UsersApi'
import { many, one, paired, pairs } from '@/models/records/relations'
import type { Records } from '@/models/records/records'
import { bookables, type Bookable } from './bookables'
import { courses } from './courses'
import { grades, type Grade } from './grades'
import { patterns } from './patterns'
import { PlannerModel } from './PlannerModel'
import { subjects } from './subjects'
import { teachers, type Teacher } from './teachers'

/**
 * The fields left out here are not stored in the row; the relations below supply them.
 */
export type Lesson = Omit<LessonReply, 'course' | 'subject' | 'teachers' | 'grades' | 'bookables'> & {
  /** what the timetable screens show of it */
  displayEntities: unknown
}

/** A lesson with those who take part, as it is edited. */
export interface PlannedLesson extends Lesson {
  teachers: readonly Teacher[]
  grades: readonly Grade[]
  bookables: readonly Bookable[]
}

export const lessonTeacher = pairs('lessonTeacher', 'lesson_id', 'teacher_id')
export const lessonGrade = pairs('lessonGrade', 'lesson_id', 'grade_id')
export const lessonBookable = pairs('lessonBookable', 'lesson_id', 'bookable_id')

/**
 * Removes link rows only; the teacher, grade or bookable at the other end stays.
 */
function unlink<Pivot extends { lesson_id: Id }>(pivots: Records<Pivot>, lessonId: Pivot['lesson_id']): void {
  for (const pivot of pivots.where('lesson_id', lessonId)) pivots.delete(pivots.keyOf(pivot))
}

function clear(lessonId: Id): void {
  unlink(lessonTeacher, lessonId)
  unlink(lessonGrade, lessonId)
  unlink(lessonBookable, lessonId)
}

/** The planner takes who takes part as links only. */
function linksOf({ id, ...lesson }: PlannedLesson) {
  // Teacher 4 in lesson 9 becomes { teacher_id: 4, lesson_id: 9 }.
  const links = <Field extends string>(related: readonly { id: Id }[], field: Field) =>
    related.map((record) => ({ [field]: record.id, lesson_id: id }))
  // The lists go out empty, so the pivot fields alone say who takes part.
  return {
    ...lesson,
    id,
    teachers: [],
    grades: [],
    bookables: [],
    teachers_pivot: links(lesson.teachers, 'teacher_id'),
    grades_pivot: links(lesson.grades, 'grade_id'),
    bookables_pivot: links(lesson.bookables, 'bookable_id'),
  }
}

export const lessons = new PlannerModel<Lesson, Lesson, PlannedLesson>(
  {
    name: 'lessons',
    key: 'id',
    // Built anew on each call, so that blank lessons do not share their arrays.
    blank: () => ({
      id: '',
      lesson_id: null,
      school_id: null,
      period_id: [],
      name: '',
      description: '',
      intern_id: [],
      intern_data: [],
      created_at: [],
      updated_at: [],
      course_id: null,
      hour: null,
      day: null,
      dates: [],
      time_begins_at: 0,
      time_ends_at: 0,
      time_id: null,
      date: null,
      pattern_id: null,
      kind: null,
      comment: null,
      subject_id: null,
      displayEntities: null,
      meta: {},
    }),
    index: ['course_id'],
    // A lesson with a single date and no dates gets that date as its list; a list with entries is
    // left as it is.
    created: ({ date, dates }) => (date !== null && !dates?.length ? { dates: [date] } : {}),
  },
  { body: linksOf, clear, fetchUrl: UsersApi.selfTimetableLessonsUrl },
)

export const courseOf = one(lessons, 'course', courses, 'course_id')
// Called for the relation it sets up on lessons; the result is not kept.
one(lessons, 'subject', subjects, 'subject_id')
one(lessons, 'pattern', patterns, 'pattern_id')
export const teachersOf = paired(lessons, 'teachers', teachers, lessonTeacher, 'lesson_id', 'teacher_id')
export const gradesOf = paired(lessons, 'grades', grades, lessonGrade, 'lesson_id', 'grade_id')
export const bookablesOf = paired(lessons, 'bookables', bookables, lessonBookable, 'lesson_id', 'bookable_id')
export const lessonsOf = many(courses, 'lessons', lessons, 'course_id')
/**
 * Reads the same pivot as teachersOf from the other end, so the two id fields swap places.
 */
export const lessonsOfTeacher = paired(teachers, 'lessons', lessons, lessonTeacher, 'teacher_id', 'lesson_id')
export const lessonsOfGrade = paired(grades, 'lessons', lessons, lessonGrade, 'grade_id', 'lesson_id')
export const lessonsOfBookable = paired(bookables, 'lessons', lessons, lessonBookable, 'bookable_id', 'lesson_id')

// These names match the link fields that linksOf sends.
many(lessons, 'teachers_pivot', lessonTeacher, 'lesson_id')
many(lessons, 'grades_pivot', lessonGrade, 'lesson_id')
many(lessons, 'bookables_pivot', lessonBookable, 'lesson_id')
