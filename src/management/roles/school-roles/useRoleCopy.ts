import { computed, nextTick, onScopeDispose, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { clone, compare } from '@/core/utils/data'
import { useListener } from '@/core/utils/useListener'
import type { HeldRole } from './heldRole'
import { isHintHidden } from './hiddenHint'
import { useWarnings } from './useWarnings'

/** A role while somebody changes it. He is asked before the changes reach others, and before they are lost. */
export function useRoleCopy(role: () => HeldRole | undefined, store: (role: HeldRole) => Promise<boolean>) {
  const copy = ref<HeldRole>()
  const reset = () => void (copy.value = clone(role()))
  watch(role, reset, { immediate: true })
  const hasChanges = computed(() => Boolean(copy.value && role() && !compare(copy.value, role())))

  const { warning, warn } = useWarnings()

  async function send(): Promise<boolean> {
    if (copy.value?.users_count && !isHintHidden()) {
      const answer = await warn('existing_users_warning')
      if (answer === 'no') reset()
      if (answer !== 'yes') return false
    }
    const isStored = Boolean(copy.value) && (await store(copy.value!))
    // by then the copy is a fresh one
    await nextTick()
    return isStored
  }
  const saving = ref<Promise<boolean>>()
  /** Tells whether the platform has taken the changes. */
  const save = () => (saving.value ??= send().finally(() => (saving.value = undefined)))

  async function mayLeave(): Promise<boolean> {
    if (!hasChanges.value) return true
    // whoever leaves while his changes are on their way waits for them
    if (saving.value && !warning.value) return saving.value
    const answer = await warn('unsaved_changes_warning')
    if (answer === 'no') reset()
    return answer === 'no' || (answer === 'yes' && save())
  }
  // whoever is signed out has to go
  const stop = useRouter().beforeEach((to, from) => Boolean(to.meta.isPublic) || to.path === from.path || mayLeave())
  onScopeDispose(stop)
  useListener(window, 'beforeunload', (event) => hasChanges.value && event.preventDefault())

  return { copy, hasChanges, warning, save, isSaving: computed(() => Boolean(saving.value) && !warning.value) }
}
