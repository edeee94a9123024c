/*
 * Checks colour and text by state and age, against a fixed noon instead of the real clock.
 */
import { expect, it } from 'vitest'
import { uploadState } from './uploadState'

const now = new Date('2027-03-10 12:00').getTime()

// Whole days count: 30 hours before noon make one day, 50 hours make two.
it.each([
  ['DONE', '2027-03-10 09:00:00', 'success', 'active'],
  ['DONE', '2027-03-09 06:00:00', 'warning', 'from_yesterday'],
  ['DONE', '2027-03-08 10:00:00', 'danger', 'two_days_old'],
  ['DONE', null, 'success', 'active'],
  ['PROCESSING', '2027-03-01 10:00:00', 'gray', 'not_published'],
  ['NEW', '2027-03-01 10:00:00', 'dark', undefined],
])('colours an upload that is %s since %s', (state, last_updated_at, color, text) => {
  expect(uploadState({ last_updated_at, meta: { state } }, now)).toEqual({ color, ...(text && { text }) })
})
