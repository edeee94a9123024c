import type { Router } from 'vue-router'

const running = new WeakMap<Router, Promise<boolean>>()

const leave = (router: Router, steps: number) =>
  new Promise<boolean>((done) => {
    const arrived = new AbortController()
    const end = (isOpen: boolean) => {
      arrived.abort()
      stops.forEach((stop) => stop())
      done(isOpen)
    }
    const stops = [router.afterEach((_to, _from, failure) => end(!failure)), router.onError(() => end(false))]
    // another document was opened, and the browser has brought this one back as it was
    addEventListener('pageshow', () => end(false), { signal: arrived.signal })
    router.go(-steps)
  })

/**
 * Goes back, and answers whether the screen before opened, which a guard may have refused. A slow phone takes its time:
 * who presses again meanwhile goes no further, and gets the same answer.
 */
export function goBack(router: Router, steps = 1): Promise<boolean> {
  const present = running.get(router)
  if (present) return present
  if (!steps) return Promise.resolve(true)
  const way = leave(router, steps).finally(() => running.delete(router))
  running.set(router, way)
  return way
}

export const isGoingBack = (router: Router) => running.has(router)
