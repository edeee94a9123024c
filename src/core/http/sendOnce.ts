import { isRefused } from './requestError'

/** Clocks differ a little. */
const TOLERANCE = 5 * 60 * 1000

/**
 * Creates one thing, however often the user has to press. A try that nobody refused may have got there all the same: the
 * next one looks for what arrived `since`, before it sends again.
 */
export function useSendOnce<Item>(send: () => Promise<Item>, find: (since: Date) => Promise<Item | undefined>) {
  let since: Date | undefined
  return async (): Promise<Item> => {
    const begun = new Date(Date.now() - TOLERANCE)
    const arrived = since && (await find(since))
    if (arrived) return arrived
    try {
      return await send()
    } catch (failure) {
      if (!isRefused(failure)) since ??= begun
      throw failure
    }
  }
}
