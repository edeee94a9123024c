import { computed, nextTick, ref, watch } from 'vue'
import { clone, compare } from '@/core/utils/data'
import { stored } from '@/core/utils/stored'
import { useSaveOnLeave } from '../../shared/leaving/useSaveOnLeave'
import { useWarnings } from '../../shared/leaving/useWarnings'
import type { HeldRole } from './heldRole'

/** Where the browser remembers who no longer wants to hear that others have the role. */
export const HIDDEN_HINT = 'hide-edit-role-hint'

/** A role while somebody changes it. He is asked before the changes reach others, and before they are lost. */
export function useRoleCopy(role: () => HeldRole | undefined, store: (role: HeldRole) => Promise<boolean>) {
  const copy = ref<HeldRole>()
  const reset = () => void (copy.value = clone(role()))
  watch(role, reset, { immediate: true })
  const hasChanges = computed(() => Boolean(copy.value && role() && !compare(copy.value, role())))

  const { warning, warn } = useWarnings()

  async function send(): Promise<boolean> {
    if (copy.value?.users_count && !stored(HIDDEN_HINT, false).value) {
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

  useSaveOnLeave({
    hasChanges: () => hasChanges.value,
    // what is being asked about has not been sent yet
    saving: () => (warning.value ? undefined : saving.value),
    ask: () => warn('unsaved_changes_warning'),
    save,
    drop: reset,
  })

  return { copy, hasChanges, warning, save, isSaving: computed(() => Boolean(saving.value) && !warning.value) }
}
