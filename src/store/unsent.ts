import { sleep } from '@/core/utils/sleep'
import type { PendingMessage } from './chat'
import { keepDraft, readDrafts } from './drafts'

let pending: () => readonly PendingMessage[] = () => []

/** Handed over by the chats. Who has opened none has written nothing. */
export const connectUnsent = (to: typeof pending) => void (pending = to)

let uploads = 0
const ask = (event: BeforeUnloadEvent) => event.preventDefault()

/** Files that are on their way are lost with the page, so the browser asks before it closes. */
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

/** Gives what is on its way a moment to arrive, before the page has to go. */
export async function allSent(patience = 3000): Promise<void> {
  const end = Date.now() + patience
  while (pending().some(({ sendFailed }) => !sendFailed) && Date.now() < end) await sleep(50)
}

const kept = new Set<string>()

/** Puts texts that did not arrive back where they were typed, before what was typed there since; each of them once. */
export function keepUnsent(userId: number | null): void {
  const texts = pending().filter(({ type, content, uuid }) => type === 'MESSAGE' && content && !kept.has(uuid))
  for (const { uuid } of texts) kept.add(uuid)
  for (const chatId of new Set(texts.map(({ chat_id }) => chat_id))) {
    const own = texts.filter(({ chat_id }) => chat_id === chatId).map(({ content }) => content)
    keepDraft(userId, chatId, [...own, readDrafts(userId)[chatId]].filter(Boolean).join('\n'))
  }
}
