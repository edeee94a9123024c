import type { Platform } from '../platform.ts'
import { state } from '../state.ts'
import { membershipOf, nameFor, partnerIn } from './channel.ts'
import { renderedArticle } from './markup.ts'
import { personRow, type Person } from './person.ts'

/** An entry of the calendar. Its times have no fractions of a second. */
export interface Event {
  id: number
  user_id: number
  name: string
  begins_at: string
  ends_at: string
  is_all_day: boolean
  category: 'MEETING' | 'TRIP' | 'EXAM'
  location: string | null
  description: string | null
  channel_ids: number[]
}

/** events that were cancelled: notifications still name them */
export const cancelledEvents = state(() => [] as Event[])

const channelsOf = (platform: Platform, { channel_ids }: Event) =>
  platform.channels.filter(({ id }) => channel_ids.includes(id))

export const takesPart = (platform: Platform, event: Event, person: Person) =>
  event.user_id === person.id || channelsOf(platform, event).some((channel) => membershipOf(channel, person))

export const participantsOf = (platform: Platform, event: Event): Person[] =>
  platform.people.filter((person) => takesPart(platform, event, person))

/** An event as one of its participants sees it. */
export function eventRecord(platform: Platform, { channel_ids: _, ...event }: Event, viewer: Person) {
  const inviting = platform.person(event.user_id)!
  const author = personRow(inviting)
  const edits = event.user_id === viewer.id ? 1 : 0
  const channels = channelsOf(platform, { ...event, channel_ids: _ }).map((channel) => {
    // a conversation stands for the one who was invited by it
    const partner = partnerIn(platform, channel, inviting)
    return {
      id: channel.id,
      type: channel.type,
      target: channel.target,
      name: channel.name,
      meta: { displayname: nameFor(platform, channel, inviting), user_id: partner?.id, user_type: partner?.type },
    }
  })
  return {
    ...event,
    description_rendered: event.description && renderedArticle(event.description),
    user: author,
    organizer: author,
    channels,
    participating_calendars: channels,
    can: { update: edits, delete: edits },
  }
}
