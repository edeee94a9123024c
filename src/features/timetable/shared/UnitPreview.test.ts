/*
 * Draws a lesson preview from a changed lesson that refers to the planned one, then compares the
 * texts of the row and those struck through. Each case overrides some fields of the same planned
 * lesson.
 */
import { expect, it } from 'vitest'
import { h } from 'vue'
import type { LessonOfDay } from '@/api/replies/timetable'
import { gridLessons } from '@/models/timetable/gridLessons'
import { open } from '@tests/open'
import UnitPreview from './UnitPreview.vue'

/**
 * Id, short name and name are the same text, so the expectations hold whichever of them the row
 * shows.
 */
const named = (shortcut: string) => ({ id: shortcut, shortcut, name: shortcut, meta: {} })
const planned = {
  id: 5,
  begins_at: 0,
  ends_at: 2700,
  kind: null,
  meta: {},
  course: { meta: {}, subject: named('M') },
  teachers: [named('WEB')],
  grades: [named('7b')],
  bookables: [named('110')],
} as unknown as LessonOfDay

// With another room the new one comes first and the old one is struck: the text reads '205 110',
// but only '110' is in an s element.
it.each([
  [
    'a cancelled lesson',
    { kind: 'CANCLED', meta: { displayname_kind: 'Entfall' } },
    ['M', 'Entfall', '7b', 'WEB', '110'],
    ['7b', 'WEB', '110'],
  ],
  [
    'another room',
    { kind: 'SUBSTITUTION', bookables: [named('205')], meta: { displayname_kind: 'Raumänderung' } },
    ['M', 'Raumänderung', '7b', 'WEB', '205 110'],
    ['110'],
  ],
  ['a lesson as planned', {}, ['M', '7b', 'WEB', '110'], []],
])('does not list what drops out as if it took place: %s', async (_, change, expected, gone) => {
  // The spread is shallow: a meta in the change replaces the planned meta as a whole.
  const present = { ...planned, ...change, referenced_target_lessons: [planned] } as LessonOfDay
  const { screen } = await open(() => h(UnitPreview, { lesson: gridLessons([present])[0]! }))
  const row = await screen.findByRole('button')
  const texts = [...row.querySelectorAll('.texts :is(.el-title, .badge, small)')].map((one) => one.textContent.trim())
  expect(texts).toEqual(expected)
  expect([...row.querySelectorAll('s')].map((one) => one.textContent)).toEqual(gone)
})
