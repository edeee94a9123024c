/*
 * Keeps a personal channel for each person and puts reminders into it. Everything goes through
 * notificationCentre, which makes the channel at first need and finds the same one later. `note`
 * only stores a message; `remind` stores it first and then sends it, so it is already in the
 * channel when the event goes out.
 */
import { tellPeople } from './chat.ts'
import type { Platform } from './platform.ts'
import { createChannel, createMembership, type Channel } from './records/channel.ts'
import { createMessage, messageRecord, type Message } from './records/message.ts'
import type { Person } from './records/person.ts'
import { earlierReminders } from './school/reminders.ts'
import { now } from './times.ts'

/** Everybody has a chat in which the platform reminds him of things. Nobody else belongs to it. */
export function notificationCentre(platform: Platform, person: Person): Channel {
  // Looks only at the first member, which is enough as long as nobody else is added.
  const existing = platform.channels.find(
    ({ type, members }) => type === 'PERSONAL' && members[0]?.user_id === person.id,
  )
  if (existing) return existing
  // Derived from the person, so person 7 has channel 1000007. Other channels must stay clear of
  // this range.
  const id = 1_000_000 + person.id
  const details = { name: '', type: 'PERSONAL', created_at: now(), members: [createMembership(person.id)] } as const
  // `as const` makes the members read-only, so the channel gets a copy that can change.
  const channel = createChannel(id, { ...details, members: [...details.members] }, () => earlierReminders(id, person))
  platform.channels.push(channel)
  return channel
}

/**
 * Even counting creates the channel if it is missing.
 */
export const unseen = (platform: Platform, person: Person) =>
  notificationCentre(platform, person).messages.filter(({ is_read }) => !is_read).length

/** Puts something into somebody's notification centre. */
export function note(platform: Platform, person: Person, content: string, details: Partial<Message> = {}): Message {
  const message = createMessage(platform.nextId(), person.id, now(), content, {
    type: 'NC_EVENT',
    actions: { LIST_ITEM_ACTION: { type: 'OPEN_DETAILS', action: null } },
    ...details,
  })
  notificationCentre(platform, person).messages.push(message)
  return message
}

/** The same, and tells him. */
export function remind(platform: Platform, person: Person, content: string, details?: Partial<Message>): void {
  const noted = note(platform, person, content, details)
  const message = messageRecord(platform, notificationCentre(platform, person), noted, person)
  // Leaves out what is empty: "Neu" and "Plan" give "Neu: Plan", without a name just "Neu".
  const body = [content, message.target_snapshot?.name].filter(Boolean).join(': ')
  tellPeople(platform, [person], 'notification', () => ({
    type: 'chat.message.sent',
    message,
    notification: { unread_count: 1, name: 'notification', title: 'Kivo', body, uri: '/notification-centre' },
  }))
}
