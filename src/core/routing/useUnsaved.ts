import { inject, onScopeDispose, type InjectionKey } from 'vue'
import { useRouter, type RouteLocationNormalized } from 'vue-router'
import { isAuthorized } from '../http/http'
import { confirmModal } from '../notices/confirmModal'
import { textsOf } from '../text/texts'
import { useListener } from '../utils/useListener'

interface Entered {
  hasChanges: () => boolean
  /** It is on its way. Whoever left now would believe that he has stopped it. */
  isSaving: () => boolean
}

/** The window around a screen or a form. It asks before it closes, once for all that is in it. */
export const windowAround: InjectionKey<Set<Entered>> = Symbol('window')

/** Tells the window around a form, if there is one, what somebody has entered. */
export function useInWindow(entered: Entered): void {
  const around = inject(windowAround, undefined)
  around?.add(entered)
  onScopeDispose(() => around?.delete(entered))
}

/** Asks whether what somebody has entered may be lost. An impatient user is asked once. */
export function useQuestion() {
  const { t } = textsOf('calendar.event_creation.close_modal')
  let question: Promise<boolean> | undefined
  return () =>
    (question ??= confirmModal({
      title: t('title'),
      text: t('description'),
      okTitle: t('submit'),
      cancelTitle: t('cancel'),
    }).finally(() => (question = undefined)))
}

/** Whoever is signed out has to go, whatever he leaves behind. */
export const hasToGo = (to: RouteLocationNormalized) => Boolean(to.meta.isPublic) && !isAuthorized()

/**
 * Asks before the back button, a link, a reload or the end of its window loses what somebody has entered. The returned
 * function asks for the screen's own ways out, and answers whether they may be taken.
 */
export function useUnsaved({
  hasChanges,
  isSaving,
  keeps,
}: Entered & { /** the addresses where it stays */ keeps: (to: RouteLocationNormalized) => boolean }) {
  const mayBeLost = useQuestion()
  let isGivenUp = false
  const isAtStake = () => !isGivenUp && hasChanges()

  async function mayLeave(): Promise<boolean> {
    if (isSaving()) return false
    if (!isAtStake()) return true
    isGivenUp = await mayBeLost()
    return isGivenUp
  }

  useInWindow({ hasChanges: isAtStake, isSaving })
  const stop = useRouter().beforeEach((to) => hasToGo(to) || (keeps(to) && !isSaving()) || mayLeave())
  onScopeDispose(stop)
  useListener(window, 'beforeunload', (event) => isAtStake() && event.preventDefault())
  return mayLeave
}
