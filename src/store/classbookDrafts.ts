import { me_id } from '@/models/people/me'

/**
 * What somebody has written into the class book and not saved, by lesson. It outlives the screen, and the page too: a
 * phone ends pages at any time. Each text has an entry of its own in the browser's storage, as those of the chats do.
 */
const mark = 'unsaved_lesson'
const prefix = (userId: number | null) => `${mark}:${userId}:`
const keyOf = (entry: number, part: string) => `${prefix(me_id.value)}${entry}:${part}`

/** by the same keys; holds where the storage is full or closed */
const drafts = new Map<string, { at: number; draft: unknown }>()
const patience = 14 * 24 * 60 * 60 * 1000

/** The part is "topic" for instance, or "notice-12" for a change of that notice. */
export function readClassbookDraft<Draft>(entry: number, part: string): Draft | undefined {
  return readKept(keyOf(entry, part)) as Draft | undefined
}

function readKept(key: string): unknown {
  const kept = drafts.get(key) ?? readStored(key)
  return kept && kept.at > Date.now() - patience ? kept.draft : undefined
}

export const hasClassbookDrafts = (userId: number | null) =>
  [...drafts.keys(), ...Object.keys(localStorage)].some(
    (key) => key.startsWith(prefix(userId)) && readKept(key) !== undefined,
  )

function readStored(key: string): { at: number; draft: unknown } | undefined {
  try {
    return (JSON.parse(localStorage.getItem(key) ?? 'null') as { at: number; draft: unknown } | null) ?? undefined
  } catch {
    return undefined
  }
}

/** Nothing takes the place of what was kept when it has been saved. */
export function keepClassbookDraft(entry: number, part: string, draft?: unknown): void {
  const key = keyOf(entry, part)
  const kept = { at: Date.now(), draft }
  if (draft === undefined) drafts.delete(key)
  else drafts.set(key, kept)
  try {
    if (draft === undefined) localStorage.removeItem(key)
    else localStorage.setItem(key, JSON.stringify(kept))
  } catch {
    // without room in the storage, the text lives as long as the page
  }
}

/** For a user who signs out: others may use this device. */
export function forgetClassbookDrafts(userId: number | null): void {
  drafts.clear()
  for (const key of Object.keys(localStorage)) if (key.startsWith(prefix(userId))) localStorage.removeItem(key)
}
