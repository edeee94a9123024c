import type { Channel } from '@/models/chat/channels'

/** The parts of the chat list. A channel is in exactly one of them. */
export interface Sections {
  pinned: Channel[]
  active: Channel[]
  /** nobody has written there yet */
  inactive: Channel[]
}

export const isUnread = ({ meta }: Channel) => Boolean(meta.is_unread) || Number(meta.last_unread_count) > 0

const times = (channel: Channel) => {
  const { activity_at, updated_at, created_at } = channel
  return { channel, order: [activity_at, updated_at, created_at].map((time) => (time.isValid() ? time.valueOf() : 0)) }
}

/** Newest first. Dates are read once: hundreds of rows are sorted with every message that arrives. */
const sorted = (channels: readonly Channel[]) =>
  channels
    .map(times)
    .sort(({ order: a }, { order: b }) => b[0]! - a[0]! || b[1]! - a[1]! || b[2]! - a[2]!)
    .map(({ channel }) => channel)

export function sectionsOf(channels: readonly Channel[], unreadOnly = false): Sections {
  const shown = sorted(unreadOnly ? channels.filter(isUnread) : channels)
  const [silent, lively] = [false, true].map((has) => shown.filter(({ activity_at }) => activity_at.isValid() === has))
  const isPinned = ({ meta }: Channel) => Boolean(meta.is_pinned)
  const isLoose = (channel: Channel) => !isPinned(channel)
  return {
    pinned: [...silent!, ...lively!].filter(isPinned),
    active: lively!.filter(isLoose),
    inactive: silent!.filter(isLoose),
  }
}
