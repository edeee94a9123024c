/*
 * Checks the way of a lesson from the server's reply to the screen: its place in the grid, what it
 * shows beside the lesson it replaces, its colour, and the frame of the day around it. The helpers
 * build small lessons and period labels, and turn results into short texts or numbers that a table
 * of cases can hold. Time zones are stubbed through the environment, and the users table is filled
 * by the one test that needs it.
 */
import { afterEach, expect, it, vi } from 'vitest'
import type { LessonOfDay } from '@/api/replies/timetable'
import { dayjs } from '@/core/utils/dates'
import { users } from '@/models/people/users'
import { getFormatDataFromLessons, getFormattedData, type Participant, type SelectedEntity } from './displayEntities'
import { colorOf, gridLessons, type GridLesson } from './gridLessons'
import { labelsBeside, timeFrameOf, type PeriodLabel } from './timeFrame'
import { times } from './times'

// The zone would otherwise stay set for the tests that follow, which read local time too.
afterEach(() => vi.unstubAllEnvs())

const named = (shortcut: string) => ({ id: shortcut, shortcut, name: shortcut, meta: {} })
/**
 * The change is spread last and replaces whole fields: a given meta or teachers list is not merged
 * with the default one.
 */
const lesson = (change: object = {}) =>
  ({
    id: 5,
    begins_at: 0,
    ends_at: 0,
    kind: null,
    comment: null,
    meta: {},
    course: { meta: {}, subject: named('M') },
    teachers: [named('WEB')],
    grades: [named('7b')],
    bookables: [named('110')],
    ...change,
  }) as unknown as LessonOfDay

// winter and summer, in minutes after midnight
it.each([
  ['Europe/Berlin', 480, 480],
  ['Europe/London', 480, 480],
  ['UTC', 480, 420],
  ['Africa/Lagos', 480, 480],
  ['Europe/Athens', 540, 600],
  ['America/New_York', 120, 180],
  ['Europe/Istanbul', 540, 540],
  ['America/Mexico_City', 60, 0],
])('places lessons beside the periods in %s', (zone, winter, summer) => {
  // Must come before the first lesson is placed, since both the zone's name and the local hours
  // are read at that moment.
  vi.stubEnv('TZ', zone)
  const at = (time: string): GridLesson => {
    const begins_at = Date.parse(time) / 1000
    return gridLessons([lesson({ begins_at, ends_at: begins_at + 45 * 60 })])[0]!
  }
  // 07:00 UTC is 08:00 in Berlin, so 480 without a correction. London reads 07:00 and is moved an
  // hour on to 480 as well; Istanbul reads 10:00 and is moved an hour back to 540.
  const item = at('2025-01-13T07:00:00Z')
  expect(item).toMatchObject({ weekday: 1, week: 3, minutes_begins_at: winter, minutes_ends_at: winter + 45 })
  // The id takes local midnight of the day, in seconds, from the begin before any correction.
  expect(item.id).toBe(`5-${new Date(2025, 0, 13).getTime() / 1000}-0`)
  expect(at('2025-07-14T06:00:00Z').minutes_begins_at).toBe(summer)
})

/**
 * Writes a missing entry as "-WEB", an additional one as "+HUB" and a normal one as the bare
 * shortcut.
 */
const shown = (entries: Participant<{ shortcut: string | null }>[]) =>
  entries.map(({ entity, class: part }) => `${{ normal: '', missing: '-', additional: '+' }[part]}${entity.shortcut}`)

it.each([
  ['a plain lesson', undefined, {}, 'M WEB 110'],
  ['another teacher', {}, { kind: 'SUBSTITUTION', teachers: [named('HUB')] }, 'M +HUB -WEB 110'],
  ['a dropped lesson', {}, { kind: 'CANCLED' }, '-M WEB 110'],
  ['a lesson that comes from elsewhere', {}, { kind: 'MOVED_TO' }, '+M +WEB +110'],
  ['an additional lesson', undefined, { kind: 'ADDITIONAL' }, '+M +WEB +110'],
  ['an exam', undefined, { kind: 'EVENT', meta: { displayname: 'Exam', shortname: 'EX' } }, 'EX WEB 110'],
])('tells what is different in %s', (_, old, present, expected) => {
  // An undefined old lesson stays undefined, while an empty object yields the default lesson.
  // Without an old one the new lesson is its own base, so the exam's entries count as normal.
  const { subjects, teachers, bookables } = getFormatDataFromLessons(old && lesson(old), lesson(present))
  expect([...shown(subjects), ...shown(teachers), ...shown(bookables)].join(' ')).toBe(expected)
})

