/*
 * Pins the order and the row counts of the groups that groupsOf makes when rows are read by their
 * account.
 */
import { expect, it } from 'vitest'
import type { CsvMatch } from '@/api/replies/management'
import { groupsOf } from './groups'

it('sorts classes that are numbers before all others, which stay as they come', () => {
  const people = [
    ['TEACHER', ''],
    ['STUDENT', '10'],
    ['STUDENT', '7b'],
    ['STUDENT', ''],
    ['STUDENT', '5'],
    ['STUDENT', '10'],
  ] as const
  // An empty shortcut becomes a null grade, so the type alone picks the fallback name.
  const rows = people.map(([type, shortcut], id) => ({ user: { id, type, grade: shortcut ? { shortcut } : null } }))
  const groups = groupsOf(rows as unknown as CsvMatch[], false)
  expect(groups.map(([name, { length }]) => [name, length])).toEqual([
    ['5', 1],
    ['10', 2],
    ['Lehrkraft', 1],
    ['7b', 1],
    ['Keine Klasse', 1],
  ])
})
