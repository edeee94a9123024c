import type { Router } from 'vue-router'
import { nextTick, ref } from 'vue'
import { firstScreen } from '@/core/routing/navigation'
import { isField } from '@/core/utils/isField'

/** What the screen calls itself, as soon as it does. */
export const screenName = ref<string>()

/** So long, in milliseconds, we look for a heading or a row: they may come with their data. */
const patience = 5000
/** between two looks */
const pause = 100

const isLeaving = (element: Element) => element.closest('[class*="-leave-active"], dialog, [role="dialog"]')
const heading = () =>
  [...document.querySelectorAll<HTMLElement>('h1')].find((one) => one.textContent.trim() && !isLeaving(one))
/** Where several screens share a heading, it marks the present one. */
const nameIn = (one: HTMLElement) => (one.querySelector('[aria-current]') ?? one).textContent.trim()

/** What was pressed on a screen, in words that still fit when it has been drawn anew. */
interface Pressed {
  href: string | null
  text: string
}
const describe = (element: Element): Pressed => ({
  href: element.getAttribute('href'),
  text: element.textContent.trim(),
})
function findAgain({ href, text }: Pressed): HTMLElement | undefined {
  const candidates = [...document.querySelectorAll<HTMLElement>('main a, main button')]
  return candidates.find((one) => (href ? one.getAttribute('href') === href : one.textContent.trim() === text))
}

/** The user writes already, or a window or a menu is open, which holds the focus. */
const isBusy = () =>
  isField(document.activeElement) || document.querySelector('dialog[open], [role="dialog"], [role="menu"]')

let usesKeys = false

function focus(element: HTMLElement): void {
  if (element.tabIndex < 0) {
    element.tabIndex = -1
    // who comes by a tapped push has touched nothing yet, and browsers would frame the heading as for a keyboard
    element.style.boxShadow = usesKeys ? '' : 'none'
  }
  element.focus({ preventScroll: true })
}

/**
 * Tells those who do not see it that another screen has opened: its name becomes the window's title, and the focus goes
 * to its heading, or after a way back to what had led away from there.
 */
export function followScreens(router: Router, signal: AbortSignal): void {
  const position = () => Number((history.state as { position?: number } | null)?.position ?? 0)
  const left = new Map<number, Pressed>()
  let present = position()
  let visit = 0
  let pressed: Pressed | undefined

  async function arrive(former?: Pressed, wantsFocus = true): Promise<void> {
    const mine = ++visit
    // the screen that was left still stands there
    await nextTick()
    let focused: HTMLElement | undefined
    for (const end = Date.now() + patience; mine === visit && !signal.aborted && Date.now() < end;) {
      const title = heading()
      if (title) screenName.value = nameIn(title)
      const target = (former && findAgain(former)) || (Date.now() > end - patience / 2 || !former ? title : undefined)
      // a heading that goes with a late screen would take the focus along
      const isLost = focused && !focused.isConnected && document.activeElement === document.body
      if (wantsFocus && target && (!focused || isLost)) {
        focused = target
        if (!isBusy()) focus(target)
      }
      await new Promise((passed) => setTimeout(passed, pause))
    }
  }

  document.addEventListener('keydown', () => (usesKeys = true), { once: true, capture: true, signal })
  document.addEventListener(
    'click',
    ({ target }) => {
      const control = target instanceof Element && target.closest('main a, main button')
      pressed = control ? describe(control) : undefined
    },
    { capture: true, signal },
  )
  router.afterEach((to, from, failure) => {
    if (failure || to.path === from.path) return
    const before = present
    const now = position()
    present = now
    if (now > before && pressed) left.set(before, pressed)
    pressed = undefined
    screenName.value = undefined
    void arrive(now < before ? left.get(now) : undefined)
  })
  // nobody waits for the name of the first screen, whose heading may come late
  void firstScreen().then(() => (visit ? undefined : arrive(undefined, false)))
}
