/**
 * Moves the page until an element stands so far below the top of the window. Answers whether it got there: who scrolls
 * meanwhile stays where he went.
 */
export async function scrollToElement(element: Element, offset: number, duration: number): Promise<boolean> {
  const begin = scrollY
  const target = Math.max(begin + element.getBoundingClientRect().top - offset, 0)
  const still = matchMedia('(prefers-reduced-motion: reduce)').matches
  const taken = new AbortController()
  for (const event of ['wheel', 'touchstart', 'keydown', 'pointerdown'])
    addEventListener(event, () => taken.abort(), { signal: taken.signal, passive: true })

  const started = performance.now()
  for (let part = still ? 1 : 0; !taken.signal.aborted;) {
    scrollTo(0, begin + (target - begin) * part ** 2)
    if (part === 1) {
      taken.abort()
      return true
    }
    const now = await new Promise<number>(requestAnimationFrame)
    part = Math.min(Math.max((now - started) / duration, 0), 1)
  }
  return false
}
