import { computed } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { changeQuery } from '@/core/routing/changeQuery'

/** Whose chooser the address speaks of. After a reload, it is that of the lesson which shows. */
let choosing: string | undefined

const keyOf = (entryId: number, part: string) => `${entryId}/${part}`

/** Whether the editor of a notice was left for a look at the course's members, and is to open again. */
export function useReopening(entryId: () => number | undefined, part: () => string, noticeId?: () => number) {
  const route = useRoute()
  return computed(() => {
    const id = entryId()
    const { showNoticeUsersModal, noticeId: edited } = route.query
    const isMine = String(edited ?? '') === String(noticeId?.() ?? '')
    return Boolean(id && showNoticeUsersModal && isMine && (!choosing || choosing === keyOf(id, part())))
  })
}

/**
 * The choice of the students that a notice is about. It stands in the address, and the unfinished notice waits at its
 * lesson: who looks up the course's members meanwhile finds both again on the way back.
 */
export function useNoticeUsers(entryId: number, part: string, noticeId?: number) {
  const router = useRouter()
  const isChosenFor = useReopening(
    () => entryId,
    () => part,
    noticeId === undefined ? undefined : () => noticeId,
  )
  return computed({
    get: () => isChosenFor.value,
    set(isShown) {
      if (isShown === isChosenFor.value) return
      choosing = isShown ? keyOf(entryId, part) : undefined
      void changeQuery(router, {
        showNoticeUsersModal: isShown ? 'true' : undefined,
        noticeId: isShown && noticeId !== undefined ? String(noticeId) : undefined,
      })
    },
  })
}
