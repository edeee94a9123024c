import { cacheHttp } from '@/core/http/cacheHttp'
import type { Reply } from '@/core/http/http'
import { moment } from './records'

interface Table {
  insertOrUpdate(data: object[], asked: number): unknown
  delete(which: (row: object) => boolean): void
}

/**
 * Fills a table from a list that shows at once. What the list no longer has is dropped, but only what it once had: other
 * lists fill the same table.
 */
export async function syncEntityFromCache<Item extends object>(
  table: Table,
  url: string,
  key = 'id',
): Promise<Reply<Item[]> | undefined> {
  const keyOf = (item: object): unknown => Reflect.get(item, key)
  const begun = moment()
  const old = await cacheHttp<Item[]>(url)
  table.insertOrUpdate(old.data, begun)
  const asked = moment()
  const reply = await old.network
  const { etag } = reply.headers
  if (etag && etag === old.headers['etag']) return undefined
  const listed = new Set(reply.data.map(keyOf))
  const gone = new Set(old.data.map(keyOf).filter((value) => !listed.has(value)))
  if (gone.size) table.delete((row) => gone.has(keyOf(row)))
  table.insertOrUpdate(reply.data, asked)
  return reply
}
