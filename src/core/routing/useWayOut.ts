import { useRouter, type RouteLocationRaw } from 'vue-router'
import { pagePosition } from './covers'
import { goBack } from './goBack'

/**
 * Leads out of a sequence of screens. None of them stays behind the back button, where an emptied form would wait. Ask
 * for it in the screen around them, when the first one opens.
 */
export function useWayOut(to: RouteLocationRaw) {
  const router = useRouter()
  const first = pagePosition()
  const before = router.options.history.state['back']

  return async (): Promise<void> => {
    const isBefore = before === router.resolve(to).fullPath
    const hasLeft = await goBack(router, pagePosition() - first + Number(isBefore))
    if (hasLeft && !isBefore) await router.replace(to)
  }
}
