import { computed } from 'vue'
import type { Channel } from '@/models/chat/channels'
import { me } from '@/models/people/me'
import { broadcast } from '@/store/incoming/broadcast'
import { useChatStore } from '@/store/chat'

interface ChosenFile {
  name: string
  origin: File
}
type AttachedSurvey = { surveyUuid: string } | { surveyFormId: number }

/** The unsent text of a chat, and the ways to send it. */
export function useSending(channel: () => Channel) {
  const chat = useChatStore()
  const { id: channelId, chat_id } = channel()
  const chatId = Number(chat_id)

  const newMessage = computed({
    get: () => chat.newMessage[chatId] ?? '',
    set: (text) => {
      chat.setText(chatId, text)
      broadcast.whisperTyping(channelId, me.value?.meta.displayname ?? '')
    },
  })
  const replyMessageId = computed(() => chat.replyMessageId[chatId] ?? '')

  const send = (content: string, attached: { file?: ChosenFile } | AttachedSurvey = {}) =>
    chat.sendMessage({
      content,
      replyId: replyMessageId.value,
      chatId,
      channelId,
      source: new AbortController(),
      ...attached,
    })

  return {
    newMessage,
    replyMessageId,
    /** Sends the text as it was typed. */
    sendText: () => send(newMessage.value),
    /** Each file is a message of its own. The typed text stays. */
    uploadFiles: (files: ChosenFile[]) => Promise.all(files.map((file) => send(file.name, { file }))),
    sendSurvey: (survey: AttachedSurvey) => send('survey', survey),
  }
}
