/*
 * Describes for each kind of base data where its rows come from, which form edits them, and how
 * they are shown, sorted and searched. A name from outside passes `isKind` first; the kind then
 * selects the list and form in `baseDataTables` and the fields for `columnsOf`. Cells and sorting
 * both read through `valueOf`, so a course's subject is resolved in one place.
 */
import type { Component } from 'vue'
import { t } from '@/core/text/texts'
import { dayjs } from '@/core/utils/dates'
import type { Column } from '@/kit/lists/column'
import { baseDataTableFields } from '@/models/timetable/baseDataTableFields'
import { bookables } from '@/models/timetable/bookables'
import { courses, subjectOf, type Course } from '@/models/timetable/courses'
import { grades } from '@/models/timetable/grades'
import { holidays } from '@/models/timetable/holidays'
import { subjects } from '@/models/timetable/subjects'
import { teachers } from '@/models/timetable/teachers'
import { times } from '@/models/timetable/times'
import BasedataBookableForm from './BasedataBookableForm.vue'
import BasedataCourseForm from './BasedataCourseForm.vue'
import type { BaseDataRow } from './baseDataRow'
import BasedataGradeForm from './BasedataGradeForm.vue'
import BasedataHolidayForm from './BasedataHolidayForm.vue'
import BasedataSubjectForm from './BasedataSubjectForm.vue'
import BasedataTeacherForm from './BasedataTeacherForm.vue'
import BasedataTimeForm from './BasedataTimeForm.vue'

export type Kind = 'teacher' | 'grade' | 'bookable' | 'subject' | 'time' | 'course' | 'holiday'

interface Table {
  /**
   * A function, so the rows are read when asked for and not when this module loads.
   */
  all: () => readonly BaseDataRow[]
  /** the window in which its entries are made and changed */
  form: Component
}

/** The kinds of base data that are lists, in the order of their tabs. */
export const baseDataTables: Record<Kind, Table> = {
  teacher: { all: () => teachers.all(), form: BasedataTeacherForm },
  grade: { all: () => grades.all(), form: BasedataGradeForm },
  bookable: { all: () => bookables.all(), form: BasedataBookableForm },
  subject: { all: () => subjects.all(), form: BasedataSubjectForm },
  time: { all: () => times.all(), form: BasedataTimeForm },
  course: { all: () => courses.all(), form: BasedataCourseForm },
  holiday: { all: () => holidays.all(), form: BasedataHolidayForm },
}

/**
 * Looks at own keys only: 'settings', a tab without a list, gives false, and so does an inherited
 * name like 'toString'.
 */
export const isKind = (name: unknown): name is Kind => Object.hasOwn(baseDataTables, String(name))

const isCourse = (row: BaseDataRow): row is Course => 'teachers_pivot' in row
/**
 * 'subject.name' is a path and not a property of the course, so a plain read would find nothing. A
 * course without a known subject gives undefined.
 */
const valueOf = (row: BaseDataRow, key: string): unknown =>
  isCourse(row) && key === 'subject.name' ? subjectOf(row)?.name : Reflect.get(row, key)

/** The columns as the table wants them. They sort by what is stored, not by its words. */
export const columnsOf = (kind: Kind): Column<BaseDataRow>[] =>
  baseDataTableFields[kind].map(({ key, label, ...field }) => {
    const { sortable, formatter } = field as { sortable?: true; formatter?: (value: unknown) => string }
    return {
      key,
      label: t(label),
      // A formatter also receives null or undefined where the row has no value.
      text: (row) => (formatter ? formatter(valueOf(row, key)) : (valueOf(row, key) as string | null)),
      ...(sortable && {
        sort: (row: BaseDataRow) => {
          const value = valueOf(row, key)
          // Dates become seconds, which compare as plain numbers.
          return dayjs.isDayjs(value) ? value.unix() : (value as string | number | boolean | null)
        },
      }),
    }
  })

/** In what a search looks. Who searches for the courses of a teacher writes the short name. */
export function wordsOf(row: BaseDataRow): string {
  const words: unknown[] = [row.shortcut]
  if ('name' in row) words.push(row.name)
  if ('lastname' in row) words.push(row.firstname, row.lastname)
  if (isCourse(row)) {
    // Both the ids and the short names of the teachers go in, so either finds the course.
    const ids = row.teachers_pivot.map(({ teacher_id }) => teacher_id)
    words.push(subjectOf(row)?.name, ...ids, ...teachers.findAll(ids).map(({ shortcut }) => shortcut))
  }
  // Drops empty values but keeps a 0. The result is in lower case, so the search term must be too.
  return words
    .filter((word) => word !== null && word !== undefined && word !== '')
    .join(' ')
    .toLowerCase()
}
