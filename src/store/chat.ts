import type { Dayjs } from 'dayjs'
import { defineStore } from 'pinia'
import { computed, shallowRef, watch, type ShallowRef } from 'vue'
import type { MessageReply } from '@/api/replies/chat'
import { faultOf, isRefused } from '@/core/http/requestError'
import { dayjs } from '@/core/utils/dates'
import { uuid } from '@/core/utils/uuid'
import { reload } from '@/models/chat/channels'
import { sendKnock as postKnock, sendMessage as postMessage, sendVoice as postVoice } from '@/models/chat/chats'
import { fileOf, message } from '@/models/chat/message'
import type { CloudFile } from '@/models/cloud/files'
import { me_id } from '@/models/people/me'
import { hearDrafts, keepDraft, readDrafts } from './drafts'
import { connectUnsent } from './unsent'

/** A file that somebody has chosen. */
interface ChosenFile {
  name: string
  origin: File
}

/** A recorded voice message; its length is in milliseconds. */
export type Recording = CloudFile & { blob: Blob }

/** A message on its way. It looks like a stored one, which takes its place once the platform has it. */
export interface PendingMessage {
  content?: string
  content_rendered?: string
  created_at: Dayjs
  status: 'pending'
  uuid: string
  isMine: true
  file?: ChosenFile | Recording
  type: 'UPLOADING' | 'MESSAGE' | 'KNOCK' | 'VOICE'
  unset_at: null
  reply_uuid: string
  reply: MessageReply | null
  chat_id: number
  survey_uuid?: string
  survey_form_id?: number
  /** The last attempt failed. */
  sendFailed?: boolean
}

interface Upload {
  id: string
  /** percent */
  progress: number
  file: ChosenFile
  /** Its `abort` cancels the upload. */
  source?: AbortController
}

interface Player {
  pause(): void
}

interface Target {
  chatId: number
  channelId: number
}

type ByChat<Value> = Readonly<Record<number, Value>>

const put = <Map extends object>(map: ShallowRef<Map>, key: keyof Map, value: Map[keyof Map]) =>
  void (map.value = { ...map.value, [key]: value })

const isTyped = ({ type, survey_form_id, survey_uuid }: Pick<PendingMessage, 'type'> & Partial<PendingMessage>) =>
  type === 'MESSAGE' && !survey_form_id && !survey_uuid

