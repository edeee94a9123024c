import type { LocationQueryRaw, Router } from 'vue-router'
import { changeQuery } from './changeQuery'
import { goBack, isGoingBack } from './goBack'

/**
 * A window that lives in the address: it is open while the query holds its key. So the back button closes it, and after
 * a reload it is open again. Each step inside it may add an entry to the history; the entries count themselves, so that
 * closing leaves none of them behind.
 */
const opened = () => Number((history.state as { windows?: number } | null)?.windows ?? 0)

/** Opens such a window, or its next page. */
export function openWindow(router: Router, query: LocationQueryRaw) {
  const { params, query: present, hash } = router.currentRoute.value
  return router.push({ params, query: { ...present, ...query }, hash, state: { windows: opened() + 1 } })
}

async function drop(router: Router, keys: string[]): Promise<void> {
  if (keys.some((key) => key in router.currentRoute.value.query))
    await changeQuery(router, Object.fromEntries(keys.map((key) => [key, undefined])))
}

/** Closes it. Whoever came by a link with the window open stays on the page. */
export async function closeWindow(router: Router, ...keys: string[]): Promise<void> {
  if (await goBack(router, opened())) await drop(router, keys)
}

/** Leaves a page of it for the one before. */
export const leaveWindowPage = (router: Router, ...keys: string[]) =>
  isGoingBack(router) || opened() ? goBack(router) : drop(router, keys)
