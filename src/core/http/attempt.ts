import axios from 'axios'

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
