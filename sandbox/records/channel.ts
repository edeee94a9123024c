/*
 * Holds channels with their members and derives what one person sees and may do in them.
 * Everything personal starts from membershipOf: rights, unread counts and the names of knockers
 * depend on the membership found there. channelRecord brings these together for one viewer. Two
 * reads have effects: messages are written when they are first read, and isOpen closes a channel
 * whose time for talking has run out.
 */
import type { Platform } from '../platform.ts'
import { now } from '../times.ts'
import { renderedMessage } from './markup.ts'
import type { Message } from './message.ts'
import { displayname, personRow, type Person } from './person.ts'
import { uuid } from './uuid.ts'

/** What one member has made of a channel for himself. */
export interface Membership {
  user_id: number
  is_admin: boolean
  method: 'ADDED' | 'JOINED' | 'SYNC'
  /** what came later is unread */
  read_at: string | null
  /**
   * A stored mark that goes to the viewer as it is. The count of unread messages is worked out
   * apart from it, from read_at.
   */
  is_unread: boolean
  is_pinned: boolean
  is_muted: boolean
  is_archived: boolean
  last_knocked_at: string | null
  next_possible_knock_at: string | null
}

export interface Channel {
  id: number
  uuid: string
  chat_id: number
  /**
   * Files carry this number too, and it is how their channel is found.
   */
  cloud_id: number
  school_id: number
  /**
   * CHAT is a conversation of two: it takes its name from the partner and grants none of the
   * rights of a group. GENERATED and GLOBAL are shown as official.
   */
  type: 'CUSTOM' | 'GENERATED' | 'GLOBAL' | 'CHAT' | 'PERSONAL'
  /** whom the platform made it for */
  target: string | null
  name: string
  description: string
  color: string | null
  group: string | null
  code: string | null
  is_twoway: boolean
  twoway_expires_at: string | null
  is_public: boolean
  is_leavable: boolean
  is_disabled: boolean
  is_hidden_memberlist: boolean
  /** waits for the decision whether its content moves to the new school year; until then nobody writes */
  is_movable: boolean
  content_moved_at: string | null
  /**
   * Has to keep up with the newest message: unreadMessages reports nothing if this isn't later
   * than read_at, whatever the messages say.
   */
  activity_at: string | null
  created_at: string
  updated_at: string
  members: Membership[]
  /** oldest first; written when somebody looks at them */
  readonly messages: Message[]
}

export const createMembership = (user_id: number, details: Partial<Membership> = {}): Membership => ({
  user_id,
  is_admin: false,
  method: 'ADDED',
  read_at: null,
  is_unread: false,
  is_pinned: false,
  is_muted: false,
  is_archived: false,
  last_knocked_at: null,
  next_possible_knock_at: null,
  ...details,
})

/** Lets people into a channel. Letters and numbers that look alike are left out. */
export const newCode = () =>
  Array.from(
    crypto.getRandomValues(new Uint8Array(6)),
    (number) => 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'[number % 32],
  ).join('')

type Details = Pick<Channel, 'name' | 'created_at' | 'members'> & Partial<Omit<Channel, 'id' | 'messages'>>

/**
 * Details come after the defaults and replace them, so chat_id and cloud_id follow from the id
 * only if none are given: channel 7 gets 1007 and 5007. The messages stay out of the details
 * because they come from the getter.
 */
export function createChannel(id: number, details: Details, write: () => Message[] = () => []): Channel {
  let messages: Message[] | undefined
  return {
    id,
    uuid: uuid('channel', id),
    chat_id: 1000 + id,
    cloud_id: 5000 + id,
    school_id: 3,
    type: 'CUSTOM',
    target: null,
    description: '',
    color: null,
    group: null,
    code: null,
    is_twoway: true,
    twoway_expires_at: null,
    is_public: false,
    is_leavable: true,
    is_disabled: false,
    is_hidden_memberlist: false,
    is_movable: false,
    content_moved_at: null,
    activity_at: null,
    updated_at: details.created_at,
    ...details,
    get messages() {
      // The first read calls write, and later reads return the same array, so a message pushed
      // onto it stays. Copying a channel by spreading would trigger this as well.
      return (messages ??= write())
    },
  }
}

const counted = ['MESSAGE', 'VOICE', 'KNOCK']

export function unreadMessages(channel: Channel, { user_id, read_at }: Membership): Message[] {
  const since = read_at ?? ''
  // Compared before the messages are touched, so a channel without news doesn't have to write
  // them. With read_at at 10:00 and activity at 09:50 the answer is an empty list at once.
  if ((channel.activity_at ?? '') <= since) return []
  return channel.messages.filter(
    (message) =>
      message.created_at > since && message.user_id !== user_id && counted.includes(message.type) && !message.unset_at,
  )
}

/**
 * Undefined for somebody outside the channel. Callers have to handle that, since overseers look at
 * channels that they don't belong to.
 */
export const membershipOf = (channel: Channel, { id }: Person) => channel.members.find(({ user_id }) => user_id === id)

/** The school's administration looks after its groups, also those that it does not belong to. */
export const overseenBy = (channel: Channel, { can, school_id }: Person) =>
  Boolean(can['view-all-channels']) && !['CHAT', 'PERSONAL'].includes(channel.type) && channel.school_id === school_id

