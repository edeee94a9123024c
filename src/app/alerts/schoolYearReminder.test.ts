/*
 * Moves the clock through the end of a school year and checks when the reminder is due, with and
 * without a following year, after being put off, and without permission or timetable. Setting the
 * system time replaces the date until afterEach restores it.
 */
import { afterEach, expect, it, vi } from 'vitest'
import type { School } from '@/models/people/schools'
import { isSchoolYearChangeDue, putOffReminder } from './schoolYearReminder'

afterEach(() => void vi.useRealTimers())

const year = (id: number, key: string, ends_at: string) => ({
  id,
  key,
  begins_at: '',
  ends_at,
  classbook: null,
  meta: {},
})
const present = year(1, '2024/2025', '2025-07-31')
const next = year(2, '2025/2026', '2026-07-31')
const school = (...schoolyears: (typeof present)[]): Pick<School, 'timetable'> => ({
  timetable: { can: { 'change-schoolyear': 1 }, active_schoolyear_id: 1, schoolyears },
})

it('reminds of the next school year three weeks before, once there is one', () => {
  const due = (now: string, ...years: (typeof present)[]) => {
    vi.setSystemTime(now)
    return isSchoolYearChangeDue(school(...years))
  }
  expect(due('2025-07-09 23:59', present, next)).toBe(false)
  // Three weeks before 31 July is 10 July, so the reminder starts between these two moments.
  expect(due('2025-07-10 00:01', present, next)).toBe(true)
  expect(due('2025-07-20 10:00', present)).toBe(false)
  // With no next year it waits until the last day.
  expect(due('2025-07-31 00:01', present)).toBe(true)

  vi.setSystemTime('2025-07-20 10:00')
  putOffReminder()
  expect(due('2025-07-25 10:00', present, next)).toBe(false)
  // Putting it off on 20 July does not hold on the last day; doing so again on that day lasts only
  // until the next.
  expect(due('2025-07-31 00:01', present, next)).toBe(true)
  putOffReminder()
  expect(due('2025-07-31 12:00', present, next)).toBe(false)
  expect(due('2025-08-01 00:02', present, next)).toBe(true)
})

it('reminds nobody who may not do it, or whose school has no timetable', () => {
  // A month after the year's end, so the date cannot be what keeps the reminder away.
  vi.setSystemTime('2025-09-01')
  expect(isSchoolYearChangeDue({ timetable: { can: {}, active_schoolyear_id: 1, schoolyears: [present] } })).toBe(false)
  expect(isSchoolYearChangeDue({ timetable: null })).toBe(false)
  expect(isSchoolYearChangeDue(school())).toBe(false)
})
