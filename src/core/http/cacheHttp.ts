import { settings } from '@/core/settings/settings'
import { send, type CallOptions, type Reply } from './http'

export interface CachedReply<Data> extends Reply<Data> {
  /** the reply of the server, which may fail */
  network: Promise<Reply<Data>>
}

/** A reply without data is no news: what is stored stays. */
export class EmptyReply extends Error {
  readonly empty = true
}

const store = () => caches.open('custom')
const base = new URL(settings.apiUrl, location.origin).href

/** The same address for every account: the store is emptied when another one takes over. */
const keyOf = (path: string) => `https://${`${base}${path}`.replace(/^https?:\/\//, '').replace('//', '/')}`

/** Replies that were asked for before the store was emptied belong to somebody else. */
let owners = 0
export const disownReplies = () => void owners++

async function storedReply<Data>(path: string): Promise<Reply<Data> | undefined> {
  try {
    const entry = await (await store()).match(keyOf(path))
    const reply = (await entry?.json()) as Reply<Data> | undefined
    return reply?.data ? reply : undefined
  } catch {
    return undefined // no storage, or nothing readable in it: the server knows
  }
}

async function keep(path: string, reply: Reply<unknown>): Promise<void> {
  try {
    await (await store()).put(keyOf(path), new Response(JSON.stringify(reply)))
  } catch {
    // no room or no storage: the next visit asks the server
  }
}

async function fetchReply<Data>(path: string, options?: CallOptions): Promise<Reply<Data>> {
  const owner = owners
  const reply = await send<Data>({ ...options, url: path })
  if (!reply?.data) throw new EmptyReply(`No data at ${path}`)
  if (owner === owners) void keep(path, reply)
  return reply
}

/** A GET that answers at once with the last reply, if there is one. Apply it, then await `network` and apply that. */
export async function cacheHttp<Data>(path: string, options?: CallOptions): Promise<CachedReply<Data>> {
  const stored = await storedReply<Data>(path)
  const network = fetchReply<Data>(path, options)
  network.catch(() => {}) // many callers are content with the stored copy
  return { ...(stored ?? (await network)), network }
}

export const hasStoredReply = async (path: string): Promise<boolean> => Boolean(await storedReply(path))

type Item = Record<string, unknown>
let edits = Promise.resolve()

/** Changes a stored list. One edit waits for the other, or the later would undo the earlier. */
const edit = (path: string, change: (items: Item[]) => Item[]): Promise<void> =>
  (edits = edits.then(async () => {
    const owner = owners
    const reply = await storedReply<Item[]>(path)
    if (Array.isArray(reply?.data) && owner === owners) await keep(path, { ...reply, data: change(reply.data) })
  }))

/** Puts an item at the end of a stored list, in place of its former self. */
export const upsertStored = (path: string, item: object, key = 'uuid') =>
  edit(path, (items) => [...items.filter((other) => other[key] !== Reflect.get(item, key)), item as Item])

export const setStoredStatistics = (path: string, id: number, statistics: unknown) =>
  edit(path, (items) =>
    items.map((item) => (item['id'] === id ? { ...item, meta: { ...(item['meta'] as Item), statistics } } : item)),
  )

export async function forgetStored(path: string): Promise<void> {
  try {
    await (await store()).delete(keyOf(path))
  } catch {
    // nothing is stored without a storage
  }
}
