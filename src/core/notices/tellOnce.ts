import { notice, type Notice } from './notices'

const lately = new Set<string>()

/** Tells that something failed. Several things that fail for one reason are told once in two seconds. */
export function tellOnce(text: string, more: Omit<Notice, 'text' | 'type'> = {}): void {
  if (lately.has(text)) return
  lately.add(text)
  setTimeout(() => lately.delete(text), 2000)
  notice({ ...more, type: 'error', text })
}
