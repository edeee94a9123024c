/*
 * Turns a stored message into the record that one member of its channel gets. messageRecord is the
 * way in: it looks up the answered message and sends both through plainRecord, which adds the
 * file, the rendered text and whatever the message carries. The viewer is passed along because the
 * author's name, the rights and the carried item depend on who looks.
 */
import type { Platform } from '../platform.ts'
import { membershipOf, seesAuthor, type Channel } from './channel.ts'
import { conferenceRecord, conferencesOf } from './conference.ts'
import { cancelledEvents, eventRecord } from './event.ts'
import { fileRecord } from './file.ts'
import { renderedMessage } from './markup.ts'
import { newsRecord } from './news.ts'
import { personRow, type Person } from './person.ts'
import { surveyRecord } from './survey.ts'
import { uuid } from './uuid.ts'

export interface Message {
  id: number
  uuid: string
  user_id: number
  type: 'MESSAGE' | 'VOICE' | 'KNOCK' | 'HINT' | 'NC_EVENT'
  content: string
  created_at: string
  updated_at: string
  unset_at: string | null
  file_id: number | null
  /**
   * Holds the uuid of the answered message, not its id, and is looked up in the same channel only.
   */
  reply_uuid: string | null
  /**
   * Says in which list target_id is looked up; with '' nothing is carried. Both survey kinds share
   * one list.
   */
  target_type: '' | 'surveys' | 'surveyForm' | 'conferences' | 'event' | 'news'
  target_id: number | null
  payload: object
  /** of a notification: whether it was seen, and what a tap on it does */
  is_read: boolean
  actions: object
}

/**
 * The details come last and win over the defaults. Unless they say otherwise, a message counts as
 * last updated when it was created.
 */
export const createMessage = (
  id: number,
  user_id: number,
  created_at: string,
  content: string,
  details: Partial<Message> = {},
): Message => ({
  id,
  uuid: uuid('message', id),
  user_id,
  type: 'MESSAGE',
  content,
  created_at,
  updated_at: created_at,
  unset_at: null,
  file_id: null,
  reply_uuid: null,
  target_type: '',
  target_id: null,
  payload: {},
  is_read: false,
  actions: {},
  ...details,
})

/**
 * The type may nest without end, but messageRecord fills one level.
 */
type MessageRecord = ReturnType<typeof plainRecord> & { reply: MessageRecord | null }

function plainRecord(platform: Platform, channel: Channel, message: Message, viewer: Person) {
  // The record has `file` and `file_uuid` in place of file_id. All other fields are copied, so a
  // new field of Message reaches the viewer unless it is taken out here.
  const { file_id, ...fields } = message
  // Where the author is not to be seen, user_id, payload and user are all blanked together; a new
  // field that gives him away has to follow the same flag.
  const isNamed = seesAuthor(channel, message, viewer)
  const file = platform.files.find(({ id }) => id === file_id)
  const isMine = message.user_id === viewer.id
  // Stays undefined for somebody without a membership, who can then delete only his own messages.
  const isAdmin = membershipOf(channel, viewer)?.is_admin
  return {
    ...fields,
    user_id: isNamed ? message.user_id : null,
    payload: isNamed ? message.payload : {},
    chat_id: channel.chat_id,
    channel_id: channel.id,
    content_rendered: renderedMessage(message),
    user: isNamed ? personRow(platform.person(message.user_id)!) : undefined,
    file_uuid: file?.uuid ?? null,
    file: file ? fileRecord(platform, file, viewer) : null,
    target: targetRecord(platform, message, viewer),
    target_snapshot: snapshot(platform, message),
    can: { delete: isMine || isAdmin ? 1 : 0, 'view-readers-list': isMine ? 1 : 0 },
  }
}

/** What a message carries, as one of the channel's members sees it. */
function targetRecord(platform: Platform, { target_type, target_id }: Message, viewer: Person) {
  // Finds the item by target_id and gives null when the list no longer has it, so a message
  // outlives what it carried.
  const pick = <Item extends { id: number }>(items: Item[], record: (item: Item) => object) => {
    const item = items.find(({ id }) => id === target_id)
    return item ? record(item) : null
  }
  switch (target_type) {
    case 'conferences':
      return pick(conferencesOf(platform), (conference) => conferenceRecord(conference, viewer))
    case 'surveys':
    case 'surveyForm':
      return pick(platform.surveys, (survey) => surveyRecord(platform, survey, viewer))
    case 'news':
      return pick(platform.news, (news) => newsRecord(platform, news, viewer))
    case 'event':
      return pick(platform.events, (event) => eventRecord(platform, event, viewer))
    default:
      return null
  }
}

/** The little that shows of an event where nobody opens it. */
function snapshot(platform: Platform, { target_type, target_id }: Message) {
  // Cancelled events are searched too, unlike in targetRecord: an event found only among them has
  // a null target, but still shows its name and time here.
  const all = [...platform.events, ...cancelledEvents(platform)]
  const event = target_type === 'event' && all.find(({ id }) => id === target_id)
  if (!event) return null
  const { id, name, begins_at, user_id } = event
  return { id, name, begins_at, user: personRow(platform.person(user_id)!) }
}

/** A message as one of the channel's members sees it. */
export function messageRecord(platform: Platform, channel: Channel, message: Message, viewer: Person): MessageRecord {
  const answered = message.reply_uuid && channel.messages.find(({ uuid }) => uuid === message.reply_uuid)
  // The answered message gets a null reply of its own: if C answers B and B answers A, the record
  // of C holds B but not A.
  return {
    ...plainRecord(platform, channel, message, viewer),
    reply: answered ? { ...plainRecord(platform, channel, answered, viewer), reply: null } : null,
  }
}
