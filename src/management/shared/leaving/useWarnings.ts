import { onScopeDispose, shallowRef } from 'vue'

/** "none" when it was closed without an answer. */
export type Answer = 'yes' | 'no' | 'none'
export type WarningKind = 'unsaved_changes_warning' | 'existing_users_warning'
export interface Warning {
  id: number
  kind: WarningKind
  answer: (answer: Answer) => void
}

/** What has to be asked before changes are saved, or lost. One question shows at a time, the latest. */
export function useWarnings() {
  const warning = shallowRef<Warning>()
  let count = 0
  const dismiss = () => warning.value?.answer('none')
  onScopeDispose(dismiss)

  function warn(kind: WarningKind): Promise<Answer> {
    dismiss()
    return new Promise((resolve) => {
      const asked: Warning = {
        id: count++,
        kind,
        answer(answer) {
          if (warning.value === asked) warning.value = undefined
          resolve(answer)
        },
      }
      warning.value = asked
    })
  }
  return { warning, warn }
}
