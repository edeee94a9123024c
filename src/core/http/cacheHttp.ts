import { errorReporter } from '@/core/notices/errorReporter'
import { settings } from '@/core/settings/settings'
import { wholeAddress } from './address'
import { isHere } from './earlyAnswers'
import { send, type CallOptions, type Reply } from './http'
import { deleteReply, storedReply, storeReply } from './storage'

export interface CachedReply<Data> extends Reply<Data> {
  /** the reply of the server, which may fail */
  network: Promise<Reply<Data>>
}

/** A reply without data is no news: what is stored stays. */
export class EmptyReply extends Error {
  readonly empty = true
}

/** Counts what made the replies that are still on their way out of date, or somebody else's. */
let changes = 0
export const disownReplies = () => void changes++

/** The present reply of the server, kept for the next visit. */
export async function fetchReply<Data>(
  path: string,
  options?: CallOptions,
  keep: (reply: Reply<Data>) => unknown = (reply) => storeReply(path, reply),
): Promise<Reply<Data>> {
  const before = changes
  const reply = await send<Data>({ ...options, url: path })
  if (!reply?.data) throw new EmptyReply(`No data at ${path}`)
  if (before === changes) void keep(reply)
  return reply
}

/** A GET that answers at once with the last reply, if there is one. Apply it, then await `network` and apply that. */
export async function cacheHttp<Data>(path: string, options?: CallOptions): Promise<CachedReply<Data>> {
  const stored = isHere(wholeAddress(settings.apiUrl, path)) ? undefined : await storedReply<Reply<Data>>(path)
  const network = fetchReply<Data>(path, options)
  network.catch(() => {}) // many callers are content with the stored copy
  return { ...(stored ?? (await network)), network }
}

type Item = Record<string, unknown>
let edits = Promise.resolve()

/** Changes a stored list. One edit waits for the other, or the later would undo the earlier. */
const edit = (path: string, change: (items: Item[]) => Item[]): Promise<void> =>
  (edits = edits
    .then(async () => {
      const before = changes
      const reply = await storedReply<Reply<Item[]>>(path)
      if (!Array.isArray(reply?.data) || before !== changes) return
      const data = change(reply.data)
      if (data !== reply.data) await storeReply(path, { ...reply, data })
    })
    // the next edit has its turn all the same
    .catch(errorReporter.throwError))

/** Puts an item at the beginning of a stored list, in place of its former self. What is more than `length` goes. */
export const upsertStored = (path: string, item: object, length = Infinity) =>
  edit(path, (items) =>
    [item as Item, ...items.filter(({ uuid }) => uuid !== Reflect.get(item, 'uuid'))].slice(0, length),
  )

/** Changes a stored message, and the answers that quote it. A reply on its way may still have its former text. */
export function changeStored(path: string, uuid: string, change: object): Promise<void> {
  disownReplies()
  const quotes = ({ reply }: Item) => (reply as Item | null | undefined)?.['uuid'] === uuid
  return edit(path, (items) =>
    items.some((item) => item['uuid'] === uuid || quotes(item))
      ? items.map((item) => {
          if (quotes(item)) return { ...item, reply: { ...(item['reply'] as Item), ...change } }
          return item['uuid'] === uuid ? { ...item, ...change } : item
        })
      : items,
  )
}

/** Takes an item out of a stored list for good, or the next start would show it again. */
export function removeStored(path: string, uuid: string | null): Promise<void> {
  disownReplies()
  return edit(path, (items) => items.filter((item) => item['uuid'] !== uuid))
}

export const setStoredStatistics = (path: string, id: number, statistics: unknown) =>
  edit(path, (items) =>
    items.map((item) => (item['id'] === id ? { ...item, meta: { ...(item['meta'] as Item), statistics } } : item)),
  )

/** Adds to a stored record what a change has made of it. A reply on its way may still have its former self. */
export async function updateStored(path: string, change: object): Promise<void> {
  disownReplies()
  const before = changes
  const reply = await storedReply<Reply<object>>(path)
  if (reply && before === changes) await storeReply(path, { ...reply, data: { ...reply.data, ...change } })
}

/** Something in the list is gone for good: neither the stored copy nor a reply on its way may bring it back. */
export function forgetStored(path: string): Promise<void> {
  disownReplies()
  return deleteReply(path)
}
