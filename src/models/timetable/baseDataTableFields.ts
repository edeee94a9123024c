import type { Dayjs } from 'dayjs'
import type { Id } from '@/api/replies/timetable'
import type { Key } from '@/core/text/keys'
import { t } from '@/core/text/texts'
import { dayjs } from '@/core/utils/dates'
import type { Records } from '@/models/records/records'
import type { Course } from './courses'
import { grades } from './grades'
import { teachers } from './teachers'

interface Column {
  /** field of the record; a dot leads into a related one */
  key: string
  label: Key
  sortable?: true
  formatter?: (value: never) => string
}

const label = <Name extends string>(name: Name) => `management.base_data.table.fields.${name}` as const
const custom = <Name extends string>(name: Name) => `management.base_data.table.custom.${name}` as const

const sorted = (key: string, name: Parameters<typeof label>[0] = key, formatter?: Column['formatter']): Column => ({
  key,
  label: label(name) as Key,
  sortable: true,
  ...(formatter && { formatter }),
})

const time = (value: Dayjs | null) => value?.format('HH:mm') ?? ''
const day = (value: number) => dayjs.unix(value).format('DD.MM.YY')
const visibility = (isHidden: boolean) =>
  t(isHidden ? custom('hidden_status.invisible') : custom('hidden_status.visible'))
const timeType = (type: string) => t(type === 'BREAK' ? custom('time_type.break') : custom('time_type.hour'))

const shownNames = 3

function shortcuts(table: Pick<Records<{ id: Id; shortcut: string | null }>, 'findAll'>, ids: readonly Id[]): string {
  const names = [...new Set(table.findAll(ids).map(({ shortcut }) => shortcut))]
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

const named = [sorted('name'), sorted('shortcut', 'shortname'), sorted('description')]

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
    sorted('shortcut', 'shortname'),
    sorted('begins_at', 'starts_at', time),
    sorted('ends_at', 'ends', time),
    sorted('patterns', 'pattern'),
    sorted('description'),
  ],
  course: [
    { key: 'subject.name', label: label('name') },
    { key: 'teachers_pivot', label: label('teachers'), formatter: teacherNames },
    { key: 'grades_pivot', label: label('grades'), formatter: gradeNames },
  ],
  holiday: [
    sorted('name'),
    sorted('shortcut', 'shortname'),
    sorted('begins_at', 'starts_at', day),
    sorted('ends_at', 'ends', day),
  ],
} satisfies Record<string, Column[]>
