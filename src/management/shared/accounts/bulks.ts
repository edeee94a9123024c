import { ref } from 'vue'
import { ManagementApi } from '@/api/ManagementApi'
import type { Bulk } from '@/api/replies/management'
import { useSendOnce } from '@/core/http/sendOnce'
import { confirmModal } from '@/core/notices/confirmModal'
import { t, textsOf } from '@/core/text/texts'
import { dayjs } from '@/core/utils/dates'

/** What this window has made. Whoever waits for accounts in the history finds them there. */
export const madeBulks = ref<readonly string[]>([])

/**
 * Makes accounts together, and nobody gets a second one because an answer was lost, or because a colleague was faster. The
 * history has them under a name, if that is known. Nothing comes of what was refused and told already.
 */
export function useBulk<Given extends unknown[]>(
  school: string,
  send: (...given: Given) => Promise<Bulk | undefined>,
  nameOf: (...given: Given) => string,
) {
  const texts = textsOf('management.generate_users.meanwhile')
  // clocks differ a little
  const opened = dayjs().subtract(5, 'minutes').toDate()

  async function othersSince(since: Date): Promise<Bulk[]> {
    const { data } = await ManagementApi.getBulks(school)
    const isNew = ({ uuid, is_reverted }: Bulk) => !is_reverted && !madeBulks.value.includes(uuid)
    return data.filter((bulk) => isNew(bulk) && dayjs(bulk.created_at).isAfter(since))
  }
  async function isWanted(): Promise<boolean> {
    const [other] = await othersSince(opened)
    if (!other) return true
    return confirmModal({
      title: texts.t('title'),
      text: texts.t('description', { name: other.name ?? '' }),
      okTitle: texts.t('submit'),
      cancelTitle: t('global.cancel'),
    })
  }

  const create = useSendOnce(
    async (...given: Given) => ((await isWanted()) ? send(...given) : undefined),
    async (since, ...given) => {
      const name = nameOf(...given)
      return (await othersSince(since)).find((bulk) => !name || bulk.name === name)
    },
  )
  return async (...given: Given): Promise<Bulk | undefined> => {
    const bulk = await create(...given)
    if (bulk) madeBulks.value = [...madeBulks.value, bulk.uuid]
    return bulk
  }
}
