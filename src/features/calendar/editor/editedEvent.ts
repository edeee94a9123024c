import { ChannelsApi } from '@/api/ChannelsApi'
import type { EventReply } from '@/api/replies/calendar'
import { saveChange } from '@/core/http/saveChange'
import { sameInAnyOrder } from '@/core/utils/data'
import { d, dayjs } from '@/core/utils/dates'
import { $create, $update, events, getCalendarEventById, tellViews, type CalendarEvent } from '@/models/calendar/events'
import { channels, type Channel } from '@/models/chat/channels'
import { me_id } from '@/models/people/me'
import { users, type User } from '@/models/people/users'
import { storedTimes } from '../event/eventTimes'
import { getChannelParticipants, getUserParticipants } from '../event/participants'

/** An event in the editor. Its guests are records, as the chooser knows them. */
export type EditedEvent = Omit<CalendarEvent, 'channels' | 'users'> & {
  channels: readonly Channel[]
  users: readonly User[]
}

export const newEvent = (): EditedEvent => ({
  ...events.make(),
  channels: [],
  users: [],
  category: 'MEETING',
  begins_at: d.timestamp(dayjs().startOf('day')),
  ends_at: d.timestamp(dayjs().endOf('day')),
})

export const transformUserChannelParticipants = (event: EventReply): EditedEvent => ({
  ...event,
  channels: getChannelParticipants(event),
  users: getUserParticipants(event),
  is_notifiable: true,
})

/** All that is entered beside the words, as a browser can keep it: of the guests, what the editor shows. */
export const planOf = (event: EditedEvent) => ({
  begins_at: event.begins_at,
  ends_at: event.ends_at,
  is_all_day: event.is_all_day,
  category: event.category,
  is_notifiable: event.is_notifiable,
  channels: event.channels.map(({ id, type, group, target, meta }) => ({
    id,
    type,
    group,
    target,
    meta: { displayname: meta.displayname ?? '', shortcut: meta.shortcut ?? null },
  })),
  users: event.users.map(({ id, type, meta }) => ({ id, type, meta: { displayname: meta.displayname ?? '' } })),
})
export const withPlan = (event: EditedEvent, plan: ReturnType<typeof planOf>): EditedEvent => ({
  ...event,
  ...plan,
  channels: plan.channels.map((guest) => channels.make(guest)),
  users: plan.users.map((guest) => users.make(guest)),
})

const ids = (records: readonly { id: number }[]) => records.map(({ id }) => id)
const content = (event: EditedEvent) => ({
  ...event,
  channels: ids(event.channels),
  users: ids(event.users),
  is_notifiable: undefined,
})
/** Whether there is something to save. To tell the guests or not is no change of the event. */
export const isChanged = (event: EditedEvent, stored: EditedEvent) => !sameInAnyOrder(content(event), content(stored))

const bodyOf = (event: EditedEvent) => ({
  ...event,
  ...storedTimes(event),
  channels: ids(event.channels),
  users: ids(event.users),
})
export const createEvent = (event: EditedEvent) => $create(bodyOf(event))
export const correctEvent = ({ id }: EventReply, event: EditedEvent) => $update({ ...bodyOf(event), id: id! })

/**
 * Its times belong together: one of them moved by each of two people would make no sense. So they stand in a list, which
 * nobody joins.
 */
function partsOf(event: EditedEvent) {
  const { begins_at, ends_at, is_all_day, ...fields } = bodyOf(event)
  return {
    ...fields,
    times: [{ begins_at: d.timestamp(begins_at), ends_at: d.timestamp(ends_at), is_all_day }] as const,
  }
}
export const changeEvent = (id: number, before: EditedEvent, edited: EditedEvent) =>
  saveChange({
    before: partsOf(before),
    written: partsOf(edited),
    async read() {
      const now = transformUserChannelParticipants((await getCalendarEventById(id)).data)
      return {
        data: partsOf(now),
        text: [now.name, d.date_time(now.begins_at), now.location].filter(Boolean).join(', '),
      }
    },
    write: ({ times: [times], ...fields }) => $update({ ...fields, ...times, id }),
  })

/** What tells apart the parents' evenings of one day. */
const marksOf = ({ channels, users, description }: EditedEvent) => ({
  channels: ids(channels),
  users: ids(users),
  description: description?.trim() || null,
})

/** The event as the platform has it, if it has got there: the same words and time, by the same person, for the same guests. */
export async function findSaved(event: EditedEvent): Promise<EventReply | undefined> {
  const { begins_at, ends_at } = storedTimes(event)
  const inThatTime = await ChannelsApi.getChannelCalendarEventsByDateRangeGet(begins_at!, ends_at!)
  const twins = (await inThatTime.network).data.filter(
    (other) =>
      other.name === event.name.trim() &&
      dayjs(begins_at).isSame(other.begins_at) &&
      dayjs(ends_at).isSame(other.ends_at),
  )
  for (const { id } of twins) {
    const { data } = await getCalendarEventById(id!)
    const isSame = sameInAnyOrder(marksOf(transformUserChannelParticipants(data)), marksOf(event))
    if (!isSame || data.user?.id !== me_id.value) continue
    await tellViews()
    return data
  }
  return undefined
}
