import type { Dayjs } from 'dayjs'
import { ChannelsApi } from '@/api/ChannelsApi'
import type { ChannelReply, MessageReply } from '@/api/replies/chat'
import { UsersApi } from '@/api/UsersApi'
import { removeStored, upsertStored } from '@/core/http/cacheHttp'
import type { Reply } from '@/core/http/http'
import { momentOf } from '@/core/http/platformTime'
import { isGoneOrForbidden } from '@/core/http/requestError'
import { currentRoute } from '@/core/routing/navigation'
import { dayjs } from '@/core/utils/dates'
import { same } from '@/core/utils/same'
import { cloud } from '@/models/cloud/cloud'
import { news, newsChannel } from '@/models/news/news'
import { me } from '@/models/people/me'
import { applyCached } from '@/models/records/applyCached'
import { inRounds } from '@/models/records/inRounds'
import { moment, Records } from '@/models/records/records'
import { one, paired } from '@/models/records/relations'
import { batch } from '@/models/records/SortedList'
import { message } from './message'
import { unreadMessages, updateUnreadCount } from './unread'

type DateField = 'activity_at' | 'created_at' | 'expires_at' | 'twoway_expires_at' | 'updated_at'

/** A channel as the signed-in user sees it. A date that is missing is invalid, so test `isValid()`. */
export type Channel = Omit<ChannelReply, DateField | 'cloud'> & Record<DateField, Dayjs>

const none = dayjs(null)
const date = (value: string | Dayjs | null) => dayjs(value)

export const channels = new Records<Channel, Record<DateField, string | Dayjs | null>>({
  name: 'channels',
  key: 'id',
  blank: () => ({
    id: 0,
    uuid: null,
    activity_at: none,
    avatar: null,
    type: null,
    group: null,
    code: null,
    color: null,
    courses: null,
    content_moved_at: null,
    created_at: none,
    deleted_at: null,
    admins: null,
    description: null,
    expires_at: none,
    grades: null,
    icon: null,
    chat: {},
    chat_id: null,
    cloud_id: null,
    is_outdated: false,
    is_public: false,
    is_leavable: false,
    is_disabled: false,
    is_unread: false,
    name: '',
    is_twoway: false,
    twoway_expires_at: none,
    is_hidden_memberlist: false,
    school_id: null,
    target_roles: null,
    target_types: null,
    description_members: null,
    target: null,
    updated_at: none,
    meta: {},
    user_ids: [],
    admin_ids: [],
    users_count: null,
    user_id: null,
    users: null,
    can: {},
  }),
  read: { activity_at: date, created_at: date, expires_at: date, twoway_expires_at: date, updated_at: date },
})

one(channels, 'cloud', cloud, 'cloud_id')
paired(channels, 'news', news, newsChannel, 'channel_id', 'news_id')

/** Stores what a reply says about a channel. */
export async function storeReply(channelId: number, request: Promise<Reply<ChannelReply>>) {
  const store = channels.awaiting(channelId)
  const reply = await request
  store(reply.data)
  return reply
}

/** The channel whose chat, cloud or settings are on the screen, or for whose cloud something is created there. */
function shownChannel(): number {
  const { path = '', params = {}, query = {} } = currentRoute() ?? {}
  const own = path.startsWith('/channel') ? params.id : query['channel_id']
  return Number(params.channelId ?? params.channel_id ?? own)
}

export async function getDetails(channelId: number): Promise<ChannelReply> {
  return (await storeReply(channelId, ChannelsApi.getChannelsById(channelId))).data
}

/** What a chat adds to the number of unread messages. Muted ones add nothing. */
export const unreadIn = ({ meta }: Pick<Channel, 'meta'>) =>
  meta.is_muted ? 0 : Math.max(meta.last_unread_count ?? 0, 0)

/** Takes a channel from the lists of a user who does not belong to it any more, or wants to see it no more. */
export function drop(channelId: number): void {
  const channel = channels.find(channelId)
  if (!channel) return
  void removeStored(firstListPage(), channel.uuid)
  channels.delete(channelId)
  updateUnreadCount(unreadMessages.value - unreadIn(channel))
}

