import type { LocationQueryRaw, Router } from 'vue-router'

let changes: LocationQueryRaw = {}
let running: Promise<void> | undefined

async function write(router: Router): Promise<void> {
  const { path } = router.currentRoute.value
  // whoever else has changes in this go
  await Promise.resolve()
  while (Object.keys(changes).length) {
    const { path: present, query, hash } = router.currentRoute.value
    const next = { ...query, ...changes }
    changes = {}
    if (present === path) await router.replace({ query: next, hash })
  }
}

/**
 * Changes these keys in the query of the page; one without a value goes. Two changes by hand would cancel each other,
 * so this makes one of all that come together, and lets the later wait for the earlier.
 */
export const changeQuery = (router: Router, wanted: LocationQueryRaw): Promise<void> => {
  Object.assign(changes, wanted)
  return (running ??= write(router).finally(() => (running = undefined)))
}
