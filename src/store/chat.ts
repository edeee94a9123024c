import type { Dayjs } from 'dayjs'
import { isAxiosError } from 'axios'
import { defineStore } from 'pinia'
import { shallowRef, watch, type ShallowRef } from 'vue'
import type { MessageReply } from '@/api/replies/chat'
import { dayjs } from '@/core/utils/dates'
import { uuid } from '@/core/utils/uuid'
import { sendKnock as postKnock, sendMessage as postMessage, sendVoice as postVoice } from '@/models/chat/chats'
import { fileOf, message } from '@/models/chat/message'
import type { CloudFile } from '@/models/cloud/files'
import { me_id } from '@/models/people/me'
import { hearDrafts, keepDraft, readDrafts } from './drafts'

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
  destroy(): void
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
  const playingVoiceMessages = shallowRef<Readonly<Record<string, Player | null>>>({})
  const uploadProgress = shallowRef<Readonly<Record<string, Upload>>>({})
  /** Unsent texts. They outlive the page. */
  const newMessage = shallowRef<ByChat<string>>({})

  watch(me_id, (userId) => (newMessage.value = readDrafts(userId)), { immediate: true, flush: 'sync' })

  const SET_REPLY_ID = ({ replyId, chatId }: { replyId: string; chatId: number }) =>
    put(replyMessageId, chatId, replyId)

  const listOf = (chatId: number) => pendingMessages.value[chatId] ?? []
  const SET_PENDING_MESSAGES_ADD = ({ pendingMessage, chatId }: { pendingMessage: PendingMessage; chatId: number }) =>
    put(pendingMessages, chatId, [...listOf(chatId), pendingMessage])
  const SET_PENDING_MESSAGES_REMOVE = ({ pendingMessageId, chatId }: { pendingMessageId: string; chatId: number }) =>
    put(
      pendingMessages,
      chatId,
      listOf(chatId).filter(({ uuid }) => uuid !== pendingMessageId),
    )
  const SET_MESSAGE_PENDING_STATE = (state: { messageUuid: string; chatId: number; failed: boolean }) =>
    put(
      pendingMessages,
      state.chatId,
      listOf(state.chatId).map((pending) =>
        pending.uuid === state.messageUuid ? { ...pending, sendFailed: state.failed } : pending,
      ),
    )

  function hold(chatId: number, text: string): void {
    const { [chatId]: _, ...others } = newMessage.value
    newMessage.value = text ? { ...others, [chatId]: text } : others
  }
  function SET_CURRENT_MESSAGE({ newMessage: text, chatId }: { newMessage: string; chatId: number }): void {
    hold(chatId, text)
    keepDraft(me_id.value, chatId, text)
  }
  // a text that was sent from one window must not wait in the other to be sent again
  hearDrafts(() => me_id.value, hold)

  const SET_FILE_UPLOAD_PROGRESS = (upload: Upload) => put(uploadProgress, upload.id, upload)
  function SET_PENDING_FILE_UPLOAD({ id }: { id: string }): void {
    const { [id]: _, ...others } = uploadProgress.value
    uploadProgress.value = others
  }

  const SET_PLAYING_VOICE_MESSAGES = ({ uuid, recorder }: { uuid: string; recorder: Player | null }) =>
    put(playingVoiceMessages, uuid, recorder)
  /** Ends one player, or all of them. */
  function DESTROY_PLAYING_VOICE_MESSAGES(uuid?: string): void {
    const { [uuid ?? '']: player, ...others } = playingVoiceMessages.value
    const ended = uuid === undefined ? Object.values(others) : [player]
    playingVoiceMessages.value = uuid === undefined ? {} : others
    for (const one of ended) one?.destroy()
  }

  function reply(uuid: string | undefined): MessageReply | null {
    const stored = message.find(uuid)
    return stored ? { ...stored, file: fileOf(stored) ?? null } : null
  }

  const attempt = (pending: PendingMessage, { chatId, channelId }: Target, source?: AbortController) => {
    const { type, file, content, uuid } = pending
    if (type === 'KNOCK') return postKnock(chatId, channelId, content)
    if (file && 'blob' in file) return postVoice(chatId, channelId, file.blob, Number(file.duration_in_seconds))
    const onProgress = (progress: number) => file && SET_FILE_UPLOAD_PROGRESS({ id: uuid, progress, file, source })
    return postMessage({ ...pending, file }, chatId, channelId, { onProgress, signal: source?.signal })
  }

  /** Never fails: what the platform refuses for good goes, everything else waits for another try. */
  async function settle(pending: PendingMessage, target: Target, source?: AbortController): Promise<void> {
    const { uuid } = pending
    const { chatId } = target
    try {
      await attempt(pending, target, source)
      SET_PENDING_MESSAGES_REMOVE({ pendingMessageId: uuid, chatId })
    } catch (failure) {
      if (isAxiosError(failure) && failure.response?.status === 403)
        SET_PENDING_MESSAGES_REMOVE({ pendingMessageId: uuid, chatId })
      else SET_MESSAGE_PENDING_STATE({ messageUuid: uuid, chatId, failed: true })
    } finally {
      SET_PENDING_FILE_UPLOAD({ id: uuid })
    }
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
    SET_PENDING_MESSAGES_ADD({ pendingMessage: pending, chatId })
    SET_REPLY_ID({ replyId: '', chatId })
    // a file, a survey, a knock and a recording leave the text where it was typed
    if (pending.type === 'MESSAGE' && !pending.survey_form_id && !pending.survey_uuid)
      SET_CURRENT_MESSAGE({ newMessage: '', chatId })
    return settle(pending, target, source)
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

  const deletePendingMessage = ({ chatId, uuid }: { chatId: number; uuid: string }) =>
    SET_PENDING_MESSAGES_REMOVE({ pendingMessageId: uuid, chatId })

  async function resendPendingMessage(again: Target & { uuid: string; source?: AbortController }): Promise<void> {
    const { uuid, source, ...target } = again
    const pending = listOf(target.chatId).find((one) => one.uuid === uuid)
    // a second press must not send it twice
    if (!pending?.sendFailed) return
    SET_MESSAGE_PENDING_STATE({ messageUuid: uuid, chatId: target.chatId, failed: false })
    await settle(pending, target, source)
  }

  return {
    replyMessageId,
    pendingMessages,
    playingVoiceMessages,
    uploadProgress,
    newMessage,
    SET_REPLY_ID,
    SET_PENDING_MESSAGES_ADD,
    SET_PENDING_MESSAGES_REMOVE,
    SET_CURRENT_MESSAGE,
    SET_MESSAGE_PENDING_STATE,
    SET_FILE_UPLOAD_PROGRESS,
    SET_PENDING_FILE_UPLOAD,
    SET_PLAYING_VOICE_MESSAGES,
    DESTROY_PLAYING_VOICE_MESSAGES,
    sendMessage,
    sendKnock,
    sendVoice,
    deletePendingMessage,
    resendPendingMessage,
  }
})
