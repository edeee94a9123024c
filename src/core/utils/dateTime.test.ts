/*
 * Pins down the arithmetic on days and times, mostly at its edges: the last minute of a day, clock
 * changes, weekends and incomplete times.
 */
import { expect, it } from 'vitest'
import { addWeekdays, generateDateTime, getDateTime, mergeDateTime, minutesOfDay } from './dateTime'
import { dayjs } from './dates'

it('lets a day end with its last second', () => {
  expect(getDateTime('2024-08-01 23:59:12').time).toBe('23:59:59')
  expect(getDateTime('2024-08-01 23:58:12').time).toBe('23:58:12')
})

it.each([new Date(2027, 2, 28, 10), new Date(2027, 9, 31, 10)])(
  'counts minutes as the wall clock shows them: %s',
  (ten) => {
    // Where the clocks change on these days, 9 or 11 hours have passed since midnight, yet 10 * 60
    // + 0 is 600.
    expect(minutesOfDay(ten)).toBe(600)
  },
)

it('changes the date or the time of a moment', () => {
  expect(mergeDateTime('14:30', '2024-08-01 08:00:00', 'time')).toBe('2024-08-01 14:30:00')
  expect(mergeDateTime('2024-09-02', '2024-08-01 08:00:00', 'date')).toBe('2024-09-02 08:00:00')
})

// Friday plus one is Saturday, day 6 and beyond 5, so it moves on to Monday; going back from
// Monday, Sunday becomes Friday.
it.each([
  ['Friday, on', '2024-08-02', 1, 5, '2024-08-05'],
  ['Monday, back', '2024-08-05', -1, 5, '2024-08-02'],
  ['a week with all its days', '2024-08-02', 1, 7, '2024-08-03'],
])('leaves out the free days: %s', (_, from, days, last, to) => {
  expect(addWeekdays(dayjs(from), days, last).format('YYYY-MM-DD')).toBe(to)
})

it('takes an incomplete time for the end of the day', () => {
  expect(generateDateTime('2024-08-01', '07:30')).toBe('2024-08-01T07:30:00+02:00')
  // One digit for the hour fails the pattern, so 23:59 is used.
  expect(generateDateTime('2024-08-01', '7:30')).toBe('2024-08-01T23:59:00+02:00')
})
