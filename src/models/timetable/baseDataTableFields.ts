/*
 * Describes the columns of the tables with timetable data: the field that each one reads, the text
 * key of its heading and, where needed, a function that turns the value into text. These functions
 * look up words and names when a cell is written, not when the columns are defined. For a course,
 * teachers and grades are found in their own tables by the ids in its pivots, so one that is not
 * stored there is left out.
 */
import type { Dayjs } from 'dayjs'
import type { Id } from '@/api/replies/timetable'
import type { Key } from '@/core/text/keys'
import { t } from '@/core/text/texts'
import { d, dayjs } from '@/core/utils/dates'
import type { Records } from '@/models/records/records'
import type { Course } from './courses'
import { grades } from './grades'
import { teachers } from './teachers'

interface Column {
  /** field of the record; a dot leads into a related one */
  key: string
  label: Key
  sortable?: true
  /**
   * The parameter is `never` so that functions for different kinds of value fit one type; a caller
   * has to cast the value.
   */
  formatter?: (value: never) => string
}

/**
 * What follows the common prefix in the known text keys, so a heading without a text does not
 * compile.
 */
type Name = Key extends infer Path
  ? Path extends `management.base_data.table.fields.${infer Rest}`
    ? Rest
    : never
  : never

const label = (name: Name) => `management.base_data.table.fields.${name}` as const
/**
 * `name` chooses the heading and `key` the field, which differ in `sorted('shortname',
 * 'shortcut')`, for example.
 */
const sorted = (name: Name, key: string = name, formatter?: Column['formatter']): Column => ({
  key,
  label: label(name),
  sortable: true,
  ...(formatter && { formatter }),
})

const time = (value: Dayjs | string | null) => (value ? d.hour_minute(value) : '')
/**
 * Expects seconds since 1970, not milliseconds.
 */
const day = (value: number) => d.date(dayjs.unix(value))
const visibility = (isHidden: boolean) =>
  t(`management.base_data.table.custom.hidden_status.${isHidden ? 'invisible' : 'visible'}`)
const timeType = (type: string) =>
  t(`management.base_data.table.custom.time_type.${type === 'BREAK' ? 'break' : 'hour'}`)

const shownNames = 3

/** In the order of their own table. */
function shortcuts(table: Pick<Records<{ id: Id; shortcut: string | null }>, 'all'>, ids: readonly Id[]): string {
  // Ids may be numbers or strings, so both sides are compared as text.
  const wanted = new Set(ids.map(String))
  const members = table.all().filter(({ id }) => wanted.has(String(id)))
  // Empty shortcuts and repeats go before the cut: A, B, B, C, D gives "A, B, C ...", and exactly
  // three names get no dots.
  const names = [...new Set(members.flatMap(({ shortcut }) => shortcut || []))]
  return names.slice(0, shownNames).join(', ') + (names.length > shownNames ? ' ...' : '')
}
const teacherNames = (pivot: Course['teachers_pivot']) =>
  shortcuts(
    teachers,
    pivot.map(({ teacher_id }) => teacher_id),
  )
const gradeNames = (pivot: Course['grades_pivot']) =>
  shortcuts(
    grades,
    pivot.map(({ grade_id }) => grade_id),
  )

/**
 * Grades, bookables and subjects share this one array, so a change here shows in all three tables.
 */
const named = [sorted('name'), sorted('shortname', 'shortcut'), sorted('description')]

/** The columns in which the administration shows the data of timetables. */
export const baseDataTableFields = {
  teacher: [sorted('firstname'), sorted('lastname'), sorted('shortcut'), sorted('description')],
  grade: named,
  bookable: named,
  subject: named,
  time: [
    sorted('hour'),
    sorted('name'),
    sorted('type', 'type', timeType),
    sorted('is_hidden', 'is_hidden', visibility),
    sorted('begins_at', 'begins_at', time),
    sorted('ends_at', 'ends_at', time),
  ],
  pattern: [
    sorted('name'),
    sorted('shortname', 'shortcut'),
    sorted('starts_at', 'begins_at', time),
    sorted('ends', 'ends_at', time),
    sorted('pattern', 'patterns'),
    sorted('description'),
  ],
  course: [
    sorted('name', 'subject.name'),
    { key: 'teachers_pivot', label: label('teachers'), formatter: teacherNames },
    { key: 'grades_pivot', label: label('grades'), formatter: gradeNames },
  ],
  holiday: [
    sorted('name'),
    sorted('shortname', 'shortcut'),
    sorted('starts_at', 'begins_at', day),
    sorted('ends', 'ends_at', day),
  ],
} satisfies Record<string, Column[]>
