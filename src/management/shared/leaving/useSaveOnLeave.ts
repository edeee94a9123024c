import { onScopeDispose } from 'vue'
import { useRouter } from 'vue-router'
import { hasToGo } from '@/core/routing/useUnsaved'
import { useListener } from '@/core/utils/useListener'
import type { Answer } from './useWarnings'

interface Changes {
  hasChanges: () => boolean
  /** whether the platform has taken the changes that are on their way, if any are */
  saving: () => Promise<boolean> | undefined
  /** whether to save them */
  ask: () => Promise<Answer>
  save: () => Promise<boolean>
  drop: () => void
}

/** Whoever leaves a page is asked about his changes, and goes only once the platform has taken them, or without them. */
export function useSaveOnLeave({ hasChanges, saving, ask, save, drop }: Changes) {
  async function mayLeave(): Promise<boolean> {
    if (!hasChanges()) return true
    const underWay = saving()
    // he may have gone on changing meanwhile
    if (underWay) return (await underWay) && mayLeave()
    const answer = await ask()
    if (answer === 'no') drop()
    return answer === 'no' || (answer === 'yes' && save())
  }
  const stop = useRouter().beforeEach((to, from) => hasToGo(to) || to.path === from.path || mayLeave())
  onScopeDispose(stop)
  useListener(window, 'beforeunload', (event) => hasChanges() && event.preventDefault())
}
