import { onScopeDispose } from 'vue'
import { useRouter, type RouteLocationNormalized } from 'vue-router'
import { confirmModal } from '../notices/confirmModal'
import { textsOf } from '../text/texts'
import { useListener } from '../utils/useListener'

interface Entered {
  hasChanges: () => boolean
  /** It is on its way. Whoever left now would believe that he has stopped it. */
  isSaving: () => boolean
  /** the addresses where it stays */
  keeps: (to: RouteLocationNormalized) => boolean
}

/**
 * Asks before the back button, a link or a reload loses what somebody has entered. The returned function asks for the
 * screen's own ways out, and answers whether they may be taken.
 */
export function useUnsaved({ hasChanges, isSaving, keeps }: Entered) {
  const { t } = textsOf('calendar.event_creation.close_modal')
  let isGivenUp = false
  const isAtStake = () => !isGivenUp && hasChanges()

  let question: Promise<boolean> | undefined
  async function mayLeave(): Promise<boolean> {
    if (isSaving()) return false
    if (!isAtStake()) return true
    question ??= confirmModal({
      title: t('title'),
      text: t('description'),
      okTitle: t('submit'),
      cancelTitle: t('cancel'),
    })
    isGivenUp = await question
    question = undefined
    return isGivenUp
  }

  // whoever is signed out has to go
  const stop = useRouter().beforeEach((to) => Boolean(to.meta.isPublic) || (keeps(to) && !isSaving()) || mayLeave())
  onScopeDispose(stop)
  useListener(window, 'beforeunload', (event) => isAtStake() && event.preventDefault())
  return mayLeave
}
