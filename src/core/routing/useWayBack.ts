import { toValue, type MaybeRefOrGetter } from 'vue'
import { useRouter, type RouteLocationRaw } from 'vue-router'
import { goBack, isGoingBack } from './goBack'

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
    const { back } = router.options.history.state
    const isBehind = typeof back === 'string' && router.resolve(back).name === router.resolve(toValue(to)).name
    if (isGoingBack(router) || isBehind) await goBack(router)
    else await router.push(toValue(to))
  }
}
