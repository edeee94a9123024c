/*
 * Checks that changes to a list give a new one and keep the order of its items.
 */
import { expect, it } from 'vitest'
import { deleteItem, replaceItem, updateItem } from './items'

const list = [
  { id: 1, name: 'a' },
  { id: 2, name: 'b' },
]
const names = (items: typeof list) => items.map(({ id, name }) => `${id}${name}`).join(' ')

it('makes a new list of the present items', () => {
  expect(names(updateItem(list, { id: 2, name: 'c' }))).toBe('1a 2c')
  expect(
    names(
      updateItem(list, [
        { id: 1, name: 'c' },
        { id: 3, name: 'd' },
      ]),
    ),
  ).toBe('1c 2b 3d')
  // The old item's id 1 finds the place, so the new item may bring another id.
  expect(names(replaceItem(list, { id: 9, name: 'c' }, list[0]!))).toBe('9c 2b')
  expect(names(deleteItem(list, 1))).toBe('2b')
  // The source list is still as it was after all these calls.
  expect(names(list)).toBe('1a 2b')
})
