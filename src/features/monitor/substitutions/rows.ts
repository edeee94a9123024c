import type { LessonOfDay } from '@/api/replies/timetable'
import { textsOf } from '@/core/text/texts'
import { d } from '@/core/utils/dates'
import type { Part } from '@/models/timetable/displayEntities'
import { gridLessons, isCancelled, type GridLesson } from '@/models/timetable/gridLessons'
import type { Columns } from './columns'

/** A teacher, class, room or subject, and whether a change takes it away or brings it. */
export interface Entry {
  name: string
  class: Part
}

/** A changed lesson, once for each group that it belongs to. */
export interface Row {
  intern_id: string
  groupBy: string
  /** "2027-03-10" */
  timestamp: string
  hour: string
  comment: string
  /** whatever else a column may ask for */
  fields: Readonly<Record<string, string | number | readonly Entry[]>>
}

const kinds = ['grades', 'teachers', 'bookables', 'subjects'] as const
const collator = new Intl.Collator('de-DE', { numeric: true })

/** Of a lesson that does not take place, nothing is left but the word that says so. */
function entriesOf(lesson: GridLesson, { headers }: Columns) {
  const isOff = isCancelled(lesson)
  return kinds.flatMap((kind) => {
    const nameType = headers.find(({ key }) => key.includes(kind))?.name_type ?? 'shortcut'
    const entries = lesson.displayEntities[kind].map(({ entity, class: part }): Entry => {
      const name = Reflect.get(entity, nameType) as string | number | null | undefined
      return { name: String(name ?? ''), class: isOff ? 'missing' : part }
    })
    const only = (wanted: Part) => entries.filter(({ class: part }) => part === wanted)
    return [
      [kind, entries],
      [`${kind}_new`, only('additional')],
      [`${kind}_old`, only('missing')],
    ] as const
  })
}

function commentOf({ begins_at, ends_at, meta, displayEntities, description }: GridLesson): string {
  const time = !meta.displayname_hour && [begins_at, ends_at].map((at) => d.hour_minute(at * 1000)).join(' - ')
  return [time, displayEntities.comment, displayEntities.description, description].filter((text) => text).join(' ')
}

/** How rows without a group are called. */
function emptyGroup({ first, isTable }: Columns): string {
  const { t } = textsOf('monitor.substitution')
  if (isTable) return ''
  return first.key.includes('teacher') ? t('no_teacher') : t('no_grade')
}

/** The changed lessons of a plan as rows, in the order in which they are read. */
export function rowsOf(lessons: readonly LessonOfDay[], columns: Columns): Row[] {
  const { first } = columns
  const noGroup = emptyGroup(columns)
  // most lessons take place as planned: they are left out first
  const rows = gridLessons(lessons.filter(({ meta }) => meta.displayname_kind)).flatMap((lesson) => {
    const entries = entriesOf(lesson, columns)
    const hour = lesson.meta.displayname_hour ?? ''
    const row = {
      timestamp: d.yearlong_month_date(lesson.begins_at * 1000),
      hour,
      comment: commentOf(lesson),
      fields: {
        ...Object.fromEntries(entries),
        kind: lesson.displayEntities.kind ?? '',
        day: lesson.weekday,
        date: String(lesson.weekday),
        week: lesson.week,
      },
    }
    const groups: string[] = []
    if (first.key === 'hour') groups.push(hour || textsOf('monitor.substitution').t('no_hour'))
    if (first.key === 'teachers' || first.key === 'grades')
      groups.push(...entries.find(([kind]) => kind === first.key)![1].map(({ name }) => name))
    const named = new Set(groups.filter((group) => group))
    return [...(named.size ? named : [noGroup])].map((groupBy) => ({
      ...row,
      groupBy,
      intern_id: `${lesson.id}${groupBy.replace(' ', '-')}`,
    }))
  })
  return rows
    .filter(({ groupBy }) => !first.hide_empty_headlines || groupBy !== noGroup)
    .sort((a, b) => collator.compare(a.groupBy, b.groupBy) || (parseInt(a.hour) || 0) - (parseInt(b.hour) || 0))
}

/** What a column shows of a row. */
export const valueOf = (row: Row, key: string): string | number | readonly Entry[] =>
  key === 'hour' || key === 'comment' ? row[key] : (row.fields[key] ?? '')
