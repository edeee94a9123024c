/*
 * Checks how an answer for one span is merged into the events already held.
 */
import { expect, it } from 'vitest'
import type { EventReply } from '@/api/replies/calendar'
import { withReply } from './heldEvents'

const event = (id: number, day: string, name = 'Test') =>
  ({ id, name, begins_at: `2025-${day} 10:00:00`, ends_at: `2025-${day} 11:00:00` }) as EventReply

it('takes the answer of the platform for the truth in its days, and leaves the others as they were', () => {
  const before = event(1, '01-31')
  const gone = event(2, '02-03')
  const moved = event(3, '03-20')
  const same = event(4, '02-05')
  const february = { begins_at: '2025-02-01', ends_at: '2025-02-28' }
  // Event 2 lies in February but is not in the answer, so it goes. Event 1 ends the day before the
  // span and stays.
  const held = withReply([before, gone, moved, same], [event(3, '02-04'), event(4, '02-05')], february)
  expect(held).toEqual([before, event(3, '02-04'), same])
  // what says the same is not drawn again
  expect(held[2]).toBe(same)
})
