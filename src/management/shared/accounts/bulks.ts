import { ref } from 'vue'
import { ManagementApi } from '@/api/ManagementApi'
import type { Bulk } from '@/api/replies/management'
import { fiveMinutesAgo, momentOf } from '@/core/http/platformTime'
import { useSendOnce } from '@/core/http/sendOnce'
import { confirmModal } from '@/core/notices/confirmModal'
import { t, textsOf } from '@/core/text/texts'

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
  const opened = fiveMinutesAgo()

  /** those that were there when accounts were last asked for: a colleague's may be a few minutes old only */
  let known: readonly string[] | undefined

  async function othersOfSchool(): Promise<Bulk[]> {
    const { data } = await ManagementApi.getBulks(school)
    return data.filter(({ uuid, is_reverted }) => !is_reverted && !madeBulks.value.includes(uuid))
  }
  async function isWanted(): Promise<boolean> {
    const others = await othersOfSchool()
    known = others.map(({ uuid }) => uuid)
    const other = others.find(({ created_at }) => momentOf(created_at).isAfter(opened))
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
    async (_, ...given) => {
      // nothing has been sent yet
      if (!known) return undefined
      const name = nameOf(...given)
      const isNew = ({ uuid }: Bulk) => !known!.includes(uuid)
      return (await othersOfSchool()).find((bulk) => isNew(bulk) && (!name || bulk.name === name))
    },
  )
  return async (...given: Given): Promise<Bulk | undefined> => {
    const bulk = await create(...given)
    if (bulk) madeBulks.value = [...madeBulks.value, bulk.uuid]
    return bulk
  }
}
