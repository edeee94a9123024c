/*
 * Finds the grade, teacher or bookable that a table name and an id stand for, and reads its
 * lessons through the table to which the record belongs.
 */
import type { Id } from '@/api/replies/timetable'
import { tableOf } from '@/models/records/records'
import { bookables, type Bookable } from '@/models/timetable/bookables'
import { grades, type Grade } from '@/models/timetable/grades'
import { lessonsOfBookable, lessonsOfGrade, lessonsOfTeacher, type Lesson } from '@/models/timetable/lessons'
import { teachers, type Teacher } from '@/models/timetable/teachers'

/** Who or what has a plan. */
export type Planned = Grade | Teacher | Bookable

const tables = { grades, teachers, bookables }
/**
 * Own keys only, so that an inherited name such as 'constructor' gives undefined in findPlanned
 * instead of a call on something that is no table.
 */
const isTable = (name: unknown): name is keyof typeof tables => Object.hasOwn(tables, String(name))

export const findPlanned = (table: unknown, id: Id): Planned | undefined =>
  isTable(table) ? tables[table].find(id) : undefined

export function lessonsOfPlan(planned: Planned): readonly Lesson[] {
  // The casts below rest on this name alone. Whatever is neither grade nor teacher is read as a
  // bookable.
  const table = tableOf(planned)
  if (table === 'grades') return lessonsOfGrade(planned as Grade)
  return table === 'teachers' ? lessonsOfTeacher(planned as Teacher) : lessonsOfBookable(planned as Bookable)
}
