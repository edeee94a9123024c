import { fileOf, message, type Message } from '@/models/chat/message'
import { me_id } from '@/models/people/me'
import type { PendingMessage } from './chat'

/** Browsers send a form with line breaks of two characters, and the platform stores them like that. */
const withPlainBreaks = (text: string) => text.replaceAll('\r\n', '\n')

const kindOf = ({ type, file_uuid }: Message) => (file_uuid && type === 'MESSAGE' ? 'UPLOADING' : type)

/** Phones call every photo "image.jpg", and neither recordings nor surveys have words of their own. */
function carriesSame(stored: Message, { file, survey_form_id, survey_uuid }: PendingMessage): boolean {
  if (survey_form_id) return stored.target?.id === survey_form_id
  if (survey_uuid) return stored.target?.uuid === survey_uuid
  if (!file) return true
  const { size, duration_in_seconds } = fileOf(stored) ?? {}
  return 'blob' in file
    ? Number(duration_in_seconds) === Number(file.duration_in_seconds)
    : Number(size) === file.origin.size
}

/** The user's stored messages that say the same as a pending one. */
function twinsOf(pending: PendingMessage): Message[] {
  const { chat_id, type, content = '' } = pending
  const text = withPlainBreaks(content)
  return message
    .where('chat_id', chat_id)
    .filter(
      (one) =>
        one.user_id === me_id.value &&
        kindOf(one) === type &&
        (type === 'KNOCK' || withPlainBreaks(one.content ?? '') === text) &&
        carriesSame(one, pending),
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
