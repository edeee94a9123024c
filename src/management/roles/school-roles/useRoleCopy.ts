import { computed, nextTick, ref, watch } from 'vue'
import { clone, sameInAnyOrder } from '@/core/utils/data'
import { stored } from '@/core/utils/stored'
import { follow } from '../../shared/follow'
import { useSaveOnLeave } from '../../shared/leaving/useSaveOnLeave'
import { useWarnings } from '../../shared/leaving/useWarnings'
import type { HeldRole } from './heldRole'

/** Where the browser remembers who no longer wants to hear that others have the role. */
export const HIDDEN_HINT = 'hide-edit-role-hint'

/** A role while somebody changes it. He is asked before the changes reach others, and before they are lost. */
export function useRoleCopy(role: () => HeldRole | undefined, store: (role: HeldRole) => Promise<boolean>) {
  const copy = ref<HeldRole>()
  const reset = () => void (copy.value = clone(role()))
  /** What is on its way. Who goes on meanwhile keeps what he changes. */
  let sent: HeldRole | undefined
  watch(
    role,
    (now) => {
      if (sent && copy.value && now?.id === sent.id) copy.value = follow(copy.value, sent, now)
      else reset()
    },
    { immediate: true },
  )
  const hasChanges = computed(() => Boolean(copy.value && role() && !sameInAnyOrder(copy.value, role())))

  const { warning, warn } = useWarnings()

  async function send(): Promise<boolean> {
    if (copy.value?.users_count && !stored(HIDDEN_HINT, false).value) {
      const answer = await warn('existing_users_warning')
      if (answer === 'no') reset()
      if (answer !== 'yes') return false
    }
    sent = clone(copy.value)
    const isStored = Boolean(sent) && (await store(sent!))
    // by then the copy is a fresh one
    await nextTick()
    sent = undefined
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
