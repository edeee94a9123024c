import { useRouter, type RouteLocationRaw } from 'vue-router'
import { uncover } from './covers'
import { goBack } from './goBack'

/**
 * Leads out of a sequence of screens. None of them stays behind the back button, where an emptied form would wait. Ask
 * for it in the screen around them, when the first one opens.
 */
export function useWayOut(to: RouteLocationRaw) {
  const router = useRouter()
  const entry = () => router.options.history.state
  const place = () => Number(entry()['position'])
  const first = place()
  const before = entry()['back']

  return async (): Promise<void> => {
    await uncover()
    const isBefore = before === router.resolve(to).fullPath
    const hasLeft = await goBack(router, place() - first + Number(isBefore))
    if (hasLeft && !isBefore) await router.replace(to)
  }
}
