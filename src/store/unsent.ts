import { dayjs } from '@/core/utils/dates'
import { sleep } from '@/core/utils/sleep'
import type { PendingMessage } from './chat'
import { keepDraft, readDrafts } from './drafts'

let pending: () => readonly PendingMessage[] = () => []

/** Handed over by the chats. Who has opened none has written nothing. */
export const connectUnsent = (to: typeof pending) => void (pending = to)

let uploads = 0
const ask = (event: BeforeUnloadEvent) => event.preventDefault()

/** Files and plans that are on their way are lost with the page, so the browser asks before it closes. */
export async function uploading<Answer>(upload: Promise<Answer>): Promise<Answer> {
  uploads++
  addEventListener('beforeunload', ask)
  try {
    return await upload
  } finally {
    uploads--
    if (!uploads) removeEventListener('beforeunload', ask)
  }
}

/** Whether files or a message are on their way, or one waits for another try. Our own reloads wait until none does. */
export const holdsUnsent = () => uploads > 0 || pending().length > 0

/** in milliseconds: how long a message may be on its way */
const PATIENCE = 3000

/** Gives what is on its way a moment to arrive, before the page has to go. */
export async function allSent(): Promise<void> {
  const end = Date.now() + PATIENCE
  while (pending().some(({ sendFailed }) => !sendFailed) && Date.now() < end) await sleep(50)
}

/** A text of the user's own, which can go back to where it was typed. Files and recordings can't, nor can surveys. */
export const isTyped = ({
  type,
  survey_form_id,
  survey_uuid,
}: Pick<PendingMessage, 'type'> & Partial<PendingMessage>) => type === 'MESSAGE' && !survey_form_id && !survey_uuid

const kept = new Set<string>()

function keep(userId: number | null, messages: readonly PendingMessage[]): void {
  const texts = messages.filter((message) => isTyped(message) && message.content && !kept.has(message.uuid))
  for (const { uuid } of texts) kept.add(uuid)
  for (const chatId of new Set(texts.map(({ chat_id }) => chat_id))) {
    const own = texts.filter(({ chat_id }) => chat_id === chatId).map(({ content }) => content)
    keepDraft(userId, chatId, [...own, readDrafts(userId)[chatId]].filter(Boolean).join('\n'))
  }
}

/** Puts texts that did not arrive back where they were typed, before what was typed there since; each of them once. */
export const keepUnsent = (userId: number | null) => keep(userId, pending())

/** what was typed before a page was hidden */
let typed: Record<number, string> | undefined

/**
 * A page that nobody sees may end without a word: a reload, a phone that needs the memory. What is stuck waits where it was
 * typed meanwhile. Who comes back to the page finds all as it was.
 */
export function keepWhileHidden(userId: number): void {
  if (document.hidden) {
    const isStuck = ({ sendFailed, created_at }: PendingMessage) => sendFailed || dayjs().diff(created_at) > PATIENCE
    typed ??= readDrafts(userId)
    return keep(userId, pending().filter(isStuck))
  }
  const texts = pending().filter(({ uuid }) => kept.delete(uuid))
  for (const { chat_id } of texts) keepDraft(userId, chat_id, typed?.[chat_id] ?? '')
  typed = undefined
}
