import { ref, watch, type Ref } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { same } from '@/core/utils/same'
import type { User } from '@/models/people/users'
import { useTimetableStore, type NoticeCreation } from '@/store/timetable'

/**
 * The choice of the students that a notice is about. It stands in the address, and the unfinished notice in the store:
 * who looks up the course's members meanwhile finds both again on the way back.
 */
export function useNoticeUsers(notice: Ref<NoticeCreation>, noticeId?: number) {
  const [route, router, store] = [useRoute(), useRouter(), useTimetableStore()]
  const selectedUsers = ref<User[]>([])
  const isChoosing = ref(false)

  async function setChooser(isShown: boolean) {
    const { showNoticeUsersModal: _, noticeId: __, ...others } = route.query
    const edited = noticeId === undefined ? {} : { noticeId: String(noticeId) }
    const query = isShown ? { ...others, showNoticeUsersModal: 'true', ...edited } : others
    if (!same(query, route.query)) {
      store.keepNotice(isShown ? notice.value : {})
      await router.replace({ query })
    }
    if (isShown) return
    selectedUsers.value = []
    isChoosing.value = false
  }

  watch(
    () => route.query['showNoticeUsersModal'],
    (isShown) => isShown && (isChoosing.value = true),
    { immediate: true },
  )

  return { selectedUsers, isChoosing, setChooser }
}
