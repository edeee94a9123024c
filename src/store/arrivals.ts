import { message, type Message } from '@/models/chat/message'
import { me_id } from '@/models/people/me'
import type { PendingMessage } from './chat'

/** Browsers send a form with line breaks of two characters, and the platform stores them like that. */
const withPlainBreaks = (text: string) => text.replaceAll('\r\n', '\n')

const kindOf = ({ type, file_uuid }: Message) => (file_uuid && type === 'MESSAGE' ? 'UPLOADING' : type)

/** The user's stored messages that say the same as a pending one. */
function twinsOf({ chat_id, type, content = '' }: PendingMessage): Message[] {
  const text = withPlainBreaks(content)
  return message
    .where('chat_id', chat_id)
    .filter(
      (one) =>
        one.user_id === me_id.value &&
        kindOf(one) === type &&
        (type === 'KNOCK' || withPlainBreaks(one.content ?? '') === text),
    )
}

/** Tells which stored message a pending one has become: people write "Ok" more than once. */
export function createArrivals() {
  /** stored messages that no pending one can become any more */
  const settled = new Set<string>()
  return {
    /** What is stored before a message goes out is another one. */
    begin(pending: PendingMessage): void {
      for (const earlier of twinsOf(pending)) settled.add(earlier.uuid)
    },
    of: (pending: PendingMessage): Message | undefined =>
      twinsOf(pending).find(({ uuid, created_at }) => !settled.has(uuid) && (created_at ?? '') >= pending.after),
    settle: (uuid: string) => void settled.add(uuid),
  }
}
