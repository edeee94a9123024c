/*
 * Checks how an event is spread over its days, cut to a span and described in the list.
 */
import { expect, it } from 'vitest'
import type { EventReply } from '@/api/replies/calendar'
import { listCaptions } from '../list/listCaptions'
import { calendarItems } from './calendarItems'

const event = (begins_at: string, ends_at: string) =>
  ({ id: 1, begins_at: `2025-01-${begins_at}`, ends_at: `2025-01-${ends_at}` }) as EventReply
const january = { begins_at: '2025-01-01', ends_at: '2025-01-31' }

// The expected text gives the day, its first and last minute, and the days left including this
// one: 10:00 is minute 600. An end at 00:00 still gives the next day an item, whose 0 minutes are
// stretched to 15.
it.each([
  ['three days', '06 10:00:00', '08 12:00:00', ['06 600-1440, 3', '07 0-1440, 2', '08 0-720, 1']],
  ['until midnight', '06 20:00:00', '07 00:00:00', ['06 1200-1440, 2', '07 0-15, 1']],
  ['five minutes', '06 10:00:00', '06 10:05:00', ['06 600-615, 1']],
  ['an evening', '06 20:00:00', '06 23:59:00', ['06 1200-1440, 1']],
  ['over the end of what is shown', '30 00:00:00', '99 23:59:59', ['30 0-1440, 3', '31 0-1440, 2']],
])('stands on each of its days: %s', (_, begin, end, expected) => {
  const given = event(begin, end)
  // The helper writes January dates only, so 99 marks the end that lies in February. The days left
  // count up to that true end, hence 3 on the 30th.
  if (end.startsWith('99')) given.ends_at = '2025-02-01 23:59:59'
  const items = calendarItems(given, january)
  const days = items.map(
    ({ date, minutes_begins_at, minutes_ends_at, daysDuration }) =>
      `${date.slice(8)} ${minutes_begins_at}-${minutes_ends_at}, ${daysDuration}`,
  )
  expect(days).toEqual(expected)
  // Asks for the very same array, not an equal one.
  expect(calendarItems(given, january)).toBe(items)
})

it('shows only the days asked for of an event that a slip of the pen made last for centuries', () => {
  const endless = { ...event('06 10:00:00', '06 11:00:00'), ends_at: '2205-01-06 11:00:00' }
  // From the 6th to the 31st are 26 days.
  expect(calendarItems(endless, january)).toHaveLength(26)
})

// The fourth row has equal clock times on different days, so the times are left out.
it.each([
  ['06 09:00:00', '06 10:30:00', ['09:00', '10:30']],
  ['06 00:00:00', '06 17:00:00', ['Tagesbeginn', '17:00']],
  ['06 00:00:00', '06 23:59:59', ['Ganztägig']],
  ['06 10:00:00', '08 10:00:00', ['06.01.', '08.01.']],
  ['06 18:00:00', '07 08:30:00', ['06.01. 18:00', '07.01. 08:30']],
  ['06 00:00:00', '08 23:59:59', ['06.01.', '08.01.']],
])('says in the list when an event is: %s to %s', (begin, end, captions) =>
  expect(listCaptions(calendarItems(event(begin, end), january).at(-1)!)).toEqual(captions),
)
