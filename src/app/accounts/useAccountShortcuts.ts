/*
 * Listens for keydown on the document and turns Alt combinations into account switches or staff
 * actions. The digit counts along the given list from 1, while the staff keys depend on the
 * store's adminUser. Switching is left to selectUser, and what cannot be done ends in a notice.
 */
import type { Ref } from 'vue'
import { useRouter } from 'vue-router'
import { notice } from '@/core/notices/notices'
import { settings } from '@/core/settings/settings'
import { t } from '@/core/text/texts'
import { isTextField } from '@/core/utils/isField'
import { useListener } from '@/core/utils/useListener'
import { me, mySchool } from '@/models/people/me'
import { useMultiUsersStore, type StoredUser } from '@/store/session/multiUsers'

const A = 65
const S = 83
const zero = 48

/** Alt with a digit switches to another account, Alt+S and Alt+A are for the staff. */
export function useAccountShortcuts(users: Ref<StoredUser[]>) {
  const accounts = useMultiUsersStore()
  const router = useRouter()

  function changeSchool() {
    const school = mySchool.value
    // Becomes a text or false; only false lets the navigation go ahead.
    const refusal =
      school?.slink === settings.operatorSchoolSlink
        ? t('layout.user_change_modal.notifications.already_in_management_school')
        : me.value?.school_id === settings.internalSchoolId &&
          t('layout.user_change_modal.notifications.in_internal_school')
    if (refusal) notice({ type: 'error', text: refusal })
    else void router.push({ name: 'settings-user', params: { id: me.value?.id }, query: { modal: 'changeSchool' } })
  }

  /** As the staff's own account, on the page of the present school. */
  function editSchool(userId: number) {
    const schoolUuid = mySchool.value?.uuid
    // Only resolved, not visited, since the page is to open as the other account; selectUser gets
    // the path along.
    const to = router.resolve({ name: 'edit-school', params: { schoolUuid }, query: { showSchoolSearch: 'true' } })
    void accounts.selectUser({ userId, path: to.fullPath })
  }

  function press(event: KeyboardEvent) {
    // in a field such a key writes a character
    if (!event.altKey || isTextField(event.target) || users.value.length < 2) return
    // Key 2 has the code 50, so 50 - 48 - 1 gives index 1, the second account. Key 0 gives -1 and
    // finds nothing.
    const chosen = users.value[event.keyCode - zero - 1]
    if (accounts.adminUser && event.keyCode === S) changeSchool()
    else if (accounts.adminUser && event.keyCode === A) editSchool(accounts.adminUser.id)
    else if (!chosen) return
    else if (chosen.id === me.value?.id)
      notice({ type: 'success', text: t('layout.user_change_modal.notifications.account_exists') })
    else void accounts.selectUser({ userId: chosen.id })
    // Reached only when the key was used, so other Alt combinations keep their effect in the
    // browser.
    event.preventDefault()
  }

  useListener(document, 'keydown', press)
}