it('marks that the teacher whose timetable it is has been replaced', () => {
  // Links user 7 to teacher 4; the lookup for a user's own timetable depends on this row.
  users.insertOrUpdate({ id: 7, shortcut_id: 4 })
  // Entries are compared by shortcut, but the owner is matched by id, hence the id 4 in place of
  // "WEB".
  const planned = lesson({ teachers: [{ ...named('WEB'), id: 4 }] })
  const missing = (owner: SelectedEntity) =>
    getFormatDataFromLessons(planned, lesson({ kind: 'SUBSTITUTION', teachers: [named('HUB')] }), owner)
      .selectedEntityMissing?.entity.shortcut
  expect(missing({ entity: 'teachers', id: 4 })).toBe('WEB')
  // her own one
  expect(missing({ entity: 'users', id: 7 })).toBe('WEB')
  // The class 7b is in both lessons, so nothing of its own is missing.
  expect(missing({ entity: 'grades', id: '7b' })).toBeUndefined()
})

it('shows a lesson once for each of those that replace it', () => {
  // A MOVED_TO target pairs the lesson with an emptied copy of itself, which turns its teacher
  // into a missing one.
  const moved = getFormattedData(lesson({ substituted_target_lessons: [lesson({ kind: 'MOVED_TO' })] }))
  expect(moved.map(({ kind, teachers }) => [kind, ...shown(teachers)])).toEqual([['verschoben von', '-WEB']])
  const replaces = lesson({ kind: 'SUBSTITUTION', teachers: [named('HUB')], substituted_lessons: [lesson()] })
  expect(getFormattedData(replaces).map(({ teachers }) => shown(teachers))).toEqual([['+HUB', '-WEB']])
  expect(getFormattedData(lesson()).map(({ teachers }) => shown(teachers))).toEqual([['WEB']])
})

it('takes the colour that the user has chosen before that of the subject', () => {
  const colored = (course: object | null) => colorOf({ course } as LessonOfDay)
  // An empty string counts as no colour, so the search goes on to the course's meta, then to the
  // subject.
  expect(colored({ color: '', meta: { color: 'red' }, subject: { color: 'pink' } })).toBe('red')
  expect(colored({ color: '', meta: {}, subject: { user_color: 'teal', color: 'pink' } })).toBe('teal')
  expect([colored({ color: '', meta: {} }), colored(null)]).toEqual(['blue', 'green'])
})

/**
 * Turns clock times into minutes after midnight: "07:45" becomes 7 * 60 + 45 = 465.
 */
const span = (begins: string, ends: string) => {
  const [minutes_begins_at, minutes_ends_at] = [begins, ends].map((time) => {
    const [hour, minute] = time.split(':').map(Number)
    return hour! * 60 + minute!
  })
  return { minutes_begins_at: minutes_begins_at!, minutes_ends_at: minutes_ends_at! }
}
/**
 * The span comes last, so its minutes hold whatever the moment in begins_at and ends_at is.
 */
const label = (begins: string, ends: string, type = 'LESSON', hour = 1): PeriodLabel => ({
  ...times.make({ begins_at: dayjs(), ends_at: dayjs(), type, hour }),
  ...span(begins, ends),
})

it('spans the day from its first lesson or period to the last', () => {
  const frame = (lessons: Parameters<typeof timeFrameOf>[0], ...labels: PeriodLabel[]) =>
    Object.values<number>({ ...timeFrameOf(lessons, labels) })
  // With neither lessons nor labels the day runs from 08:00 to 16:00.
  expect(frame([])).toEqual([480, 960, 480, 960])
  // The first pair spans lessons and periods together, 07:45 to 15:30; the second spans the
  // lessons alone, 07:45 to 13:00.
  expect(frame([span('07:45', '13:00')], label('08:00', '15:30'))).toEqual([465, 930, 465, 780])
  // The break at 07:30 does not widen the day, and without lessons the second pair is zero.
  expect(frame([], label('07:30', '08:00', 'BREAK'), label('08:00', '08:45'))).toEqual([480, 525, 0, 0])
})

it('names no break before the first lesson, nor after the last', () => {
  const frame = timeFrameOf([span('08:00', '13:00')], [])
  const labels = [label('07:30', '08:00', 'BREAK', 0), label('08:00', '08:45'), label('13:00', '14:00', 'BREAK', 0)]
  expect(labelsBeside(labels, frame)).toEqual([labels[1]])
  // The same early break stays once its hour is 1 instead of 0, so time alone does not decide.
  expect(labelsBeside([label('07:30', '08:00', 'BREAK', 1), ...labels.slice(1, 2)], frame)).toHaveLength(2)
})
