import { t } from '@/core/text/texts'
import { fileOf, type Message } from '@/models/chat/message'
import type { CloudFile } from '@/models/cloud/files'
import { getMessageType } from '../message/messageType'
import type { MessageOption } from '../message/shownMessage'

/** What is the same for all messages of a chat. */
export interface Circumstances {
  userId: number | null
  color: string
  showReplyOption: boolean
  /** up to when the chat was read; without it, no message is marked as unread */
  readAt: string | null
}

const dayOf = ({ created_at }: Message) => created_at?.slice(0, 10)
const messagesAreFromDifferentDays = (message: Message, before: Message) => dayOf(message) !== dayOf(before)
const messagesAreFromDifferentAuthors = (message: Message, before: Message) =>
  message.user_id !== before.user_id || getMessageType(before) === 'HINT'

const isUnread = ({ created_at }: Message, readAt: string) => (created_at ?? '') > readAt
const messagesHaveDifferentReadingState = (message: Message, before: Message, readAt: string) =>
  isUnread(message, readAt) !== isUnread(before, readAt)

export const getAuthorName = ({ user }: Pick<Message, 'user'>) =>
  user.meta?.displayname || t('channels.channel_chat.deleted_user')

function derive(message: Message, before: Message | undefined, file: CloudFile | undefined, chat: Circumstances) {
  const { userId, color, showReplyOption, readAt } = chat
  return {
    type: getMessageType(message, file),
    file,
    isMine: message.user_id === userId,
    author: getAuthorName(message),
    showDate: !before || messagesAreFromDifferentDays(message, before),
    showAuthor: !before || messagesAreFromDifferentAuthors(message, before),
    color,
    showReplyOption,
    showNotReadBadge: Boolean(before && readAt && messagesHaveDifferentReadingState(message, before, readAt)),
  }
}

interface Known {
  message: Message
  before: Message | undefined
  chat: Circumstances
  derived: ReturnType<typeof derive>
  option: MessageOption
}

function know(message: Message, before: Message | undefined, chat: Circumstances, old: Known | undefined): Known {
  const file = message.file_uuid ? fileOf(message) : undefined
  const isSame = old?.message === message && old.derived.file === file
  if (isSame && old.before === before && old.chat === chat) return old
  const derived = derive(message, before, file, chat)
  const looksSame = isSame && Object.entries(derived).every(([name, value]) => Reflect.get(old.derived, name) === value)
  return { message, before, chat, derived, option: looksSame ? old.option : { ...message, ...derived } }
}

/**
 * Makes the entries of a message list. An entry for which nothing has changed is the same object as before, so with
 * thousands of messages on the screen, a new one draws a single bubble.
 */
export function createMessageOptions() {
  let known = new Map<string, Known>()

  return (messages: readonly Message[], chat: Circumstances): MessageOption[] => {
    const next = new Map<string, Known>()
    let before: Message | undefined
    for (const message of messages) {
      next.set(message.uuid, know(message, before, chat, known.get(message.uuid)))
      before = message
    }
    known = next
    return Array.from(next.values(), ({ option }) => option)
  }
}
