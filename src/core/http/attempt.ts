import axios from 'axios'
import { notice } from '@/core/notices/notices'
import { errorsOf } from './http'

/**
 * Does what a user asked for. Answers whether it worked: a failed request is no fault of ours, and the HTTP client has
 * told the user about it.
 */
export async function attempt(work: () => Promise<unknown>): Promise<boolean> {
  try {
    await work()
    return true
  } catch (failure) {
    if (axios.isAxiosError(failure)) return false
    throw failure
  }
}

/** Tells why a request failed whose messages are not shown by themselves. */
export const tellFailure = (failure: unknown) => notice({ type: 'error', text: errorsOf(failure).join('\n') })
