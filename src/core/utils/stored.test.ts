/*
 * Checks that stored values survive in localStorage, and what happens when an entry or the storage
 * is unusable.
 */
import { expect, it, vi } from 'vitest'
import { stored } from './stored'

it.each([
  ['a switch', false, true, 'true'],
  ['a text', '', 'de', 'de'],
  ['a list', [] as string[], ['a'], '["a"]'],
])('remembers %s', (_, otherwise, value, entry) => {
  stored<unknown>('key', otherwise).value = value
  expect(localStorage.getItem('key')).toBe(entry)
  // A second call reads the entry afresh instead of sharing the first one's ref.
  expect(stored<unknown>('key', otherwise).value).toEqual(value)
})

// The first cannot be parsed; the others can, but are no list.
it.each(['{broken', 'null', '"text"', '{}'])('does without the entry %s', (entry) => {
  localStorage.setItem('key', entry)
  expect(stored('key', ['usual']).value).toEqual(['usual'])
})

it('holds a value for as long as the page where the storage is full', () => {
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  const hint = stored('key', false)
  hint.value = true
  // The ref is set before the write is tried, so the failure costs only the entry.
  expect(hint.value).toBe(true)
  full.mockRestore()
})
