import axios from 'axios'
import { notice } from '@/core/notices/notices'
import { errorsOf } from './http'

/**
 * The answer to something that a user asked for, or nothing: a failed request is no fault of ours, and the HTTP client
 * has told the user about it.
 */
export async function answerTo<Answer>(work: () => Promise<Answer>): Promise<Answer | undefined> {
  try {
    return await work()
  } catch (failure) {
    if (axios.isAxiosError(failure)) return undefined
    throw failure
  }
}

/** Does what a user asked for, and tells whether it worked. */
export const attempt = async (work: () => Promise<unknown>): Promise<boolean> =>
  (await answerTo(() => work().then(() => true))) ?? false

/** Tells why a request failed whose messages are not shown by themselves. */
export const tellFailure = (failure: unknown) => notice({ type: 'error', text: errorsOf(failure).join('\n') })
