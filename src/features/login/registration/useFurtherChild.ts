/*
 * Lets a parent add another child by its code or change a listed one. Both ways lead through
 * `temporaryChild`: a checked code or `editLocalChild` fills it, and `updateWrapperChildren` hands
 * the new list to `changed` and closes the dialog.
 */
import { ref } from 'vue'
import { UsersApi } from '@/api/UsersApi'
import { useTask } from '@/core/http/useTask'
import { notice } from '@/core/notices/notices'
import { t } from '@/core/text/texts'
import { addChild } from '@/models/people/account'
import { me_id } from '@/models/people/me'
import type { Child } from './wizard'

/** A child that is being added by its code, or changed. */
export function useFurtherChild(children: () => Child[], changed: (children: Child[]) => void) {
  const isOpen = ref(false)
  const code = ref('')
  const temporaryChild = ref<Child | null>(null)

  const { run: checkActivationKey, isRunning: isChecking } = useTask(async () => {
    // Taken before the request, so that the child keeps the code that was checked even if the
    // field changes meanwhile.
    const typed = code.value
    const { data } = await UsersApi.postCheckCodeChild(Number(me_id.value), { code: typed })
    // closed meanwhile
    if (!isOpen.value) return
    // the same code can be typed in many ways
    if (children().some((child) => child.code === typed || child.id === data.user.id))
      notice({ type: 'error', text: t('register.children.codeView.notify') })
    else temporaryChild.value = { ...data.user, code: typed, family_relation: null }
  })

  const { run: updateWrapperChildren, isRunning: isAdding } = useTask(async () => {
    const child = temporaryChild.value
    if (!child) return
    const isKnown = children().some(({ id }) => id === child.id)
    // Only a new child is sent to the platform, and before the list changes: if this fails, the
    // child is not listed and the dialog stays open.
    if (!isKnown) await addChild(child)
    changed(isKnown ? children().map((each) => (each.id === child.id ? child : each)) : [...children(), child])
    clearChildRequestedByCode()
  })

  function askForCode() {
    temporaryChild.value = null
    isOpen.value = true
  }

  function editLocalChild(id: number) {
    const child = children().find((each) => each.id === id)
    // A copy, so that replacing its fields does not touch the list before it is handed on.
    temporaryChild.value = child ? { ...child } : null
    isOpen.value = true
  }

  function clearChildRequestedByCode() {
    temporaryChild.value = null
    isOpen.value = false
    code.value = ''
  }

  return {
    isOpen,
    code,
    temporaryChild,
    isChecking,
    isAdding,
    checkActivationKey,
    updateWrapperChildren,
    askForCode,
    editLocalChild,
    clearChildRequestedByCode,
  }
}
