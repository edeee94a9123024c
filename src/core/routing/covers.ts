import { watch, type Ref } from 'vue'
import { isNavigationFailure, NavigationFailureType, START_LOCATION, type Router } from 'vue-router'
import { errorReporter } from '../notices/errorReporter'
import { sleep } from '../utils/sleep'

/**
 * Windows, menus and viewers cover the page. While one is open, the browser stands on an entry of the history that has
 * the address of the page. So a step back closes what lies on top, also where nothing of ours lies behind the page:
 *
 *     position    3        4            5
 *     address     /news    /channels    /channels
 *     covers                            1, a menu
 *
 * The entry stays when the menu has closed. The next window takes it, a step back passes over it, and another page opens
 * only when it has been left, so that pages lie side by side. Nothing is tidied up while the user may be on his way.
 */
interface Entry {
  position: number
  /** its address */
  current: string
  /** how many entries it lies above that of its page */
  covers?: number
}
interface Cover {
  close: () => void
}
type RouterHistory = Router['options']['history']
type Tell = Parameters<RouterHistory['listen']>[0]

// A page is known by the position of its own entry.
const present = () => history.state as Entry
const entriesAbove = () => present().covers ?? 0
export const pagePosition = () => present().position - entriesAbove()

/** from the lowest to the topmost */
let open: Cover[] = []
/** the page on the screen */
let shownPage = 0
/** The page that the router is opening, or was asked to. At rest it is the one on the screen. */
let nextPage = 0
const isLeaving = () => nextPage !== shownPage

/** The entry that the browser stands on, or that we have sent it to. What leads elsewhere is a step of the user. */
let position = 0
/** While a step is answered, questions open without a press. Browsers pass over entries that are made then. */
let isAnswering = false

/** The history as the browser has it, from when the application starts. The router gets one that knows of covers. */
let browser: RouterHistory | undefined
let tellRouter: Tell

let work = Promise.resolve()
/** One after the other: the browser takes its time for each step. */
const inTurn = (deed: () => Promise<unknown>) => (work = work.then(deed).then(() => {}, errorReporter.throwError))

/** In milliseconds. A browser drops our step when the user takes another way meanwhile, and tells nobody. */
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
  if (isLeaving()) return void (await goTo(Math.max(nextPage, shownPage)))
  position = present().position + 1
  browser!.push(present().current, { ...present(), position, covers: entriesAbove() + 1, forward: null })
}

/** Tells that something covers the page, which a step back closes. The returned function tells that it is gone. */
export function coverPage(close: () => void): () => void {
  const cover = { close }
  open.push(cover)
  if (browser && !isAnswering) {
    // a menu takes a moment to close when its choice opens a window
    if (entriesAbove() || isLeaving()) void inTurn(() => sleep(0).then(hold))
    else void hold()
  }
  return () => {
    open = open.filter((other) => other !== cover)
    // on the first page of a tab a step back closes the application, which we cannot do for the user
    if (browser && !nextPage) void inTurn(() => sleep(0).then(() => (open.length ? undefined : goTo(nextPage))))
  }
}

/** Lets a step back close what covers the page while it is open. It may ask first, and stay. */
export function useCover(isOpen: Ref<boolean>, close: () => void = () => (isOpen.value = false)): void {
  watch(isOpen, (is, _, onCleanup) => is && onCleanup(coverPage(close)), { immediate: true })
}

/** Leads the browser to a page, and lets the router open it. */
async function openPage(page: number): Promise<void> {
  if (page === nextPage && page === pagePosition()) return
  const former = nextPage
  nextPage = page
  const hasMoved = await goTo(page)
  // the step that has led further is answered next
  if (hasMoved && present().position !== page) return
  nextPage = pagePosition()
  if (nextPage === former) return
  const step = { type: 'pop', direction: '', delta: nextPage - shownPage } as Parameters<Tell>[2]
  tellRouter(present().current, '', step)
}

/** Leads the browser back to the page on the screen, which it has left already. */
function stay(): void {
  nextPage = shownPage
  void inTurn(async () => {
    await goTo(shownPage)
    await hold()
  })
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
  if (open.length) return
  if (!left) await openPage(nextPage)
  else await openPage(steps < 0 ? nextPage - left : to)
}

/**
 * Stands between the browser's history and the router, which hears only of steps that lead to another page. Has to be
 * called before the router listens to the history.
 */
export function connectCovers(router: Router): void {
  const entries = router.options.history
  const plain = { ...entries }
  browser = plain
  nextPage = pagePosition()
  shownPage = nextPage
  position = present().position
  // a step back counts while the application starts, too
  work = router.isReady().catch(() => {})

  plain.listen(() => {
    const { fullPath } = router.currentRoute.value
    // a window may have changed the filters of its page
    if (pagePosition() === shownPage && router.resolve(entries.location).fullPath !== fullPath)
      entries.replace(fullPath)
    const from = position
    position = present().position
    const steps = position - from
    const to = pagePosition()
    if (steps) void inTurn(() => answer(steps, from, to))
  })

  entries.listen = (listener) => {
    tellRouter = listener
    return () => {}
  }
  entries.push = (address, state) => {
    plain.push(address, state)
    nextPage = present().position
    position = nextPage
  }
  entries.go = (steps, tells = true) => {
    // the router takes back a step that was refused
    if (!tells) return stay()
    void inTurn(async () => {
      await goTo(nextPage)
      await openPage(nextPage + steps)
    })
  }

  // a page is written to the history behind the entry of the one before, not behind those of its windows
  router.beforeResolve((next, from) => {
    if (from === START_LOCATION) return pagePosition() === nextPage ? undefined : goTo(nextPage)
    return inTurn(async () => {
      if (next.path === from.path) await sleep(0)
      if (isLeaving() || next.path !== from.path || !open.length) await goTo(nextPage)
    })
  })
  router.afterEach((next, from, failure) => {
    // another one goes on
    if (isNavigationFailure(failure, NavigationFailureType.cancelled)) return
    if (failure) {
      if (isLeaving()) stay()
      return
    }
    shownPage = nextPage
    if (next.path !== from.path) open = []
  })
}
