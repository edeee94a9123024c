/*
 * Checks which days can be picked for an absence, with the clock held at 10 March 2027, in the
 * middle of a school year.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { dateLimits, wholeDay } from './dateLimits'

const year = { begins_at: '2026-08-10', ends_at: '2027-07-16' }
const past = { uuid: 'a', begins_at: '2027-03-01 08:00:00', ends_at: '2027-03-01 12:00:00' }

// Only `Date` is faked, so real timers keep running.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2027-03-10T09:00:00'), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

it.each([
  ['staff', {}, false, '2026-08-10 00:00:00'],
  ['parents', {}, true, '2027-03-10 00:00:00'],
  // it must not move to today by itself
  ['parents who look at a past one', past, true, past.begins_at],
  ['parents who may change the past', { ...past, can: { 'change-past': 1 } }, true, '2026-08-10 00:00:00'],
])('limits what %s can pick', (_, absence, isParent, min) => {
  expect(dateLimits(absence, year, isParent)).toEqual({ min, max: '2027-07-16 23:59:59' })
})

it('begins with today, or with the first day of a year that is over', () => {
  expect(wholeDay(dateLimits({}, year, false)).begins_at).toBe('2027-03-10 00:00:00')
  // After the year's end on 16 July today can no longer be picked, so the earliest possible day is
  // taken.
  vi.setSystemTime(new Date('2027-08-01T09:00:00'))
  expect(wholeDay(dateLimits({}, year, false)).ends_at).toBe('2026-08-10 23:59:59')
})
