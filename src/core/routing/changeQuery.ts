import { shallowRef, watch } from 'vue'
import {
  isNavigationFailure,
  NavigationFailureType,
  type LocationQueryRaw,
  type RouteLocationNormalized,
  type Router,
} from 'vue-router'

/** the changes that nobody has written yet, and the page that they are for */
let changes: { path: string; query: LocationQueryRaw } = { path: '', query: {} }
let running: Promise<void> | undefined

/** the address that is on its way in */
const next = shallowRef<RouteLocationNormalized>()
/** Begins to note it, so that changes of the query can wait for whoever is leaving the page. */
export function noteNext(router: Router): void {
  const forget = () => void (next.value = undefined)
  router.beforeEach((to) => void (next.value = to))
  router.afterEach((_to, _from, failure) => {
    // one that was cancelled has made way for another, which is still on its way
    if (!isNavigationFailure(failure, NavigationFailureType.cancelled)) forget()
  })
  router.onError(forget)
}

/** Waits while somebody leaves the page: a change of its address would stop him, and his press would be lost. */
async function untilNobodyLeaves({ currentRoute }: Router): Promise<void> {
  const isLeaving = () => next.value && !next.value.matched.includes(currentRoute.value.matched.at(-1)!)
  while (isLeaving()) await new Promise((passed) => watch(next, passed, { once: true, flush: 'sync' }))
}

async function write(router: Router): Promise<void> {
  // whoever else has changes in this go
  await Promise.resolve()
  while (Object.keys(changes.query).length) {
    await untilNobodyLeaves(router)
    const { path, query } = changes
    changes = { path, query: {} }
    const present = router.currentRoute.value
    if (present.path === path) await router.replace({ query: { ...present.query, ...query }, hash: present.hash })
  }
}

/**
 * Changes these keys in the query of the page; one without a value goes. Two changes by hand would cancel each other,
 * so this makes one of all that come together, and lets the later wait for the earlier.
 */
export const changeQuery = (router: Router, wanted: LocationQueryRaw): Promise<void> => {
  const { path } = router.currentRoute.value
  if (changes.path !== path) changes = { path, query: {} }
  Object.assign(changes.query, wanted)
  return (running ??= write(router).finally(() => (running = undefined)))
}
