import { me } from '@/models/people/me'
import { storedToken, useRootStore } from './root'

/** What ends by itself, with a closed browser for instance, leaves the unsent texts for their author. */
export type EndedBy = 'user' | 'platform'

/** The school, whose sign-in comes next, may not be known yet in a window that has only begun to load. */
export interface Ending {
  by: EndedBy
  slink?: string
}

/** What the message is called, and the mark for the next page when it was the platform that ended the sign-in. */
export const endingKey = 'sign_in_ended'

/** Tells the other windows of this browser whose sign-in has ended. A token that changes is no such sign. */
export function tellWindows(uuid: string | null | undefined, ending: Ending): void {
  if (!uuid) return
  localStorage.setItem(endingKey, JSON.stringify({ uuid, ...ending }))
  localStorage.removeItem(endingKey)
}

/**
 * The user who has asked for the end of his sign-in. If the answer gets lost, he is still here, and only what the platform
 * says next tells whether he has signed out.
 */
const leavingKey = 'sign_out_asked'
export const noteLeaving = (uuid: string) => localStorage.setItem(leavingKey, uuid)
export const forgetLeaving = () => localStorage.removeItem(leavingKey)
/** Whose doing it is when the platform no longer knows a sign-in. */
export const endedBy = (uuid: string | null | undefined): EndedBy =>
  uuid && localStorage.getItem(leavingKey) === uuid ? 'user' : 'platform'

let leave: (ending: Ending) => unknown = () => {}
/** Handed over when the application starts: what this window does when its user has signed out in another one. */
export const connectWindows = (to: typeof leave) => void (leave = to)

window.addEventListener('storage', ({ key, newValue }) => {
  if (key !== endingKey || !newValue) return
  const { uuid, ...ending } = JSON.parse(newValue) as Ending & { uuid: string }
  if (uuid === useRootStore().owner) leave(ending)
})
// a page that the browser kept for its back button has heard nothing
window.addEventListener('pageshow', ({ persisted }) => persisted && me.value && !storedToken() && leave({ by: 'user' }))
