import type { Dayjs } from 'dayjs'
import type { Message } from '@/models/chat/message'
import type { CloudFile } from '@/models/cloud/files'
import type { DisplayType } from './messageType'

/** A stored message with all that its bubble wants to know of its surroundings. */
export interface MessageOption extends Omit<Message, 'type'> {
  type: DisplayType
  file: CloudFile | undefined
  isMine: boolean
  author: string
  /** the first one of its day */
  showDate: boolean
  /** the first one that its author wrote in a row */
  showAuthor: boolean
  /** of the author's name */
  color: string
  showReplyOption: boolean
  /** the first one that was not read when the chat was opened */
  showNotReadBadge: boolean
}

type Known = 'uuid' | 'type' | 'isMine' | 'file' | 'created_at'

/** What a bubble draws: an entry of the list, or a message that is still on its way. */
export interface ShownMessage
  extends Partial<Omit<MessageOption, Known>>, Pick<MessageOption, 'uuid' | 'type' | 'isMine'> {
  file?: Partial<CloudFile> & { name: string | null; blob?: Blob }
  created_at: string | Dayjs | null
  status?: 'pending'
  sendFailed?: boolean
}

/** What an entry of a message's menu opens. */
export type MessageDialog = 'info' | 'translate'
