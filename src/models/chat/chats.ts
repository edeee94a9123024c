import { shallowReactive } from 'vue'
import { ChannelsApi } from '@/api/ChannelsApi'
import type { MessageReply } from '@/api/replies/chat'
import { cacheHttp, changeStored } from '@/core/http/cacheHttp'
import type { Reply } from '@/core/http/http'
import { playSound } from '@/native/sounds/playSound'
import { applyCached } from '@/models/records/applyCached'
import { moment } from '@/models/records/records'
import { markUnread } from './channelDeeds'
import { channels, resetChannelLastUnreadCount, showInRow, updateManually, type Channel } from './channels'
import { message, updateLocally, type Message } from './message'

const uploadTimeout = 3 * 60 * 60 * 1000

const stamp = ({ created_at, updated_at }: Pick<Message, 'created_at' | 'updated_at'>) => updated_at ?? created_at ?? ''
const latest = (messages: readonly Pick<Message, 'created_at' | 'updated_at'>[]) =>
  messages.reduce((time, one) => (stamp(one) > time ? stamp(one) : time), '')

/** Since when the messages of an opened chat stand there without a gap. */
const shownFrom = shallowReactive(new Map<number, string>())
/** Up to when the platform has told us everything about a chat. */
const heardUntil = new Map<number, string>()
/** What was stored there later is new. Nothing for a chat that was not opened yet. */
export const heardOf = (chatId: number) => heardUntil.get(chatId)

/**
 * The messages that an opened chat shows. Older ones that were stored on another day stay back until the pages between
 * are loaded too.
 */
export function messagesOf(chatId: number): readonly Message[] {
  const messages = message.where('chat_id', chatId)
  const from = shownFrom.get(chatId)
  if (!from) return messages
  const first = messages.findIndex(({ created_at }) => (created_at ?? '') >= from)
  return first > 0 ? messages.slice(first) : first === 0 ? messages : []
}

const pageLength = 20

/** Shows the newest messages of a chat. What was read back to before would take long to draw. */
export function showLatest(chatId: number, pages = 1): void {
  const oldest = message.where('chat_id', chatId).at(-pageLength * pages)?.created_at
  if (oldest) shownFrom.set(chatId, oldest)
  else shownFrom.delete(chatId)
}

/** Stores what a chat answered. Its row follows the newest message, and answers lose what they quote with it. */
function store(chatId: number, messages: MessageReply[], asked: number): Message[] {
  const rows = message.insertOrUpdate(messages, asked)
  for (const withdrawn of messages.filter(({ unset_at }) => unset_at)) updateLocally({ message: withdrawn })
  const channel = channels.all().find(({ chat_id }) => chat_id === chatId)
  const newest = message.where('chat_id', chatId).at(-1)
  if (channel && newest && channel.activity_at.isBefore(newest.created_at)) showInRow(channel.id, newest)
  return rows
}

function storePage(chatId: number, page: number, messages: MessageReply[], asked: number): void {
  if (page === 1 && !messages.length)
    message.delete((old) => old.chat_id === chatId && !message.changedSince(old, asked))
  store(chatId, messages, asked)
  const times = messages.map(({ created_at }) => created_at ?? '')
  const known = page === 1 ? [] : [shownFrom.get(chatId) ?? '']
  shownFrom.set(chatId, [...times, ...known].sort()[0] ?? '')
  if (page === 1) heardUntil.set(chatId, latest(messages))
}

/** Loads a page of a chat. The first one begins anew: what it brings, and what comes after it, is shown. */
export async function fetchMessages(
  chatId: number,
  page: number,
  useStoredCopy = false,
): Promise<Pick<Reply<MessageReply[]>, 'data'>> {
  if (page === 1) {
    showLatest(chatId)
    const request = cacheHttp<MessageReply[]>(ChannelsApi.channelsByIdMessagesUrl(chatId, 1))
    // what was loaded since the page started is newer than the stored copy, unless it was dropped
    const isLoaded = heardUntil.has(chatId) && message.where('chat_id', chatId).length > 0
    const useStored = useStoredCopy && !isLoaded
    try {
      return await applyCached(request, useStored, (messages, asked, fresh) => {
        if (fresh) storePage(chatId, 1, messages, asked)
        else message.insertOrUpdate(messages, asked)
      })
    } catch (failure) {
      // without a network, all that is stored has to do
      shownFrom.delete(chatId)
      throw failure
    }
  }
  const asked = moment()
  const { data } = await ChannelsApi.getChannelsByIdMessages(chatId, page)
  storePage(chatId, page, data, asked)
  return { data }
}

