import { me } from '@/models/people/me'
import { storedToken, useRootStore } from './root'

/** What the platform ends by itself leaves the unsent texts for their author. */
export type EndedBy = 'user' | 'platform'

const key = 'sign_in_ended'

/** Tells the other windows of this browser whose sign-in has ended. A token that changes is no such sign. */
export function tellWindows(uuid: string | null | undefined, by: EndedBy): void {
  if (!uuid) return
  localStorage.setItem(key, JSON.stringify({ uuid, by }))
  localStorage.removeItem(key)
}

let leave: (by: EndedBy) => unknown = () => {}
/** Handed over when the application starts: what this window does when its user has signed out in another one. */
export const connectWindows = (to: typeof leave) => void (leave = to)

window.addEventListener('storage', ({ key: changed, newValue }) => {
  if (changed !== key || !newValue) return
  const { uuid, by } = JSON.parse(newValue) as { uuid: string; by: EndedBy }
  if (uuid === useRootStore().owner) leave(by)
})
// a page that the browser kept for its back button has heard nothing
window.addEventListener('pageshow', ({ persisted }) => persisted && me.value && !storedToken() && leave('user'))
