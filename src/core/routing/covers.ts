import { watch, type Ref } from 'vue'
import { isNavigationFailure, NavigationFailureType, START_LOCATION, type Router } from 'vue-router'
import { errorReporter } from '../notices/errorReporter'
import { sleep } from '../utils/sleep'

/**
 * Windows, menus and viewers cover the page. While one is open, the browser stands on an entry of the history that has
 * the address of the page: a step back closes what lies on top, also where nothing of ours lies behind the page.
 *
 * The entry stays when the window has closed. The next window takes it, a step back passes over it, and another page
 * opens only when it has been left. So nothing is tidied up while the user may be on his way already.
 */
interface Entry {
  position: number
  /** how many entries it lies above that of its page */
  covers?: number
}
interface Cover {
  close: () => void
}
type RouterHistory = Router['options']['history']
type Tell = Parameters<RouterHistory['listen']>[0]

/** the history as the browser has it, without what the router is spared */
let browser: RouterHistory | undefined
/** from the lowest to the topmost */
let open: Cover[] = []

// A page is known by the position of its own entry.
/** the page on the screen */
let shown = 0
/** the page that the browser stands on, which the router may still be opening */
let goal = 0

/** the entry that the browser stands on, or that we have sent it to: what leads elsewhere is a step of the user */
let position = 0
/** While a step is answered, questions open without a press. Browsers pass over entries that are made then. */
let isAnswering = false

const present = () => history.state as Entry
const entriesAbove = () => present().covers ?? 0
export const pagePosition = () => present().position - entriesAbove()

let work = Promise.resolve()
/** One after the other: the browser takes its time for each step. */
const inTurn = (deed: () => Promise<unknown>) => (work = work.then(deed).then(() => {}, errorReporter.throwError))

/** in milliseconds: a browser drops a step when the user takes another way meanwhile */
const PATIENCE = 1000
/** Answers whether the browser has moved. It may be elsewhere then, since the user has gone on. */
async function goTo(entry: number): Promise<boolean> {
  if (entry === present().position) return true
  if (entry < 0) return false
  const arrived = new Promise<boolean>((done) => addEventListener('popstate', () => done(true), { once: true }))
  position = entry
  history.go(entry - present().position)
  const hasMoved = await Promise.race([arrived, sleep(PATIENCE).then(() => false)])
  position = present().position
  return hasMoved
}

/** Puts an entry of our own before whoever steps back. */
async function hold(): Promise<void> {
  if (open.length <= entriesAbove()) return
  // The question whether to leave a page lies over that page. A new entry there would cut off the way forward.
  if (goal !== shown) return void (await goTo(Math.max(goal, shown)))
  position = present().position + 1
  browser!.push(browser!.location, { ...present(), position, covers: entriesAbove() + 1, forward: null })
}

/** Tells that something covers the page, which a step back closes. The returned function tells that it is gone. */
export function coverPage(close: () => void): () => void {
  const cover = { close }
  open.push(cover)
  if (browser && !isAnswering) {
    // a menu takes a moment to close when its choice opens a window
    if (entriesAbove() || goal !== shown) void inTurn(() => sleep(0).then(hold))
    else void hold()
  }
  return () => {
    open = open.filter((other) => other !== cover)
    // on the first page of a tab a step back closes the application, which we cannot do for the user
    if (browser && !goal) void inTurn(() => sleep(0).then(() => (open.length ? undefined : goTo(goal))))
  }
}

/** Lets a step back close what covers the page while it is open. It may ask first, and stay. */
export function useCover(isOpen: Ref<boolean>, close: () => void = () => (isOpen.value = false)): void {
  watch(isOpen, (is, _, onCleanup) => is && onCleanup(coverPage(close)), { immediate: true })
}

/**
 * Handed over when the application starts, before the router listens to the history: it hears only of the steps that lead
 * to another page.
 */
export function connectCovers(router: Router): void {
  // the router's own, whose steps and new entries pass through here
  const entries = router.options.history
  browser = Object.defineProperty({ ...entries }, 'location', { get: () => entries.location })
  const plain = browser
  shown = goal = pagePosition()
  position = present().position
  // a step back counts while the application starts, too
  work = router.isReady().catch(() => {})

  let tell: Tell
  async function openPage(page: number): Promise<void> {
    if (page === goal && page === pagePosition()) return
    const former = goal
    goal = page
    const hasMoved = await goTo(page)
    // the step that has led further is answered next
    if (hasMoved && present().position !== page) return
    goal = pagePosition()
    if (goal !== former)
      tell(entries.location, '', { type: 'pop', direction: '', delta: goal - shown } as Parameters<Tell>[2])
  }
  async function stay(): Promise<void> {
    await goTo(shown)
    await hold()
  }

  /** Each step of the user closes what lies on top. Only when nothing is open it leads to another page. */
  async function answer(steps: number, from: number, to: number): Promise<void> {
    isAnswering = true
    let left = Math.abs(steps)
    // what was closed just before takes a moment, and so does what closes now, or asks first
    for (await sleep(0); left && open.length; left--) {
      open.at(-1)!.close()
      await sleep(0)
    }
    if (open.length > entriesAbove()) await goTo(from)
    isAnswering = false
    if (!open.length) await openPage(!left ? goal : steps < 0 ? goal - left : to)
  }

  plain.listen(() => {
    const { fullPath } = router.currentRoute.value
    // a window may have changed the filters of its page
    if (pagePosition() === shown && router.resolve(entries.location).fullPath !== fullPath) plain.replace(fullPath)
    const from = position
    position = present().position
    const steps = position - from
    const to = pagePosition()
    if (steps) void inTurn(() => answer(steps, from, to))
  })
  entries.listen = (listener) => {
    tell = listener
    return () => {}
  }
  entries.push = (address, state) => {
    plain.push(address, state)
    position = goal = present().position
  }
  /** The page stays that the browser has left already. */
  const refuse = () => {
    goal = shown
    void inTurn(stay)
  }
  entries.go = (steps, tells = true) => {
    if (!tells) return refuse()
    void inTurn(async () => {
      await goTo(goal)
      await openPage(goal + steps)
    })
  }

  // a page is written to the history behind the entry of the one before, not behind those of its windows
  router.beforeResolve((next, from) => {
    if (from === START_LOCATION) return pagePosition() === goal ? undefined : goTo(goal)
    return inTurn(async () => {
      if (next.path === from.path) await sleep(0)
      if (goal !== shown || next.path !== from.path || !open.length) await goTo(goal)
    })
  })
  router.afterEach((next, from, failure) => {
    // another one goes on
    if (isNavigationFailure(failure, NavigationFailureType.cancelled)) return
    if (failure) {
      if (goal !== shown) refuse()
      return
    }
    shown = goal
    if (next.path !== from.path) open = []
  })
}
