import type { Reply } from '@/core/http/http'
import { noteTold } from '@/core/http/messages'
import { RequestError } from '@/core/http/requestError'
import { uploading } from '@/store/unsent'

/** The answer to an upload, for which the page stays open. Some servers say no in one that looks like any other: it fails then, as a refusal does. */
export async function unlessRefused<Data>(asked: Promise<Reply<Data>>, isShown = true): Promise<Reply<Data>> {
  const reply = await uploading(asked)
  // a service of others may answer without words
  if ((reply as Reply<Data> | undefined)?.status !== 'ERROR') return reply
  const { headers, meta } = reply
  const refusal = new RequestError('The upload was refused', undefined, { status: 200, headers, data: reply })
  if (isShown && (meta as typeof meta | undefined)?.errors?.length) noteTold(refusal)
  throw refusal
}
