import { setImmediate } from 'node:timers'
import type { Platform } from './platform.ts'
import { membershipOf, nameFor, unreadMessages, type Channel } from './records/channel.ts'
import { createMessage, messageRecord, type Message } from './records/message.ts'
import { displayname, type Person } from './records/person.ts'
import { now } from './times.ts'

/** Tells members of a channel something, each in his own form, once the request that caused it has its answer. */
export function tell(
  platform: Platform,
  channel: Channel,
  event: string,
  dataFor: (member: Person) => object,
  listens: (member: Person) => boolean = () => true,
): void {
  const members = channel.members.map(({ user_id }) => platform.person(user_id)!).filter(listens)
  const news = members.map((member) => [`user.${member.id}`, event, dataFor(member)] as const)
  setImmediate(() => news.forEach((item) => platform.deliver(...item)))
}

/** Writes a message into a channel and tells the other members. Its author has read the chat with it. */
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
  tell(
    platform,
    channel,
    'notification',
    (member) => ({
      type: 'chat.message.sent',
      message: messageRecord(platform, channel, message, member),
      notification: {
        unread_count: 1,
        is_muted: membershipOf(channel, member)?.is_muted ?? false,
        name: 'chat.message.sent',
        title: channel.type === 'CHAT' ? displayname(author) : nameFor(platform, channel, member),
        body: channel.type === 'CHAT' ? content : `${displayname(author)}: ${content}`,
        uri: `/channels/${channel.id}/chat#read`,
        thumbnail_uri: null,
      },
    }),
    ({ id }) => id !== author.id,
  )
  return message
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
