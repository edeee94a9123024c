import { toValue, type MaybeRefOrGetter } from 'vue'
import { useRouter, type RouteLocationRaw } from 'vue-router'
import { pagePosition } from './covers'
import { goBack, isGoingBack } from './goBack'
import { stepsBackTo } from './pagesBehind'

let firstTab = (): RouteLocationRaw => '/'
/** Handed over when the application starts: what the user may see is known on another floor. */
export const connectFirstTab = (to: () => RouteLocationRaw) => void (firstTab = to)

/**
 * One step back. Who came by a link, a bookmark or in a new tab has nothing of ours behind him, and gets to the parent
 * screen, or else to his first tab. That takes the place of this screen, so that the browser's own way back does not
 * return to it.
 */
export function useWayBack(parent?: MaybeRefOrGetter<RouteLocationRaw | undefined>) {
  const router = useRouter()
  return async (): Promise<void> => {
    if (isGoingBack(router) || router.options.history.state['back']) await goBack(router)
    else await router.replace(toValue(parent) ?? firstTab())
  }
}

/** Leads to this very screen: back to it where it lies behind, so that it stands as it stood. */
export function useWayTo(to: MaybeRefOrGetter<RouteLocationRaw>) {
  const router = useRouter()
  return async (): Promise<void> => {
    const { name } = router.resolve(toValue(to))
    const steps = stepsBackTo((page) => page.name === name)
    if (steps || isGoingBack(router)) await goBack(router, steps)
    else await router.push(toValue(to))
  }
}

/**
 * Leads out of a sequence of screens, or of what has gone. None of them stays behind the back button, where an emptied form
 * would wait. Ask for it in the first one, or in the screen around them.
 */
export function useWayOut(to: RouteLocationRaw) {
  const router = useRouter()
  const first = pagePosition()
  return async (): Promise<void> => {
    const { path } = router.resolve(to)
    // what has gone may have been a row of that very screen
    if (router.currentRoute.value.path === path) return
    const steps = stepsBackTo((page) => page.path === path)
    const hasLeft = await goBack(router, steps || pagePosition() - first)
    if (hasLeft && !steps) await router.replace(to)
  }
}
