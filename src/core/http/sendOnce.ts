import { same } from '@/core/utils/same'
import { fiveMinutesAgo } from './platformTime'
import { isRefused } from './requestError'

/**
 * Creates one thing, however often the user has to press. A try that nobody refused may have got there all the same: the
 * next one looks for what was sent `since`, before it sends again. What he has corrected meanwhile changes the thing that
 * arrived, by `correct`, where the platform can do that.
 */
export function useSendOnce<Item, Given extends unknown[] = []>(
  send: (...given: Given) => Promise<Item>,
  find: (since: Date, ...sent: Given) => Promise<Item | undefined>,
  correct?: (arrived: Item, ...given: Given) => Promise<Item>,
) {
  /** the latest try that nobody has refused, and what had arrived of it when it was to be corrected */
  let lost: { since: Date; sent: Given; arrived?: Item } | undefined

  async function create(given: Given): Promise<Item> {
    const since = lost?.since ?? fiveMinutesAgo()
    try {
      return await send(...given)
    } catch (failure) {
      if (!isRefused(failure)) lost = { since, sent: given }
      throw failure
    }
  }
  async function goOn(given: Given): Promise<Item> {
    if (!lost) return create(given)
    const arrived = lost.arrived ?? (await find(lost.since, ...lost.sent))
    if (!arrived) return create(given)
    if (!lost.arrived && same(lost.sent, given)) return arrived
    if (!correct) return create(given)
    // whether a correction that got no answer has arrived shows nowhere
    lost.arrived = arrived
    return correct(arrived, ...given)
  }
  return async (...given: Given): Promise<Item> => {
    const item = await goOn(given)
    lost = undefined
    return item
  }
}
