import type { Dayjs } from 'dayjs'
import { defineStore } from 'pinia'
import { shallowRef, watch, type ShallowRef } from 'vue'
import type { MessageReply } from '@/api/replies/chat'
import { tellFailure } from '@/core/http/attempt'
import { asWritten, fiveMinutesAgo } from '@/core/http/platformTime'
import { faultOf, isGoneOrForbidden, isRefused } from '@/core/http/requestError'
import { can } from '@/core/utils/can'
import { dayjs } from '@/core/utils/dates'
import { useListener } from '@/core/utils/useListener'
import { uuid } from '@/core/utils/uuid'
import { channels, reloadChannel } from '@/models/chat/channels'
import {
  fetchSince,
  heardOf,
  sendKnock as postKnock,
  sendMessage as postMessage,
  sendVoice as postVoice,
} from '@/models/chat/chats'
import { fileOf, message } from '@/models/chat/message'
import type { CloudFile } from '@/models/cloud/files'
import { me_id } from '@/models/people/me'
import { createArrivals } from './arrivals'
import { hearDrafts, keepDraft, readDrafts } from './drafts'
import { connectUnsent, isTyped, keepWhileHidden, PATIENCE, writtenAnew } from './unsent'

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
  /** By the platform's clock: what it has from before is another message. */
  after: string
  /** The last attempt failed. */
  sendFailed?: boolean
  /** It is on its way, or nobody has answered an attempt: the platform may have it. */
  mayHaveArrived?: boolean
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

/** What lies between writing a message and the platform having it. Nothing that was written goes by a failure. */
export const useChatStore = defineStore('chat', () => {
  const replyMessageId = shallowRef<ByChat<string>>({})
  const pendingMessages = shallowRef<ByChat<readonly PendingMessage[]>>({})
  const allPending = () => Object.values(pendingMessages.value).flat()
  connectUnsent(allPending)
  const playingVoiceMessages = shallowRef<Readonly<Record<string, Player | null>>>({})
  const uploadProgress = shallowRef<Readonly<Record<string, Upload>>>({})
  /** Unsent texts. They outlive the page. */
  const newMessage = shallowRef<ByChat<string>>({})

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
    writtenAnew(chatId)
  }
  // a text that was sent from one window must not wait in the other to be sent again
  hearDrafts(() => me_id.value, hold)
  const keepStuck = () => void (me_id.value && keepWhileHidden(me_id.value))
  useListener(document, 'visibilitychange', () => {
    keepStuck()
    // who sends a text and puts the phone away at once sees neither that it fails nor that it is stuck
    if (document.hidden) setTimeout(keepStuck, PATIENCE)
  })
  watch(pendingMessages, () => document.hidden && keepStuck())
  // what was not typed, such as a file or a survey, can't wait in the storage
  useListener(window, 'beforeunload', (event) => allPending().every(isTyped) || event.preventDefault())

  function forgetUpload(id: string): void {
    const { [id]: _, ...others } = uploadProgress.value
    uploadProgress.value = others
  }

  const listOf = (chatId: number) => pendingMessages.value[chatId] ?? []
  const remove = (chatId: number, ...ids: string[]) =>
    put(
      pendingMessages,
      chatId,
      listOf(chatId).filter(({ uuid }) => !ids.includes(uuid)),
    )
  const mark = (chatId: number, id: string, change: Pick<PendingMessage, 'sendFailed' | 'mayHaveArrived'>) =>
    put(
      pendingMessages,
      chatId,
      listOf(chatId).map((pending) => (pending.uuid === id ? { ...pending, ...change } : pending)),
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

  /**
   * Whether a message has no way into its chat any more. A recording or a file can't go back to where it was typed, so it
   * waits as long as there is a chat.
   */
  async function isOver(failure: unknown, pending: PendingMessage, channelId: number): Promise<boolean> {
    if (!isGoneOrForbidden(failure)) return false
    const isLost = await reloadChannel(channelId).then(() => false, isGoneOrForbidden)
    return isLost || (faultOf(failure) === 'forbidden' && isTyped(pending))
  }

  const arrivals = createArrivals()
  // an answer may be lost, or come after the push that tells all windows of the message
  watch(
    () => allPending().filter((pending) => pending.mayHaveArrived && arrivals.of(pending)),
    (arrived) => {
      for (const pending of arrived) {
        const stored = arrivals.of(pending)
        if (!stored) continue
        arrivals.settle(stored.uuid)
        remove(pending.chat_id, pending.uuid)
      }
    },
    { flush: 'sync' },
  )

  /** Never fails: a text that the platform forbids goes back, everything else waits for another try. */
  async function settle(given: PendingMessage, target: Target, source?: AbortController): Promise<void> {
    const { uuid, after } = given
    const { chatId } = target
    const find = () => listOf(chatId).find((one) => one.uuid === uuid)
    const wasTried = find()?.mayHaveArrived
    try {
      if (wasTried) await fetchSince(chatId, after)
      const pending = find()
      // arrived, deleted, taken back or cancelled while it waited for its turn
      if (source?.signal.aborted || !pending) return
      mark(chatId, uuid, { mayHaveArrived: true })
      arrivals.settle((await post(pending, target, source)).data.uuid)
      remove(chatId, uuid)
    } catch (failure) {
      const isRejected = await isOver(failure, given, target.channelId)
      // a chat that takes other messages does not show why
      if (isRejected && can('post-message', channels.find(target.channelId)?.chat)) tellFailure(failure)
      const pending = find()
      if (isRejected && pending) takeBack(pending, target)
      else mark(chatId, uuid, { sendFailed: true, mayHaveArrived: wasTried || !isRefused(failure) })
    } finally {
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
      mark(target.chatId, uuid, { sendFailed: true })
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
      // one that went with the history of its chat cannot be answered, and would be refused each time
      reply_uuid: message.find(replyMessageId.value[chatId])?.uuid ?? '',
      reply: null,
      chat_id: chatId,
      after: heardOf(chatId) ?? asWritten(fiveMinutesAgo()),
      ...given,
    }
    arrivals.begin(pending)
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
    mark(target.chatId, uuid, { sendFailed: false })
    await lineUp(pending, target, source)
  }

  return {
    replyMessageId,
    pendingMessages,
    playingVoiceMessages,
    uploadProgress,
    newMessage,
    setReply,
    setPlayer,
    setText,
    sendMessage,
    sendKnock,
    sendVoice,
    deletePendingMessage,
    resendPendingMessage,
  }
})
