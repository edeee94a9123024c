import type { CachedReply } from '@/core/http/cacheHttp'
import type { Reply } from '@/core/http/http'
import { moment } from './records'

/**
 * Stores the last reply at once where that is wanted, then the fresh one when it comes. `apply` learns the moment at
 * which its data were asked for, and whether they are fresh.
 */
export async function applyCached<Data>(
  request: Promise<CachedReply<Data>>,
  useStored: boolean,
  apply: (data: Data, asked: number, fresh: boolean) => void,
): Promise<Reply<Data>> {
  const begun = moment()
  const { data, network } = await request
  if (useStored) apply(data, begun, false)
  const asked = moment()
  const reply = await network
  // without a stored copy, both are one reply
  apply(reply.data, reply.data === data ? begun : asked, true)
  return reply
}
