import { ref } from 'vue'
import { useCopy, type Form } from '@/core/http/useEdited'
import { stored } from '@/core/utils/stored'
import { useSaveOnLeave } from '../../shared/leaving/useSaveOnLeave'
import { useWarnings } from '../../shared/leaving/useWarnings'
import type { HeldRole } from './heldRole'

/** Where the browser remembers who no longer wants to hear that others have the role. */
export const HIDDEN_HINT = 'hide-edit-role-hint'

/** A role while somebody changes it. He is asked before the changes reach others, and before they are lost. */
export function useRoleCopy(form: Form<HeldRole | undefined, true>) {
  const { copy, hasChanges, undo, save: send, isSaving } = useCopy(form)
  const { warning, warn } = useWarnings()

  async function askAndSend(): Promise<boolean> {
    if (copy.value?.users_count && !stored(HIDDEN_HINT, false).value) {
      const answer = await warn('existing_users_warning')
      if (answer === 'no') undo()
      if (answer !== 'yes') return false
    }
    return (await send()) ?? false
  }
  const saving = ref<Promise<boolean>>()
  /** Tells whether the platform has taken the changes. */
  const save = () => (saving.value ??= askAndSend().finally(() => (saving.value = undefined)))

  useSaveOnLeave({
    hasChanges: () => hasChanges.value,
    // what is being asked about has not been sent yet
    saving: () => (warning.value ? undefined : saving.value),
    ask: () => warn('unsaved_changes_warning'),
    save,
    drop: undo,
  })

  return { copy, hasChanges, undo, warning, save, isSaving }
}
