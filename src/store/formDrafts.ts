import { me_id } from '@/models/people/me'

/**
 * What somebody has written into the news, or into the class book, by lesson, and not saved. It outlives the page: a phone
 * ends pages at any time. Each text has an entry of its own in the browser's storage, as those of the chats do.
 */
type Place = number | 'news'
const mark = 'unsaved_lesson'
const prefix = (userId: number | null) => `${mark}:${userId}:`
const keyOf = (place: Place, part: string) => `${prefix(me_id.value)}${place}:${part}`

/** by the same keys; holds where the storage is full or closed */
const drafts = new Map<string, { at: number; draft: unknown }>()
const patience = 14 * 24 * 60 * 60 * 1000

/** The part is "topic" for instance, or "notice-12" for a change of that notice. */
export function readFormDraft<Draft>(place: Place, part: string): Draft | undefined {
  return readKept(keyOf(place, part)) as Draft | undefined
}

function readKept(key: string): unknown {
  const kept = drafts.get(key) ?? readStored(key)
  return kept && kept.at > Date.now() - patience ? kept.draft : undefined
}

export const hasFormDrafts = (userId: number | null) =>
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
export function keepFormDraft(place: Place, part: string, draft?: unknown): void {
  const key = keyOf(place, part)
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
export function forgetFormDrafts(userId: number | null): void {
  drafts.clear()
  for (const key of Object.keys(localStorage)) if (key.startsWith(prefix(userId))) localStorage.removeItem(key)
}
