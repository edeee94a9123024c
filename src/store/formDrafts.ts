import { me_id } from '@/models/people/me'

/**
 * What somebody has written into a form, or into the class book, by lesson, and not saved. It outlives the page: a phone
 * ends pages at any time. Each text has an entry of its own in the browser's storage, as those of the chats do.
 */
export type Place = number | 'absences' | 'calendar' | 'help' | 'news' | 'rating' | 'surveys' | 'timetable'
interface Kept {
  at: number
  draft: unknown
  /** the words that it was to replace */
  stored?: unknown
}
const mark = 'unsaved_lesson'
const prefix = (userId: number | null) => `${mark}:${userId}:`
const keyOf = (place: Place, part: string) => `${prefix(me_id.value)}${place}:${part}`

/** by the same keys; holds where the storage is full or closed */
const drafts = new Map<string, Kept>()
// what was saved or written on in another window must not wait here as it was
window.addEventListener('storage', ({ key }) => key && drafts.delete(key))
const patience = 14 * 24 * 60 * 60 * 1000

/** The part is "topic" for instance, or "notice-12" for a change of that notice. */
export const keptForm = (place: Place, part: string) => readKept(keyOf(place, part))
export const readFormDraft = <Draft>(place: Place, part: string) => keptForm(place, part)?.draft as Draft | undefined

function readKept(key: string): Kept | undefined {
  const kept = drafts.get(key) ?? readStored(key)
  return kept && kept.at > Date.now() - patience ? kept : undefined
}

export const hasFormDrafts = (userId: number | null) =>
  [...drafts.keys(), ...Object.keys(localStorage)].some(
    (key) => key.startsWith(prefix(userId)) && readKept(key) !== undefined,
  )

function readStored(key: string): Kept | undefined {
  try {
    return (JSON.parse(localStorage.getItem(key) ?? 'null') as Kept | null) ?? undefined
  } catch {
    return undefined
  }
}

/** Nothing takes the place of what was kept when it has been saved. What visitors write is kept for nobody. */
export function keepFormDraft(place: Place, part: string, draft?: unknown, stored?: unknown): void {
  if (me_id.value === null) return
  const key = keyOf(place, part)
  const kept = { at: Date.now(), draft, stored }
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
