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
export const isTyped = ({ type, survey_form_id, survey_uuid }: PendingMessage) =>
  type === 'MESSAGE' && !survey_form_id && !survey_uuid

/** by chat: what was typed there, and what stands in the storage in its place */
const held = new Map<number, { typed: string; text: string }>()
/** What somebody writes there takes the place of all that stood in the storage. */
export const writtenAnew = (chatId: number) => void held.delete(chatId)

/** A reload of ours has begun: what is still on its way has no more time to arrive. */
let isEnding = false

/** Puts messages back where they were typed, before what was typed there since, in place of those of the last time. */
function putBack(userId: number | null, messages: readonly PendingMessage[]): void {
  const texts = messages.filter(isTyped)
  for (const chatId of new Set([...held.keys(), ...texts.map(({ chat_id }) => chat_id)])) {
    const stored = readDrafts(userId)[chatId] ?? ''
    const { typed, text } = held.get(chatId) ?? { typed: stored, text: stored }
    // another window has gone on writing there
    if (stored !== text) continue
    const own = texts.filter(({ chat_id }) => chat_id === chatId).map(({ content }) => content)
    const next = [...own, typed].filter(Boolean).join('\n')
    held.set(chatId, { typed, text: next })
    keepDraft(userId, chatId, next)
  }
}

/** Leaves the texts that did not arrive to the next page. */
export function keepUnsent(userId: number | null): void {
  isEnding = true
  putBack(userId, pending())
}

/**
 * What a user who signs out has not sent must not wait on a device that others may use. His page ends now, and puts nothing
 * back on its way out.
 */
export const forgetUnsent = () => connectUnsent(() => [])

const isStuck = ({ sendFailed, created_at }: PendingMessage) =>
  isEnding || sendFailed || dayjs().diff(created_at) >= PATIENCE

/**
 * A page that nobody sees may end without a word: a reload, a phone that needs the memory. What is stuck waits where it was
 * typed meanwhile, until it arrives. Who comes back to the page finds all as it was.
 */
export function keepWhileHidden(userId: number): void {
  putBack(userId, document.hidden ? pending().filter(isStuck) : [])
  if (!document.hidden) held.clear()
}
