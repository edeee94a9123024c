import type { Id } from '@/api/replies/timetable'
import { many, one, pairs } from '@/models/records/relations'
import { Records } from '@/models/records/records'
import { lessons, type Lesson } from './lessons'
import { subjects } from './subjects'

/** One lesson stands in for another. */
export const substitutedLesson = new Records<{
  id: Id
  /** the replaced lesson, */
  lesson_id: Id
  /** its day, */
  lesson_date: string | number | null
  /** and the lesson in its place */
  target_id: Id
}>({
  name: 'substitutedLesson',
  key: 'id',
  blank: () => ({ id: '', lesson_id: '', lesson_date: null, target_id: '' }),
  index: ['lesson_id', 'target_id'],
})

/** What replaces a lesson, */
export const replacementsOf = many(lessons, 'substituted_pivot', substitutedLesson, 'lesson_id')
/** and what it replaces. */
export const replacedBy = many(lessons, 'substituted_lesson_pivot', substitutedLesson, 'target_id')

/** The lessons that a lesson replaces, */
export const substitutedLessonsOf = (lesson: Lesson) =>
  lessons.findAll(replacedBy(lesson).map(({ lesson_id }) => lesson_id))
/** and those in its place. */
export const substitutedTargetLessonsOf = (lesson: Lesson) =>
  lessons.findAll(replacementsOf(lesson).map(({ target_id }) => target_id))

/** A lesson on one day. */
export const unit = new Records<{
  id: Id
  lesson_id: Id | null
  week: number
  weekday: number
  begins_at: string | null
  ends_at: string | null
  deleted_at: string | null
}>({
  name: 'unit',
  key: 'id',
  blank: () => ({
    id: '',
    lesson_id: null,
    week: 0,
    weekday: 0,
    begins_at: null,
    ends_at: null,
    deleted_at: null,
  }),
})

export const lessonOf = one(unit, 'lesson', lessons, 'lesson_id')
export const unitsOf = many(lessons, 'units', unit, 'lesson_id')

let latestId = 0

export const substitutions = new Records<{
  id: number
  school_id: number | null
  name: string | null
  kind: string | null
  description: string | null
  comment: string | null
  intern_id: unknown
  created_at: unknown
  updated_at: unknown
  subject_id: Id | null
  is_hidden: boolean
}>({
  name: 'substitutions',
  key: 'id',
  blank: () => ({
    id: ++latestId,
    school_id: null,
    name: '',
    kind: '',
    description: '',
    comment: '',
    intern_id: [],
    created_at: [],
    updated_at: [],
    subject_id: null,
    is_hidden: false,
  }),
})

export const substitutedSubjectOf = one(substitutions, 'subject', subjects, 'subject_id')

/** The days from which a substitution moves lessons, */
export const unitsFrom = pairs('unitsFrom', 'unit_id', 'substitution_id')
/** and those to which it moves them. */
export const unitsTo = pairs('unitsTo', 'substitution_id', 'unit_id')
