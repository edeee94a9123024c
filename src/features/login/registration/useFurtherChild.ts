import { ref } from 'vue'
import { UsersApi } from '@/api/UsersApi'
import { notice } from '@/core/notices/notices'
import { t } from '@/core/text/texts'
import { wait, waitFor } from '@/core/utils/wait'
import { addChild } from '@/models/people/account'
import { me_id } from '@/models/people/me'
import type { Child } from './wizard'

/** A child that is being added by its code, or changed. */
export function useFurtherChild(children: () => Child[], changed: (children: Child[]) => void) {
  const isOpen = ref(false)
  const code = ref('')
  const temporaryChild = ref<Child | null>(null)

  async function checkActivationKey() {
    const typed = code.value
    try {
      const { data } = await waitFor('waitingForChild', () =>
        UsersApi.postCheckCodeChild(Number(me_id.value), { code: typed }),
      )
      // closed meanwhile
      if (!isOpen.value) return
      if (children().some((child) => child.code === typed))
        notice({ type: 'error', text: t('register.children.codeView.notify') })
      else temporaryChild.value = { ...data.user, code: typed, family_relation: null }
    } catch {
      // the HTTP client has told what is wrong
    }
  }

  async function updateWrapperChildren() {
    const child = temporaryChild.value
    // two presses can both be checked before the first is sent
    if (!child || wait.is('adding-child')) return
    const isKnown = children().some(({ id }) => id === child.id)
    try {
      await waitFor('adding-child', async () => void (isKnown || (await addChild(child))))
    } catch {
      return
    }
    changed(isKnown ? children().map((each) => (each.id === child.id ? child : each)) : [...children(), child])
    clearChildRequestedByCode()
  }

  function editLocalChild(id: number) {
    const child = children().find((each) => each.id === id)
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
    checkActivationKey,
    updateWrapperChildren,
    editLocalChild,
    clearChildRequestedByCode,
  }
}
