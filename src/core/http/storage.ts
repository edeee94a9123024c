import { settings } from '@/core/settings/settings'
import { signIn } from './accounts'

/** The part of a reply that makes it worth keeping. */
interface Kept {
  data: unknown
}

const store = () => caches.open('custom')
const base = new URL(settings.apiUrl, location.origin).href

/** The same address for every account: the store is emptied when another one takes over. */
const keyOf = (path: string) => `https://${`${base}${path}`.replace(/^https?:\/\//, '').replace('//', '/')}`

/** Entries know whose they are: a window beside this one may show another account, and fill the same store. */
const owner = () => signIn.current()?.uuid ?? ''

/** The last reply from an address, unless it had no data. */
export async function storedReply<Reply extends Kept>(path: string): Promise<Reply | undefined> {
  try {
    const entry = await (await store()).match(keyOf(path))
    const whose = entry?.headers.get('owner')
    if (whose && whose !== owner()) return undefined
    const reply = (await entry?.json()) as Reply | undefined
    return reply?.data ? reply : undefined
  } catch {
    return undefined // no storage, or nothing readable in it: the server knows
  }
}

/** The addresses that begin like this and have a stored reply, the latest first. */
export async function storedPaths(beginning: string): Promise<string[]> {
  try {
    const start = keyOf(beginning)
    const addresses = (await (await store()).keys()).map(({ url }) => url).filter((url) => url.startsWith(start))
    return addresses.map((url) => beginning + url.slice(start.length)).reverse()
  } catch {
    return [] // no storage
  }
}

export async function storeReply(path: string, reply: Kept): Promise<void> {
  try {
    await (await store()).put(keyOf(path), new Response(JSON.stringify(reply), { headers: { owner: owner() } }))
  } catch {
    // no room or no storage: the next visit asks the server
  }
}

export async function deleteReply(path: string): Promise<void> {
  try {
    await (await store()).delete(keyOf(path))
  } catch {
    // nothing is stored without a storage
  }
}