/** Who knocks is known to himself and to the admins. */
export const seesAuthor = (channel: Channel, { type, user_id }: Message, viewer: Person) =>
  type !== 'KNOCK' || user_id === viewer.id || membershipOf(channel, viewer)?.is_admin === true

/** A time for talking that somebody set ends by itself. */
export function isOpen(channel: Channel): boolean {
  // Expiry is applied only when somebody asks, so a stored is_twoway can be out of date until
  // then. Clearing the time along with it keeps the check from firing again.
  if (channel.twoway_expires_at && channel.twoway_expires_at < now())
    Object.assign(channel, { is_twoway: false, twoway_expires_at: null })
  return channel.is_twoway
}

/** What somebody may do in a channel. Endpoints refuse the rest. */
export function channelRights(channel: Channel, person: Person) {
  const membership = membershipOf(channel, person)
  const is_admin = membership?.is_admin ?? false
  const isGroup = channel.type !== 'CHAT'
  // Overseeing counts only from outside. Whoever is a member needs to be an admin to decide, even
  // if he could oversee the channel otherwise.
  const decides = is_admin || (!membership && overseenBy(channel, person))
  // before its content has moved, only those write who decide about it
  const isClosed = channel.is_disabled || (channel.is_movable && !is_admin)
  // isOpen is asked last, so its change to the channel happens only if the channel isn't closed
  // and the person is no admin.
  const postsMessages = !isClosed && (is_admin || isOpen(channel))
  // Knocking is the counterpart of posting: in a channel that isn't closed, a person has exactly
  // one of the two. A closed one grants neither.
  const rights = {
    'post-message': postsMessages,
    'voice-memo': postsMessages,
    knock: !postsMessages && !isClosed,
    pin: true,
    leave: isGroup && !!membership && channel.is_leavable,
    update: decides && isGroup,
    'toggle-twoway': is_admin,
    'toggle-state': decides && isGroup,
    'toggle-memberlist': decides && isGroup,
    'view-users': decides || !channel.is_hidden_memberlist,
    'manage-users': decides && isGroup,
    'manage-admins': decides && isGroup,
    'delete-message-history': is_admin,
    'start-conference': is_admin && postsMessages,
    'create-survey': is_admin && postsMessages,
    'move-channel-content': is_admin && channel.is_movable,
  }
  // Clients get 1 and 0 in place of true and false, under the same names.
  return Object.fromEntries(Object.entries(rights).map(([right, granted]) => [right, Number(granted)])) as Record<
    keyof typeof rights,
    0 | 1
  >
}

/** The other one in a conversation of two. */
export const partnerIn = (platform: Platform, channel: Channel, viewer: Person) =>
  channel.type === 'CHAT'
    ? platform.person(channel.members.find(({ user_id }) => user_id !== viewer.id)?.user_id)
    : null

export function nameFor(platform: Platform, channel: Channel, viewer: Person): string {
  // No partner is found in a group, nor in a conversation whose other member is gone; the
  // channel's own name then serves.
  const partner = partnerIn(platform, channel, viewer)
  return partner ? displayname(partner) : channel.name
}

/** A channel as one of its members sees it. */
export function channelRecord(platform: Platform, channel: Channel, viewer: Person) {
  // Taking messages out here reads the getter, so building a record has them written. Messages and
  // members are left out of the fields, and is_movable moves into meta.
  const { messages, members, is_movable, ...fields } = channel
  // An overseer without a membership gets the default one, so the record has the same shape for
  // him.
  const { user_id: _, is_admin: __, method: ___, ...own } = membershipOf(channel, viewer) ?? createMembership(viewer.id)
  // The right to post is shown under chat, all others directly under can.
  const { 'post-message': post, ...can } = channelRights(channel, viewer)
  const partner = partnerIn(platform, channel, viewer)
  const last = messages.at(-1)
  // The author of a knock stays hidden from those who may not know him, and the subtitle is then
  // empty. The same happens if there are no messages.
  const author = last && seesAuthor(channel, last, viewer) && platform.person(last.user_id)
  return {
    ...fields,
    is_unread: own.is_unread,
    users_count: members.length,
    admins: members.filter(({ is_admin }) => is_admin).map(({ user_id }) => personRow(platform.person(user_id)!)),
    chat: { id: channel.chat_id, can: { 'post-message': post } },
    cloud: { id: channel.cloud_id, can: { upload: 1 }, meta: { upload_limit: 100 * 1024 * 1024 } },
    can,
    meta: {
      ...own,
      displayname: nameFor(platform, channel, viewer),
      subtitle: author ? displayname(author) : '',
      description: last ? renderedMessage(last) : '',
      last_unread_count: unreadMessages(channel, membershipOf(channel, viewer) ?? createMembership(viewer.id)).length,
      is_official: channel.type === 'GENERATED' || channel.type === 'GLOBAL',
      is_paused: false,
      is_movable,
      shortcut: partner ? partner.firstname[0]! + partner.lastname[0]! : channel.name.slice(0, 2),
      user_id: partner?.id ?? null,
      user_type: partner?.type ?? null,
    },
  }
}
