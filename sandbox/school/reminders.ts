/*
 * Builds the notifications a person already has at the start, from fixed lists that hold an age
 * instead of a date. Only people of school 3 get any, others an empty list. They are sorted from
 * oldest to newest before ids are given, so ids rise with time within a channel: channel 4 would
 * start at 400.
 */
import { createMessage, type Message } from '../records/message.ts'
import type { Person } from '../records/person.ts'
import { ago, DAY, HOUR, moment } from '../times.ts'

/**
 * Without an event_id the message links to the channels instead of opening the details of an
 * event.
 */
type Reminder = [endedAgo: number, content: string, event_id: number | null, is_read: boolean]

const link = (path: string) => ({ LIST_ITEM_ACTION: { type: 'LINK_INTERNAL', action: path } })
const details = { LIST_ITEM_ACTION: { type: 'OPEN_DETAILS', action: null } }

const forStaff: Reminder[] = [[20 * HOUR, 'Neuer Termin', 2, false]]
const forAll: Reminder[] = [
  [5 * HOUR, 'Neuer Termin', 7, false],
  [3 * DAY, 'Ihre Gruppen haben sich geändert', null, true],
  [9 * DAY, 'Termin geändert', 7, true],
]

/** What stands in somebody's notification centre when the school is new. */
export const earlierReminders = (channelId: number, { id, type, school_id }: Person): Message[] =>
  [...(type === 'TEACHER' ? forStaff : []), ...forAll]
    .filter(() => school_id === 3)
    .sort(([one], [other]) => other - one)
    .map(([time, content, event_id, is_read], index) =>
      createMessage(channelId * 100 + index, id, moment(ago(time)), content, {
        type: 'NC_EVENT',
        is_read,
        ...(event_id
          ? { target_type: 'event', target_id: event_id, actions: details }
          : { actions: link('/channels') }),
      }),
    )
