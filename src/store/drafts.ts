import { forgetFormDrafts, hasFormDrafts } from './formDrafts'

/**
 * Unsent chat texts in the browser's storage: a new version of the application or an empty battery ends a page at any
 * time. Each has an entry of its own, so that two windows do not overwrite each other's.
 */
const mark = 'unsent_text'
const prefix = (userId: number | null) => `${mark}:${userId}:`

export function readDrafts(userId: number | null): Record<number, string> {
  const own = Object.entries(localStorage).filter(([key]) => key.startsWith(prefix(userId)))
  return Object.fromEntries(own.map(([key, text]) => [key.slice(prefix(userId).length), String(text)]))
}

export function keepDraft(userId: number | null, chatId: number, text: string): void {
  const key = prefix(userId) + chatId
  try {
    if (text) localStorage.setItem(key, text)
    else localStorage.removeItem(key)
  } catch {
    // without room in the storage, the text lives as long as the page
  }
}

/** Tells what the user writes in another window. What was sent there comes as an empty text. */
export const hearDrafts = (userId: () => number | null, heard: (chatId: number, text: string) => void) =>
  window.addEventListener('storage', ({ key, newValue }) => {
    const own = prefix(userId())
    if (key?.startsWith(own)) heard(Number(key.slice(own.length)), newValue ?? '')
  })

/** Whether he has begun to write something, in any window of this browser. */
export const hasDrafts = (userId: number | null) => hasFormDrafts(userId) || Object.keys(readDrafts(userId)).length > 0

/** For a user who signs out: others may use this device. */
export function forgetDrafts(userId: number | null): void {
  forgetFormDrafts(userId)
  // his own ways into running conferences
  localStorage.removeItem('active-conferences')
  for (const key of Object.keys(localStorage)) if (key.startsWith(prefix(userId))) localStorage.removeItem(key)
}
