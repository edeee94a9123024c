/*
 * Checks how timed items are laid out in threads and how bars are placed in lines, both through a
 * short text notation. Helpers turn the text of a case into items, the code under test places
 * them, and the result is written back as text to be compared.
 */
import { expect, it } from 'vitest'
import { placeBars } from './bars'
import { calcGridThreadLayout } from './threads'

const minutes = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3))
/**
 * "08:30-10:30" becomes 510 and 630 minutes, and keeps its text so that the result can be read.
 */
const timed = (text: string) => {
  const [begin, end] = text.split('-')
  return { text, minutes_begins_at: minutes(begin!), minutes_ends_at: minutes(end!) }
}

// In the results a space stands between items of one thread, " | " between threads and " / "
// between groups. Where one joins two groups, 08:30-10:30 overlaps both, so their first threads
// merge into one and it opens a second.
it.each([
  ['what touches stands alone', '08:00-09:00 09:00-10:00', '08:00-09:00 / 09:00-10:00'],
  ['what overlaps stands side by side', '08:00-10:00 09:00-11:00', '08:00-10:00 | 09:00-11:00'],
  ['a free place below is used', '08:00-10:00 09:00-11:00 10:00-10:30', '08:00-10:00 10:00-10:30 | 09:00-11:00'],
  ['one joins two groups', '08:00-09:00 10:00-11:00 08:30-10:30', '08:00-09:00 10:00-11:00 | 08:30-10:30'],
  ['a moment belongs to both sides', '09:00-10:00 10:00-10:00', '09:00-10:00 | 10:00-10:00'],
  ['two moments do not meet', '10:00-10:00 10:00-10:00', '10:00-10:00 / 10:00-10:00'],
  ['three at once', '08:00-09:00 08:00-09:00 08:15-08:30', '08:00-09:00 | 08:00-09:00 | 08:15-08:30'],
])('lays out a day: %s', (_, given, expected) => {
  const groups = calcGridThreadLayout(given.split(' ').map(timed))
  const threads = groups.map((group) => group.map((thread) => thread.map(({ text }) => text).join(' ')).join(' | '))
  expect(threads.join(' / ')).toBe(expected)
})

/** "a3" is an item a that lasts three days from here. */
const week = (text: string) =>
  text.split(',').map((day) =>
    [...day.matchAll(/([a-z])(\d+)/g)].map(([, id, days]) => ({
      id: id!,
      weekday: 1,
      minutes_begins_at: 0,
      minutes_ends_at: 0,
      daysDuration: Number(days),
    })),
  )

// A comma begins the next day, so ",,,a14,a13" is a week of five days with an item from day 3 on.
// Its 14 days are cut to 5 - 3 = 2, and the a13 of day 4 is passed over because that bar already
// reaches there.
it.each([
  ['a bar over its days', 'a3,a2,a1', Infinity, ['a: line 0, day 0-2']],
  [
    'a new one below what goes on, whatever comes first',
    'a2,b1 a1',
    Infinity,
    ['a: line 0, day 0-1', 'b: line 1, day 1-1'],
  ],
  ['two weeks end with the row', ',,,a14,a13', Infinity, ['a: line 0, day 3-4']],
  [
    'a line that is free again',
    'a1 b2,b1 c1',
    Infinity,
    ['a: line 0, day 0-0', 'b: line 1, day 0-1', 'c: line 0, day 1-1'],
  ],
  ['more than has room', 'a1 b1 c1 d1 e1', 2, ['a: line 0, day 0-0', 'b: line 1, day 0-0', '+3: line 2, day 0-0']],
  ['as many as have room', 'a1 b1', 2, ['a: line 0, day 0-0', 'b: line 1, day 0-0']],
  [
    'a long one that only finds room on its second day',
    'a1 b2,b1',
    1,
    ['a: line 0, day 0-0', '+1: line 1, day 0-0', 'b: line 0, day 1-1'],
  ],
  ['no room but for the number', 'a1 b1', 0, ['+2: line 0, day 0-0']],
  ['no room at all', 'a1', -1, []],
])('places bars: %s', (_, given, limit, expected) => {
  // `days` counts the first day too, hence the - 1. A bar without an item shows its number
  // instead, as "+3".
  const placed = placeBars(week(given), limit).map(
    ({ item, more, line, day, days }) => `${item?.id ?? `+${more}`}: line ${line}, day ${day}-${day + days - 1}`,
  )
  expect(placed).toEqual(expected)
})
