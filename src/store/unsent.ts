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
export const PATIENCE = 3000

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

/** what was typed before a page was hidden */
let typed: Record<number, string> | undefined
/** what was put there since, by chat */
const noted = new Map<number, string>()

function note(userId: number, chatId: number, text: string): void {
  const before = noted.get(chatId) ?? typed?.[chatId] ?? ''
  noted.set(chatId, text)
  // another window may have gone on writing there
  if ((readDrafts(userId)[chatId] ?? '') === before) keepDraft(userId, chatId, text)
}

function endNotes(userId: number | null): void {
  if (userId) for (const chatId of noted.keys()) note(userId, chatId, typed?.[chatId] ?? '')
  noted.clear()
  typed = undefined
}

/** Puts texts that did not arrive back where they were typed, before what was typed there since; each of them once. */
export function keepUnsent(userId: number | null): void {
  endNotes(userId)
  keep(userId, pending())
}

/**
 * A page that nobody sees may end without a word: a reload, a phone that needs the memory. What is stuck waits where it was
 * typed meanwhile, until it arrives. Who comes back to the page finds all as it was.
 */
export function keepWhileHidden(userId: number): void {
  if (!document.hidden) return endNotes(userId)
  typed ??= readDrafts(userId)
  const stuck = pending().filter(
    (message) =>
      isTyped(message) &&
      !kept.has(message.uuid) &&
      (message.sendFailed || dayjs().diff(message.created_at) >= PATIENCE),
  )
  for (const chatId of new Set([...noted.keys(), ...stuck.map(({ chat_id }) => chat_id)])) {
    const texts = stuck.filter(({ chat_id }) => chat_id === chatId).map(({ content }) => content)
    note(userId, chatId, [...texts, typed[chatId]].filter(Boolean).join('\n'))
  }
}
