/*
 * Covers comparing and copying plain data, the shape of generated ids, and the search for ranges
 * that touch.
 */
import { expect, it } from 'vitest'
import { clone, sameInAnyOrder } from './data'
import { overlappingDateRanges } from './overlappingDateRanges'
import { uuid } from './uuid'

// Plain values in a list are sorted before the comparison, but objects keep their places, so ids
// 1, 2 and 2, 1 differ.
it.each([
  [{ a: 1, B: [{ c: 1, d: 2 }] }, { B: [{ d: 2, c: 1 }], a: 1 }, true],
  [['x', 'y'], ['y', 'x'], true],
  [[{ id: 1 }, { id: 2 }], [{ id: 2 }, { id: 1 }], false],
  [null, undefined, false],
  [0, false, false],
])('compares %j and %j', (one, other, equal) => expect(sameInAnyOrder(one, other)).toBe(equal))

it('copies so deep that no change comes back', () => {
  const data = { list: [{ id: 1 }], none: null }
  const copy = clone(data)
  copy.list[0]!.id = 2
  // undefined comes back as it is, because JSON.parse would throw on it.
  expect([data.list[0]!.id, copy.none, clone(undefined)]).toEqual([1, null, undefined])
})

// The fixed 4 and the [89ab] are the version and variant digits of a random UUID.
it('makes names that servers take', () =>
  expect(uuid()).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/))

/**
 * It ends at 12:00, just when noon begins, and a shared moment counts as touching.
 */
const morning = { beginsAt: '2024-01-01 08:00', endsAt: '2024-01-01 12:00' }
const noon = { beginsAt: '2024-01-01 12:00', endsAt: '2024-01-01 13:00' }
const evening = { beginsAt: '2024-01-01 18:00', endsAt: '2024-01-01 19:00' }
it.each([
  [[morning], false],
  [[morning, evening], false],
  [[evening, noon, morning], true],
  [[morning, { ...noon, endsAt: null }], false],
])('finds ranges that touch: %#', (ranges, touching) => expect(overlappingDateRanges(ranges, ranges)).toBe(touching))
