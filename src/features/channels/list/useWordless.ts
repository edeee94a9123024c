import { computed, watch } from 'vue'
import { ifPossible } from '@/core/http/attempt'
import { t } from '@/core/text/texts'
import type { Channel } from '@/models/chat/channels'
import { fetchMessages } from '@/models/chat/chats'
import { message } from '@/models/chat/message'
import { getMessageType } from '../message/messageType'

/** How the platform calls every survey. */
const surveyContent = 'survey'

/**
 * What the last message of a chat is when it has no words of its own: a recording, a survey, or nothing any more. Its row does
 * not say so, and the chat itself does.
 */
export function useWordless(channel: () => Channel) {
  const isWordless = computed(() => {
    const { subtitle, description } = channel().meta
    return Boolean(subtitle) && (!description || description === surveyContent)
  })
  const last = computed(() => {
    const newest = isWordless.value ? message.where('chat_id', channel().chat_id).at(-1) : undefined
    return newest && !channel().activity_at.isAfter(newest.created_at) ? newest : undefined
  })
  watch(
    () => isWordless.value && !last.value && channel().chat_id,
    (chatId) => chatId && void ifPossible(() => fetchMessages(chatId, 1)),
    { immediate: true },
  )

  return computed(() => {
    if (!last.value) return undefined
    if (last.value.unset_at) return { icon: 'icon-delete-o', text: t('chats.message.hints.deleted') }
    const type = getMessageType(last.value)
    if (type === 'VOICE') return { icon: 'icon-microphone-o', text: t('chats.message.hints.voice') }
    return type === 'SURVEY' ? { icon: 'icon-poll-o', text: t('chats.message.hints.survey') } : undefined
  })
}
