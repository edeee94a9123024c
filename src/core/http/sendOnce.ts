import { isRefused } from './requestError'

/** Clocks differ a little. */
const TOLERANCE = 5 * 60 * 1000

/**
 * Creates one thing, however often the user has to press. A try that nobody refused may have got there all the same: the
 * next one looks for what arrived `since`, before it sends again.
 */
export function useSendOnce<Item, Given extends unknown[] = []>(
  send: (...given: Given) => Promise<Item>,
  find: (since: Date, ...given: Given) => Promise<Item | undefined>,
) {
  let since: Date | undefined
  return async (...given: Given): Promise<Item> => {
    const begun = new Date(Date.now() - TOLERANCE)
    try {
      const item = (since && (await find(since, ...given))) ?? (await send(...given))
      since = undefined
      return item
    } catch (failure) {
      if (!isRefused(failure)) since ??= begun
      throw failure
    }
  }
}