/** What lies between writing a message and the platform having it. Nothing that was written goes by a failure. */
export const useChatStore = defineStore('chat', () => {
  const replyMessageId = shallowRef<ByChat<string>>({})
  const pendingMessages = shallowRef<ByChat<readonly PendingMessage[]>>({})
  connectUnsent(() => Object.values(pendingMessages.value).flat())
  const playingVoiceMessages = shallowRef<Readonly<Record<string, Player | null>>>({})
  const uploadProgress = shallowRef<Readonly<Record<string, Upload>>>({})
  /** Unsent texts. They outlive the page. */
  const newMessage = shallowRef<ByChat<string>>({})
  /** Something is on its way or waits for another try, and a reload would lose it. */
  const hasUnsent = computed(() => Object.values(pendingMessages.value).some(({ length }) => length > 0))

  watch(me_id, (userId) => (newMessage.value = readDrafts(userId)), { immediate: true, flush: 'sync' })

  /** Chooses the message that the next one answers; an empty text stands for none. */
  const setReply = (chatId: number, uuid: string) => put(replyMessageId, chatId, uuid)
  const setPlayer = (uuid: string, player: Player | null) => put(playingVoiceMessages, uuid, player)

  function hold(chatId: number, text: string): void {
    const { [chatId]: _, ...others } = newMessage.value
    newMessage.value = text ? { ...others, [chatId]: text } : others
  }
  function setText(chatId: number, text: string): void {
    hold(chatId, text)
    keepDraft(me_id.value, chatId, text)
  }
  // a text that was sent from one window must not wait in the other to be sent again
  hearDrafts(() => me_id.value, hold)

  function forgetUpload(id: string): void {
    const { [id]: _, ...others } = uploadProgress.value
    uploadProgress.value = others
  }

  const listOf = (chatId: number) => pendingMessages.value[chatId] ?? []
  const isWaiting = (chatId: number, id: string) => listOf(chatId).some(({ uuid }) => uuid === id)
  const remove = (chatId: number, ...ids: string[]) =>
    put(
      pendingMessages,
      chatId,
      listOf(chatId).filter(({ uuid }) => !ids.includes(uuid)),
    )
  const mark = (chatId: number, id: string, sendFailed: boolean) =>
    put(
      pendingMessages,
      chatId,
      listOf(chatId).map((pending) => (pending.uuid === id ? { ...pending, sendFailed } : pending)),
    )

  function reply(uuid: string | undefined): MessageReply | null {
    const stored = message.find(uuid)
    return stored ? { ...stored, file: fileOf(stored) ?? null } : null
  }

  const post = (pending: PendingMessage, { chatId, channelId }: Target, source?: AbortController) => {
    const { type, file, content, uuid } = pending
    if (type === 'KNOCK') return postKnock(chatId, channelId, content)
    if (file && 'blob' in file) return postVoice(chatId, channelId, file.blob, Number(file.duration_in_seconds))
    const onProgress = (progress: number) => file && put(uploadProgress, uuid, { id: uuid, progress, file, source })
    return postMessage({ ...pending, file }, chatId, channelId, { onProgress, signal: source?.signal })
  }

  /**
   * Nobody may write there any more. What was typed goes back to where it was typed, with what waits behind it, before what
   * was typed since.
   */
  function takeBack({ uuid }: PendingMessage, { chatId }: Target): void {
    const texts = listOf(chatId).filter((pending) => isTyped(pending) && !pending.sendFailed)
    remove(chatId, uuid, ...texts.map((text) => text.uuid))
    const typed = [...texts.map(({ content }) => content), newMessage.value[chatId]]
    if (texts.length) setText(chatId, typed.filter(Boolean).join('\n'))
  }

  /** Whether the user may not write there any more. The chat shows it once it is loaded anew. */
  async function isClosed(failure: unknown, channelId: number): Promise<boolean> {
    if (!isRefused(failure)) return false
    const isLost = reload(channelId).then(() => false, isRefused)
    return faultOf(failure) === 'forbidden' || isLost
  }

  const underway = new Set<string>()
  /** Never fails: what the platform forbids goes back or goes, everything else waits for another try. */
  async function settle(pending: PendingMessage, target: Target, source?: AbortController): Promise<void> {
    const { uuid } = pending
    const { chatId } = target
    // deleted, taken back or cancelled while it waited for its turn
    if (source?.signal.aborted || !isWaiting(chatId, uuid)) return
    underway.add(uuid)
    try {
      await post(pending, target, source)
      remove(chatId, uuid)
    } catch (failure) {
      if (await isClosed(failure, target.channelId)) takeBack(pending, target)
      else mark(chatId, uuid, true)
    } finally {
      underway.delete(uuid)
      forgetUpload(uuid)
    }
  }

  const lines = new Map<string, Promise<void>>()
  /** What was sent first stands first, so one waits for the other. Texts do not wait for files. */
  function lineUp(pending: PendingMessage, target: Target, source?: AbortController): Promise<void> {
    const { uuid, type, file } = pending
    const isFile = type === 'UPLOADING'
    if (isFile && file) put(uploadProgress, uuid, { id: uuid, progress: 0, file: file as ChosenFile, source })
    source?.signal.addEventListener('abort', () => {
      mark(target.chatId, uuid, true)
      forgetUpload(uuid)
    })
    const line = `${target.chatId} ${isFile ? 'files' : 'texts'}`
    const turn = (lines.get(line) ?? Promise.resolve()).then(() => settle(pending, target, source))
    lines.set(line, turn)
    return turn
  }

  function queue(
    given: Pick<PendingMessage, 'type'> & Partial<PendingMessage>,
    target: Target,
    source?: AbortController,
  ): Promise<void> {
    const { chatId } = target
    const pending: PendingMessage = {
      content_rendered: given.content,
      created_at: dayjs(),
      status: 'pending',
      uuid: uuid(),
      isMine: true,
      unset_at: null,
      reply_uuid: replyMessageId.value[chatId] ?? '',
      reply: null,
      chat_id: chatId,
      ...given,
    }
    put(pendingMessages, chatId, [...listOf(chatId), pending])
    setReply(chatId, '')
    // a file, a survey, a knock and a recording leave the text where it was typed
    if (isTyped(pending)) setText(chatId, '')
    return lineUp(pending, target, source)
  }

  interface Sent extends Target {
    content: string
    replyId?: string
    file?: ChosenFile
    surveyUuid?: string
    surveyFormId?: number
    source?: AbortController
  }
  const sendMessage = ({ content, replyId, file, surveyUuid, surveyFormId, source, ...target }: Sent) =>
    queue(
      {
        type: file ? 'UPLOADING' : 'MESSAGE',
        content,
        file,
        reply: reply(replyId),
        survey_uuid: surveyUuid,
        survey_form_id: surveyFormId,
      },
      target,
      source,
    )
  const sendKnock = ({ content, ...target }: Target & { content: string }) => queue({ type: 'KNOCK', content }, target)
  /** The duration is in milliseconds. */
  const sendVoice = ({ file, duration, ...target }: Target & { file: Recording; duration: number }) =>
    queue({ type: 'VOICE', file: { ...file, duration_in_seconds: duration } }, target)

  const deletePendingMessage = ({ chatId, uuid }: { chatId: number; uuid: string }) => remove(chatId, uuid)

  async function resendPendingMessage(again: Target & { uuid: string; source?: AbortController }): Promise<void> {
    const { uuid, source, ...target } = again
    const pending = listOf(target.chatId).find((one) => one.uuid === uuid)
    // a second press must not send it twice
    if (!pending?.sendFailed) return
    mark(target.chatId, uuid, false)
    await lineUp(pending, target, source)
  }

  /**
   * The platform tells all windows of a message, also the one that is sending it. There it takes the place of the one on
   * its way.
   */
  function settleArrived({ chat_id, type, content, file }: MessageReply): void {
    const kind = file && type === 'MESSAGE' ? 'UPLOADING' : type
    const sent = listOf(Number(chat_id)).find(
      (pending) =>
        underway.has(pending.uuid) &&
        pending.type === kind &&
        (kind === 'KNOCK' || (pending.content ?? '') === content),
    )
    if (sent) remove(Number(chat_id), sent.uuid)
  }

  return {
    replyMessageId,
    pendingMessages,
    playingVoiceMessages,
    uploadProgress,
    newMessage,
    hasUnsent,
    setReply,
    setPlayer,
    setText,
    sendMessage,
    sendKnock,
    sendVoice,
    deletePendingMessage,
    resendPendingMessage,
    settleArrived,
  }
})
