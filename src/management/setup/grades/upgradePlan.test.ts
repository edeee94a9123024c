/*
 * Checks the suggested moves against pairs of old and new classes, and the numbers that sum up a
 * plan.
 */
import { expect, it } from 'vitest'
import { LEAVES } from './gradeSuccessors'
import { countMoves, suggestMoves, type Grade } from './upgradePlan'

/**
 * Ids start at 1 in both lists, so an old class and a target may share one without belonging
 * together.
 */
const grades = (names: string): Grade[] =>
  names.split(',').map((shortcut, index) => ({ id: index + 1, shortcut, meta: {} }))
/**
 * Found by its id, as the successors contain LEAVES and not this name.
 */
const wayOut = { id: LEAVES, shortcut: 'Abgänger', meta: {} }

it.each([
  ['9B', '10a,10b', '10b'],
  ['09', '9,10', '10'],
  ['09c', '10c', '10c'],
  ['01', '2,02', undefined],
  ['01', '01', '01'],
  ['4c', '4c,5c', '5c'],
  ['4c', '4c', 'Abgänger'],
  ['10b', '10b,q1,11', 'q1'],
  ['10b', '10b,11a', 'Abgänger'],
  ['12', '12,13', '13'],
  ['12a', '12a,13', '12a'],
  ['12a', '13', 'Abgänger'],
  ['13', '13', 'Abgänger'],
  ['EF', 'EF,Q1,Q2', 'Q1'],
  ['ab 19/20', 'AB 20/21', 'AB 20/21'],
  ['ab 20/21', 'ab 21/22', undefined],
  ['Schüler ohne Klasse', '5a', 'Abgänger'],
  // a school without sixth classes, and one whose 5a comes from the 4a
  ['5a', '5a', '5a'],
  ['4a,5a', '5a', '5a,'],
  ['constructor', '5a', undefined],
])('sends %s into the right one of %s', (from, to, expected = '') => {
  const old = grades(from)
  const targets = [...grades(to), wayOut]
  const moves = suggestMoves(old, targets)
  // A class without a suggestion becomes an empty text: for "4a,5a", the 4a takes the 5a, nothing
  // is left for the other, and the result is "5a,".
  const chosen = old.map(({ id }) => targets.find((grade) => grade.id === moves[id]!.to)?.shortcut ?? '')
  expect(chosen.join()).toBe(expected)
})

it('counts each class once, also the one of which a few stay', () => {
  const moves = {
    1: { to: 11 },
    2: { to: LEAVES },
    3: { to: LEAVES, pupils: { 30: LEAVES, 31: 11, 32: 12 } },
    null: {},
  }
  // Class 3 counts as divided although its target is to leave, and two of its three pupils go
  // elsewhere. The entry without a target is left out.
  expect(countMoves(moves)).toEqual({ whole: 1, divided: 1, leaving: 1, apart: 2 })
})
