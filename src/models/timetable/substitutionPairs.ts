import type { LessonOfDay } from '@/api/replies/timetable'
import { getFormatDataFromLessons, type LessonDisplay, type SelectedEntity } from './displayEntities'

type Pair = [old: LessonOfDay | undefined, present: LessonOfDay | undefined]

const additions = ['ADDITIONAL', 'EVENT', 'MESSAGE']

/** Where a lesson was before it moved: all that belongs to it has gone. */
const movedAway = (lesson: LessonOfDay): LessonOfDay => ({
  ...lesson,
  kind: 'MOVED_FROM',
  comment: null,
  course: null,
  teachers: [],
  grades: [],
  bookables: [],
  meta: { displayname: null, displayname_kind: 'verschoben von' },
})

function alone(lesson: LessonOfDay): Pair {
  return additions.includes(lesson.kind ?? '') ? [undefined, lesson] : [lesson, undefined]
}

/** What a lesson shows for each of the lessons that replace it, and of those that it replaces. Mostly that is one. */
export function getFormattedData(lesson: LessonOfDay | undefined, selected?: SelectedEntity): LessonDisplay[] {
  if (!lesson) return []
  const { substituted_target_lessons: targets = [], substituted_lessons: replaced = [] } = lesson
  const pairs: Pair[] = [
    ...targets.map((target): Pair => (target.kind === 'MOVED_TO' ? [lesson, movedAway(lesson)] : alone(lesson))),
    ...replaced.map((old): Pair => [old, lesson]),
  ]
  return (pairs.length ? pairs : [alone(lesson)]).map(([old, present]) =>
    getFormatDataFromLessons(old, present, selected),
  )
}
