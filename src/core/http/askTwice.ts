import { sleep } from '@/core/utils/sleep'
import { isRequestError } from './requestError'

/** Asks once more when nobody has answered: a line that has just come back often drops the first request. */
export async function askTwice<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  try {
    return await ask()
  } catch (failure) {
    if (!isRequestError(failure) || failure.response || !navigator.onLine) throw failure
    await sleep(1000)
    return ask()
  }
}
