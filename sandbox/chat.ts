import { setImmediate, setTimeout } from 'node:timers'
import type { Platform } from './platform.ts'
import {
  createChannel,
  createMembership,
  membershipOf,
  nameFor,
  seesAuthor,
  unreadMessages,
  type Channel,
} from './records/channel.ts'
import type { StoredFile } from './records/file.ts'
import { renderedMessage } from './records/markup.ts'
import { createMessage, messageRecord, type Message } from './records/message.ts'
import { displayname, type Person } from './records/person.ts'
import { now } from './times.ts'

/** Tells people something, each in his own form, once the request that caused it has its answer. */
export function tellPeople(
  platform: Platform,
  people: Iterable<Person>,
  event: string,
  dataFor: (person: Person) => object,
) {
  const news = [...people].map((person) => [`user.${person.id}`, event, dataFor(person)] as const)
  setImmediate(() => news.forEach((item) => platform.deliver(...item)))
}

/** The same for the members of a channel, or for some of them. */
export function tell(
  platform: Platform,
  channel: Channel,
  event: string,
  dataFor: (member: Person) => object,
  listens: (member: Person) => boolean = () => true,
): void {
  const members = channel.members.map(({ user_id }) => platform.person(user_id)!).filter(listens)
  tellPeople(platform, members, event, dataFor)
}

/**
 * Writes a message into a channel and tells its members. Its author has read the chat with it, and hears of it silently, for
 * his other windows.
 */
export function post(
  platform: Platform,
  channel: Channel,
  author: Person,
  content: string,
  details?: Partial<Message>,
) {
  const message = createMessage(platform.nextId(), author.id, now(), content, details)
  channel.messages.push(message)
  channel.activity_at = channel.updated_at = message.created_at
  markRead(channel, author)
  const words = ['HINT', 'KNOCK'].includes(message.type) ? renderedMessage(message) : content
  tell(platform, channel, 'notification', (member) => {
    const isOwn = member.id === author.id
    const names = channel.type !== 'CHAT' && seesAuthor(channel, message, member)
    return {
      type: 'chat.message.sent',
      message: messageRecord(platform, channel, message, member),
      notification: {
        unread_count: isOwn ? 0 : 1,
        is_muted: isOwn || (membershipOf(channel, member)?.is_muted ?? false),
        name: 'chat.message.sent',
        title: nameFor(platform, channel, member),
        body: names ? `${displayname(author)}: ${words}` : words,
        uri: `/channels/${channel.id}/chat#read`,
        thumbnail_uri: null,
      },
    }
  })
  return message
}

/** The platform takes a moment to make a small copy of a picture, and says when it is there. */
export function makeThumbnail(platform: Platform, channel: Channel, file: StoredFile): void {
  if (!file.has_thumbnail) return
  file.has_thumbnail = false
  setTimeout(() => {
    file.has_thumbnail = true
    tell(platform, channel, 'file.thumbnail.generated', () => ({ uuid: file.uuid, cloud_id: file.cloud_id }))
  }, 300).unref()
}

export function markRead(channel: Channel, reader: Person): void {
  const membership = membershipOf(channel, reader)
  if (membership) Object.assign(membership, { read_at: now(), is_unread: false })
}

/** How many messages wait for somebody, muted chats aside. */
export const unreadCount = (platform: Platform, person: Person) =>
  platform.channels.reduce((sum, channel) => {
    const membership = membershipOf(channel, person)
    return membership && !membership.is_muted ? sum + unreadMessages(channel, membership).length : sum
  }, 0)

/** The chat of two people, begun if there is none. Whoever writes to a teacher first knocks. */
export function conversation(platform: Platform, person: Person, partner: Person): Channel {
  const existing = platform.channels.find(
    (channel) => channel.type === 'CHAT' && membershipOf(channel, person) && membershipOf(channel, partner),
  )
  if (existing) return existing
  const leads = ({ type }: Person, other: Person) => type === 'TEACHER' || other.type !== 'TEACHER'
  const channel = createChannel(platform.nextId(), {
    name: '',
    type: 'CHAT',
    created_at: now(),
    school_id: person.school_id,
    is_twoway: leads(person, partner),
    members: [
      createMembership(person.id, { is_admin: leads(person, partner) }),
      createMembership(partner.id, { is_admin: leads(partner, person) }),
    ],
  })
  platform.channels.push(channel)
  return channel
}