/** Loads what was written or changed in a chat since a moment, however much that is. */
export async function fetchSince(chatId: number, since: string): Promise<Message[]> {
  const news: Message[] = []
  for (let page = 1, last = 1; page <= last; page++) {
    const asked = moment()
    const { data, meta } = await (since
      ? ChannelsApi.getChannelChatByIdMessageByDate(chatId, page, since, { showMessages: false })
      : ChannelsApi.getChannelsByIdMessages(chatId, page, { showMessages: false }))
    const before = new Set(message.where('chat_id', chatId))
    news.push(...store(chatId, data, asked).filter((row) => !before.has(row)))
    last = meta.last_page ?? 1
  }
  return news
}

/** What was written or changed in a chat since the platform last told of it. */
async function fetchChanges(chatId: number, since: string): Promise<Message[]> {
  const news = await fetchSince(chatId, since)
  const firstPage = ChannelsApi.channelsByIdMessagesUrl(chatId, 1)
  for (const { uuid, content, content_rendered, unset_at } of news)
    if (unset_at) void changeStored(firstPage, uuid, { content, content_rendered, unset_at })
  heardUntil.set(chatId, latest([...news, { created_at: since, updated_at: null }]))
  return news
}

/** Fetches what happened in a chat while nobody listened. After a failure the next time asks for the same again. */
export async function fetchMessagesByDate(chatId: number, channelId: number): Promise<void> {
  const since = heardUntil.get(chatId)
  try {
    // one whose first page never came begins with it, however long its history is
    const news = since === undefined ? (await fetchMessages(chatId, 1)).data : await fetchChanges(chatId, since)
    if (news.length) confirmReadingStatus(chatId, channelId)
  } catch {
    // the next message or return to the window begins where this one did
  }
}

/** Nobody waits for it: a failed confirmation is sent again with the next message, or when the chat is opened. */
export function confirmReadingStatus(chatId: number, channelId: number): void {
  ChannelsApi.postChannelChatByIdRead(chatId, { showMessages: false }).catch(() => {})
  resetChannelLastUnreadCount(channelId).catch(() => {})
}

export async function setUnread(channel: Pick<Channel, 'id' | 'chat_id' | 'meta'>, isUnread: boolean): Promise<void> {
  if (isUnread || !(Number(channel.meta.last_unread_count) > 0)) return markUnread(channel, isUnread)
  await ChannelsApi.postChannelChatByIdRead(Number(channel.chat_id))
  await resetChannelLastUnreadCount(channel.id)
}

/** What a message is made of. */
export interface Draft {
  content?: string
  file?: { origin: File }
  reply_uuid?: string
  survey_uuid?: string
  survey_form_id?: number
}

/** Of an upload: how it goes on, and the way to stop it. */
interface Upload {
  onProgress?: (percent: number) => void
  signal?: AbortSignal
}

/** Shows a message that the platform has taken. */
function take(reply: Reply<MessageReply>, channelId: number): Reply<MessageReply> {
  message.insertOrUpdate(reply.data)
  updateManually(channelId, reply.data).catch(() => {})
  playSound('message_sent')
  return reply
}

export async function sendMessage(
  draft: Draft,
  chatId: number,
  channelId: number,
  { onProgress, signal }: Upload = {},
) {
  const form = new FormData()
  const file = draft.file?.origin
  if (file) form.append('file', file)
  if (draft.reply_uuid) form.append('reply_uuid', draft.reply_uuid)
  if (draft.survey_uuid) form.append('survey_uuid', draft.survey_uuid)
  if (draft.survey_form_id) form.append('survey_form_id', String(draft.survey_form_id))
  form.append('content', draft.content ?? '')
  const post =
    draft.survey_uuid || draft.survey_form_id
      ? ChannelsApi.postChannelChatByIdSurvey
      : ChannelsApi.postChannelChatByIdMessages
  const reply = await post(chatId, form, {
    showMessages: Boolean(file),
    ...(file && {
      timeout: uploadTimeout,
      onUploadProgress: ({ loaded, total }) => onProgress?.(total ? Math.round((100 * loaded) / total) : 0),
    }),
    signal,
  })
  return take(reply, channelId)
}

export const sendKnock = async (chatId: number, channelId: number, content = '') =>
  take(await ChannelsApi.postChannelChatByIdKnock(chatId, { content }), channelId)

/** The duration is in milliseconds: stored recordings are played by it. */
export async function sendVoice(chatId: number, channelId: number, recording: Blob, duration: number) {
  const form = new FormData()
  form.append('file', recording)
  form.append('duration_in_seconds', String(duration))
  return take(await ChannelsApi.postChannelChatByIdVoice(chatId, form), channelId)
}
