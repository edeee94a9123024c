/*
 * Checks the two stages that turn lessons into what a display shows. `rowsOf` makes sorted rows
 * out of lessons and columns, and `pagesOf` spreads rows with known heights over pages. The first
 * tests build lessons from defaults with a few changes, while the last one uses bare rows and
 * invented heights, so that its sums can be followed by hand.
 */
import { expect, it } from 'vitest'
import type { MonitorColumn } from '@/api/replies/monitor'
import type { LessonOfDay } from '@/api/replies/timetable'
import { columnsOf } from './columns'
import { pagesOf } from './pages'
import { rowsOf, type Row } from './rows'

const named = (...names: string[]) => names.map((shortcut) => ({ id: shortcut, shortcut, name: `${shortcut} ganz` }))
/**
 * A change replaces whole fields, but `meta` is merged last, so that a test can set one entry and
 * keep the other default. Without a `meta` in the change, `Object(undefined)` yields an empty
 * object to spread.
 */
const lesson = (id: number, change: object) =>
  ({
    id,
    begins_at: Date.parse('2027-03-10T08:00:00+01:00') / 1000,
    ends_at: Date.parse('2027-03-10T08:45:00+01:00') / 1000,
    kind: 'SUBSTITUTION',
    teachers: named('WEB'),
    grades: named('7b'),
    bookables: named('110'),
    ...change,
    meta: { displayname_kind: 'Vertretung', displayname_hour: '1', ...Object(Reflect.get(change, 'meta')) },
  }) as object as LessonOfDay
const rowsBy = (columns: MonitorColumn[], lessons: LessonOfDay[], design: 'cards' | 'table' = 'cards') =>
  rowsOf(lessons, columnsOf({ settings: { columns }, design }))

it('shows a changed lesson for each of its classes, in the order of a reader, and none that stays as planned', () => {
  const rows = rowsBy(
    [{ key: 'grades' }, { key: 'hour' }],
    [
      lesson(1, { grades: named('10a', '5b') }),
      lesson(2, { meta: { displayname_kind: null } }),
      lesson(3, { grades: named('5b'), meta: { displayname_hour: '10' } }),
      lesson(4, { grades: named('5b'), meta: { displayname_hour: '2' } }),
      lesson(5, { grades: [], comment: 'Aula', meta: { displayname_hour: null } }),
    ],
  )
  // Lesson 1 appears under both of its classes, and lesson 2 drops out because its kind has no
  // display name. Numbers count as numbers, so 5b stands before 10a and hour 2 before 10. The
  // lesson without a class comes last.
  expect(rows.map(({ groupBy, hour }) => `${groupBy} ${hour}`)).toEqual([
    '5b 1',
    '5b 2',
    '5b 10',
    '10a 1',
    'Keine Klasse ',
  ])
  // Lesson 5 has no hour to show, so its times stand before the comment.
  expect(rows.at(-1)!.comment).toBe('08:00 - 08:45 Aula')
})

it('shows a substitution with both teachers, by the names that the school wants', () => {
  const old = lesson(1, { teachers: named('WEB') })
  const changed = lesson(2, { teachers: named('KRÜ'), referenced_target_lessons: [old] })
  const columns = [{ key: 'teachers' }, { key: 'teachers_old', name_type: 'name' }]
  const rows = rowsBy(columns, [changed], 'table')
  // The replaced teacher comes from the referenced lesson and gets a row of his own.
  expect(rows.map(({ groupBy }) => groupBy)).toEqual(['KRÜ', 'WEB'])
  expect(rows[0]!.fields).toMatchObject({
    teachers: [
      { name: 'KRÜ', class: 'additional' },
      { name: 'WEB', class: 'missing' },
    ],
    teachers_old: [{ name: 'WEB' }],
    bookables: [{ name: '110', class: 'normal' }],
  })
  const [dropped] = rowsBy(columns, [lesson(3, { kind: 'CANCLED' })])
  // The room of a dropped lesson is marked as missing, although no column here asks for rooms.
  expect(dropped!.fields['bookables']).toEqual([{ name: '110', class: 'missing' }])
})

it('leaves out rows without a group where the school wants that', () => {
  const first = { key: 'grades', hide_empty_headlines: true }
  // Without the flag this lesson would stand under "Keine Klasse", as in the first test.
  expect(rowsBy([first, { key: 'hour' }], [lesson(1, { grades: [] })])).toEqual([])
})

/**
 * These two fields are what `pagesOf` reads of a row.
 */
const row = (groupBy: string, intern_id: string) => ({ groupBy, intern_id }) as Row
const rows = [row('5a', 'a'), row('5a', 'b'), row('5a', 'c'), row('5b', 'd'), row('5c', 'high'), row('5c', 'e')]
/**
 * The row "high" exceeds the limits 101 and 200 and fits below 900.
 */
const heights = new Map(rows.map(({ intern_id }) => [intern_id, intern_id === 'high' ? 500 : 40]))

it.each([
  // a head of 20 and two rows of 40 are 100
  ['cards', 101, ['5a:ab', '5a:c', '5b:d', '5c:high', '5c:e']],
  ['cards', 200, ['5a:abc', '5b:d', '5c:high', '5c:e']],
  ['table', 200, ['5a:abcd', '5c:high', '5c:e']],
  ['cards', 900, ['5a:abc 5b:d 5c:highe']],
])('packs %s into pages below %i pixels', (design, limit, expected) => {
  // With cards and 200, the block 5a takes 20 + 3 × 40 = 140. The card 5b would add 20 + 40 and
  // reach exactly 200, which is not below the limit, so it moves to the next page. A table needs
  // no second head, so "d" still fits at 180.
  const pages = pagesOf(rows, { rows: heights, head: 20 }, limit, design === 'table')
  // Each page becomes one text, with a blank between blocks, so "5c:highe" means the rows "high"
  // and "e" in one card.
  const words = pages.map((page) =>
    page.map((block) => `${block.title}:${block.rows.map(({ intern_id }) => intern_id).join('')}`).join(' '),
  )
  expect(words).toEqual(expected)
})
