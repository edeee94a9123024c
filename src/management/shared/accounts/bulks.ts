import { ref } from 'vue'
import { ManagementApi } from '@/api/ManagementApi'
import type { Bulk } from '@/api/replies/management'
import { useSendOnce } from '@/core/http/sendOnce'
import { dayjs } from '@/core/utils/dates'

/** What this window has made. Whoever waits for accounts in the history finds them there. */
export const madeBulks = ref<readonly string[]>([])

/**
 * Makes accounts together, and nobody gets a second one because an answer was lost. The history has them under a name, if
 * that is known. Nothing comes of what was refused and told already.
 */
export function useBulk<Given extends unknown[]>(
  school: string,
  send: (...given: Given) => Promise<Bulk | undefined>,
  nameOf: (...given: Given) => string,
) {
  const create = useSendOnce(send, async (since, ...given) => {
    const name = nameOf(...given)
    const { data } = await ManagementApi.getBulks(school)
    const isNew = ({ uuid, is_reverted }: Bulk) => !is_reverted && !madeBulks.value.includes(uuid)
    return data.find((bulk) => isNew(bulk) && (!name || bulk.name === name) && dayjs(bulk.created_at).isAfter(since))
  })
  return async (...given: Given): Promise<Bulk | undefined> => {
    const bulk = await create(...given)
    if (bulk) madeBulks.value = [...madeBulks.value, bulk.uuid]
    return bulk
  }
}
