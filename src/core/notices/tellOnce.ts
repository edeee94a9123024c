import { complaints, isWithdrawn, notice, type Notice } from './notices'

/** what was told of late, with the number of its notice */
const lately = new Map<string, number | undefined>()
/** how often something was not said again, because it still stands there */
export let repeats = 0

/** Tells that something failed. Several things that fail for one reason are told once in two seconds. */
export function tellOnce(text: string, more: Omit<Notice, 'text' | 'type'> = {}): void {
  if (lately.has(text) && !isWithdrawn(lately.get(text))) return void repeats++
  notice({ ...more, type: 'error', text })
  const id = complaints.at(-1)
  lately.set(text, id)
  setTimeout(() => lately.get(text) === id && lately.delete(text), 2000)
}