const reloads = new Map<number, () => Promise<ChannelReply>>()

/**
 * Loads a channel because something has happened there. Nobody asked for it, so nobody is told of a failure, and a lively
 * chat is not asked for at each message. One that the user was taken out of goes.
 */
export function reloadChannel(channelId: number): Promise<ChannelReply> {
  async function load() {
    try {
      return (await storeReply(channelId, ChannelsApi.getChannelsById(channelId, { showMessages: false }))).data
    } catch (failure) {
      if (isGoneOrForbidden(failure)) drop(channelId)
      throw failure
    }
  }
  if (!reloads.has(channelId)) reloads.set(channelId, inRounds(load))
  return reloads.get(channelId)!()
}

export async function createNew(body: { is_public: boolean; name: string; users: number[] }) {
  const reply = await ChannelsApi.postChannelsStart(body)
  channels.insertOrUpdate(reply.data)
  return reply.data
}

/**
 * A group of this name that has come into being since then, when there were only the `known` ones. The platform stores no
 * space at the end of a name.
 */
export async function findNew(
  entered: string,
  since: Date,
  known: readonly Channel[],
): Promise<ChannelReply | undefined> {
  const name = entered.trim()
  const { data } = await UsersApi.getChannelsPaginatedSearch(Number(me.value?.id), 1, name)
  const before = known.map(({ id }) => id)
  const isNew = ({ id, created_at }: ChannelReply) => momentOf(created_at).isAfter(since) && !before.includes(id)
  return data.find((channel) => channel.name.trim() === name && isNew(channel))
}

/** The list that the next start shows at once. */
export const firstListPage = () => UsersApi.channelsChatPaginatedSearchUrl(Number(me.value?.id), 1, '')

let lists = 0

/**
 * Loads a page of the chat list; the first one replaces the list. An answer that comes after a newer first page was
 * asked for is not stored: it belongs to another search.
 */
function fetchList(
  request: ReturnType<typeof UsersApi.getChannelsChatPaginatedSearch>,
  page: number,
  useStored: boolean,
) {
  const list = page === 1 ? ++lists : lists
  return applyCached(request, useStored, (rows, asked) => {
    if (list !== lists) return
    batch(() => {
      if (page === 1) {
        const kept = new Set([shownChannel(), ...rows.map(({ id }) => id)])
        channels.delete((channel) => !kept.has(channel.id) && !channels.changedSince(channel, asked))
      }
      channels.insertOrUpdate(rows, asked)
    })
  })
}

/** Brings the first chats of the list up to date. The others stay. */
export async function refreshList(userId: number): Promise<void> {
  const asked = moment()
  const { network } = await UsersApi.getChannelsChatPaginatedSearch(userId, 1, '')
  channels.insertOrUpdate((await network).data, asked)
}

export function fetchChatChannels(
  userId: number,
  page: number,
  search = '',
  useStoredCopy = false,
  unreadOnly = false,
) {
  if (unreadOnly) return fetchUnreadChatChannels(userId, page, search, useStoredCopy)
  const request = search
    ? UsersApi.getChannelsChatPaginatedSearchWithArchive(userId, page, search)
    : UsersApi.getChannelsChatPaginatedSearch(userId, page, search)
  return fetchList(request, page, useStoredCopy)
}

export const fetchUnreadChatChannels = (userId: number, page: number, search = '', useStoredCopy = false) =>
  fetchList(UsersApi.getChannelsUnreadChatPaginatedSearch(userId, page, search), page, useStoredCopy)

/** Whoever knows a channel only by its id loads it. */
const known = (channelId: number) => {
  const channel = channels.find(channelId)
  return channel && Object.keys(channel.meta).length ? channel : undefined
}

export async function resetChannelLastUnreadCount(channelId: number): Promise<ChannelReply | void> {
  const channel = known(channelId)
  if (!channel) return reloadChannel(channelId)
  channels.update(channelId, { meta: { ...channel.meta, last_unread_count: 0 } })
  updateUnreadCount(unreadMessages.value - unreadIn(channel))
}

