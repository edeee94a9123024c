import { shallowRef, type Ref } from 'vue'
import { same } from '@/core/utils/same'
import { fiveMinutesAgo } from './platformTime'
import { isRefused } from './requestError'

const day = 24 * 60 * 60 * 1000
/** Words that a page has left the day before are meant anew. */
const isOld = (since: string) => Date.parse(since) < fiveMinutesAgo().getTime() - day

/**
 * Creates one thing, however often the user has to press. A try that nobody refused may have got there all the same: the
 * next one looks for what was sent `since`, before it sends again. What he has corrected meanwhile changes the thing that
 * arrived, by `correct`, which answers with nothing where that has to become a new one.
 */
export function useSendOnce<Item, Given extends unknown[] = []>(
  send: (...given: Given) => Promise<Item>,
  find: (since: Date, ...sent: Given) => Promise<Item | undefined>,
  correct?: (arrived: Item, ...given: Given) => Promise<Item> | undefined,
  /** Since when something may have arrived. Kept beside a draft, it lets the next page look for what this one has sent. */
  since: Ref<string | undefined> = shallowRef(),
) {
  /** the latest try of this page that nobody has refused, and what had arrived of it when it was to be corrected */
  let lost: { sent: Given; arrived?: Item } | undefined

  async function create(given: Given): Promise<Item> {
    const before = since.value
    // the page may end before the answer comes
    since.value ??= fiveMinutesAgo().toISOString()
    try {
      return await send(...given)
    } catch (failure) {
      if (isRefused(failure)) since.value = before
      else lost = { sent: given }
      throw failure
    }
  }
  async function goOn(given: Given): Promise<Item> {
    if (!lost && since.value && isOld(since.value)) since.value = undefined
    if (!since.value) return create(given)
    const sent = lost?.sent ?? given
    const arrived = lost?.arrived ?? (await find(new Date(since.value), ...sent))
    if (!arrived) return create(given)
    // of what another page has sent, only the words are known, which are to be sent again: the rest may differ
    if (lost && !lost.arrived && same(sent, given)) return arrived
    const corrected = correct?.(arrived, ...given)
    if (!corrected) return create(given)
    // whether a correction that got no answer has arrived shows nowhere
    lost = { sent, arrived }
    return corrected
  }
  return async (...given: Given): Promise<Item> => {
    const item = await goOn(given)
    lost = undefined
    since.value = undefined
    return item
  }
}
