/*
 * Checks that formatDate counts calendar days, not hours.
 */
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { formatDate } from './formatDate'

// 00:01 is only 91 minutes away yet tomorrow; six days back still gives a weekday, seven a date.
it.each([
  ['2024-03-31 07:05:00', '07:05'],
  ['2024-03-30 23:59:00', 'Gestern'],
  ['2024-04-01 00:01:00', 'Morgen'],
  ['2024-03-25 12:00:00', dayjs('2024-03-25').format('dddd')],
  ['2024-03-24 12:00:00', '24.03.2024'],
  [null, ''],
])('on the day on which the clock changes, shows %s as %s', (time, text) => {
  expect(formatDate(time, '2024-03-31 22:30:00')).toBe(text)
})
