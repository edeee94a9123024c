/*
 * Pins the order in which weak points of an account are named, and how days are counted back from
 * a fixed noon.
 */
import { expect, it } from 'vitest'
import { daysAgo, securityState } from './securityState'

const now = new Date('2027-01-01T12:00:00').getTime()
const ago = (hours: number) => new Date(now - hours * 3_600_000).toISOString()
const safe = { email: 'anna@goethe.example', tfa_mode: null, password_changed_at: ago(24) }

// Each row changes the safe record. A password of 400 days still gives 2, one of 401 days and 2
// hours gives 1, and with tfa_mode set even 900 days give 3.
it.each([
  [0, { email: '', tfa_mode: 'email' }],
  [1, { password_changed_at: ago(401 * 24 + 2) }],
  [2, { password_changed_at: ago(400 * 24) }],
  [2, { password_changed_at: null }],
  [3, { tfa_mode: 'email', password_changed_at: ago(900 * 24) }],
])('names the weakest point: %i', (state, changed) => {
  expect(securityState({ ...safe, ...changed }, now)).toBe(state)
})

it('calls an evening before yesterday, though it is less than a day ago', () => {
  // Seen from noon, 11 hours ago is 01:00 today, while 13 and 35 hours both fall on yesterday. 72
  // hours are three days back but still give 2, the highest value expected here.
  expect([11, 13, 35, 72].map((hours) => daysAgo(ago(hours), now))).toEqual([0, 1, 1, 2])
})