/** The row of a channel shows its newest message. Messages overtake each other on their way. */
export function showInRow(channelId: number, news: RowMessage): void {
  const channel = known(channelId)
  if (!channel || date(news.created_at).isBefore(channel.activity_at)) return
  const { type, user, created_at } = news
  channels.update(channelId, {
    activity_at: created_at,
    updated_at: created_at,
    meta: {
      ...channel.meta,
      description: news.content_rendered,
      subtitle: user?.meta?.displayname ?? (type === 'KNOCK' ? '' : me.value?.meta.displayname),
    },
  })
}
type RowMessage = Pick<MessageReply, 'type' | 'user' | 'created_at' | 'content_rendered'>

/** Whether somebody is reading a chat. */
export function isOnScreen(channelId: number): boolean {
  const { name, params } = currentRoute() ?? {}
  return name === 'channel-single-chat' && Number(params?.id) === channelId
}

/** Whether a message waits to be read. Hints and entries of the notification centre don't. */
export const isCounted = ({ type }: Pick<MessageReply, 'type'>) => ['MESSAGE', 'VOICE', 'KNOCK'].includes(type ?? '')

/** what a stored first page of messages holds */
const pageLength = 20

/** Shows a new message in the row of its channel, and counts it there. */
export async function updateManually(channelId: number, news: MessageReply): Promise<ChannelReply | void> {
  if (!known(channelId)) return reloadChannel(channelId)
  showInRow(channelId, news)
  const { user_id, next_possible_knock_at } = news
  const isUnread = user_id !== me.value?.id && !isOnScreen(channelId) && isCounted(news)
  const { meta, chat_id } = channels.find(channelId)!
  channels.update(channelId, {
    meta: {
      ...meta,
      last_unread_count: Number(meta.last_unread_count ?? 0) + Number(isUnread),
      ...(next_possible_knock_at && { next_possible_knock_at, last_knocked_at: news.created_at }),
    },
  })
  void upsertStored(firstListPage(), channels.find(channelId)!)
  if (chat_id) void upsertStored(ChannelsApi.channelsByIdMessagesUrl(chat_id, 1), news, pageLength)
}

/** Everything so far was read, so what is new at the next visit begins after it. */
export function advanceReadMark(channelId: number): void {
  const channel = known(channelId)
  if (!channel) return
  const { activity_at, chat_id, meta } = channel
  const activity = activity_at.isValid() ? activity_at.format('YYYY-MM-DD HH:mm:ss.SSS') : ''
  const newest = message.where('chat_id', chat_id).at(-1)?.created_at ?? ''
  const read_at = [meta.read_at ?? '', activity, newest].sort().at(-1)
  channels.update(channelId, { meta: { ...meta, read_at } })
}

/** What the rights depend on. They differ from member to member, so the platform has to be asked for them. */
const conditions = ['is_twoway', 'is_disabled', 'is_hidden_memberlist', 'admins', 'admin_ids'] as const

/** Merges what the platform pushed about a channel. */
export async function updateChannelLocally(
  change: Partial<ChannelReply> & Pick<ChannelReply, 'id'>,
): Promise<ChannelReply | void> {
  if (!change.id) return
  const channel = channels.find(change.id)
  const isOther = (field: (typeof conditions)[number]) =>
    change[field] !== undefined && !same(change[field], channel?.[field])
  if (!channel || conditions.some(isOther)) return reloadChannel(change.id)
  channels.update(change.id, {
    ...change,
    meta: {
      ...channel.meta,
      // a conversation has no name of its own: each of the two sees that of the other
      displayname: change.name || channel.meta.displayname,
      is_unread: change.meta?.is_unread ?? false,
      ...(change.is_twoway && { next_possible_knock_at: null }),
    },
  })
}

/**
 * Follows a change that all members are told of. One that says nothing new is about what it cannot say: who may do what
 * now, as when somebody has become an admin.
 */
export async function followChange(change: Parameters<typeof updateChannelLocally>[0]): Promise<void> {
  const before = channels.find(change.id)
  await updateChannelLocally(change)
  if (before && channels.find(change.id) === before) await reloadChannel(change.id)
}
