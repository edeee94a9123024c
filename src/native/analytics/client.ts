import type Countly from 'countly-sdk-web'
import { firstScreen } from '@/core/routing/navigation'

interface Count {
  _internals: { clearQueue(): void }
}
type Client = typeof Countly & {
  /** one for each application key, once it has begun */
  i?: Record<string, Count>
  opt_in(): void
  opt_out(): void
}

let client: Client | undefined
let waiting: unknown[][] = []

/** Gives the client a command, or keeps it until the client is there. */
export const command = (...words: unknown[]) => void (client?.q ?? waiting).push(words)

/** Loads the client, which is big: the first screen goes before it. */
export async function loadClient(): Promise<Client> {
  if (client) return client
  await firstScreen()
  const loaded = (await import('countly-sdk-web')).default as Client & { default?: Client }
  client = loaded.default ?? loaded
  client.q.push(...waiting.splice(0))
  return client
}

/** A user who has not agreed, or who has left, leaves nothing behind: what waits to be sent names him. */
export function forgetCommands(): void {
  waiting = []
  // its queue would not read this one any more
  client?.opt_out()
  for (const count of Object.values(client?.i ?? {})) count._internals.clearQueue()
  for (const key of Object.keys(localStorage)) if (key.includes('/cly_')) localStorage.removeItem(key)
}
