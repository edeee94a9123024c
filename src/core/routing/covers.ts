import { watch, type Ref } from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'
import { errorReporter } from '../notices/errorReporter'
import { sleep } from '../utils/sleep'

/**
 * Windows, menus and viewers cover the page. While one is open, it has an entry of its own in the history, with the
 * address of the page: a step back closes it and leaves the page as it is, also where nothing of ours lies behind the
 * page. The entry counts how many lie over the page.
 */
interface Entry {
  position: number
  covers?: number
}
interface Cover {
  close: () => void
  /** the position of its entry */
  entry?: number
}

let router: Router | undefined
/** from the lowest to the topmost */
let covers: Cover[] = []
/** the position of the page that shows */
let shown = 0
/** Where the browser's own buttons lead. The browser is there before the screen is asked. */
let goal: { address: string; position: number } | undefined
/** whether one of our own steps is under way: between the entries of covers, or one that the application asked of the router */
let ownStep: 'silent' | 'told' | undefined

const present = () => history.state as Entry
const pageBelow = ({ position, covers = 0 }: Entry) => position - covers
const isGoal = ({ fullPath }: RouteLocationNormalized) => goal && router!.resolve(goal.address).fullPath === fullPath

/** in milliseconds: a browser drops a step when the user takes another way meanwhile */
const PATIENCE = 1000
async function goTo(position: number): Promise<void> {
  if (position === present().position) return
  ownStep = 'silent'
  const arrived = new Promise((done) => addEventListener('popstate', done, { once: true }))
  history.go(position - present().position)
  await Promise.race([arrived, sleep(PATIENCE)])
  ownStep = undefined
}

let work = Promise.resolve()
/** One after the other: the browser takes its time for each step. */
const inTurn = (deed: () => Promise<void>) => (router ? (work = work.then(deed).catch(errorReporter.throwError)) : work)

/** Gives each cover its entry, and leaves those of closed ones, which a reload or the way forward may lead to as well. */
async function tidy(): Promise<void> {
  // they take a moment to close, and often the next one opens with that
  await sleep(0)
  // The question whether to leave a page lies over that page. A new entry there would cut off the way forward.
  if (goal && (goal.position > shown || !covers.some(({ entry }) => !entry))) return
  // What stays keeps its entry: browsers pass over one that is made without a press.
  await goTo(Math.max(shown, ...covers.map(({ entry = 0 }) => entry)))

  const { position, covers: count = 0 } = present()
  const next = covers.find(({ entry = Infinity }) => entry > position)
  if (!next) return
  next.entry = position + 1
  const own = { ...present(), position: next.entry, covers: count + 1, forward: null }
  router!.options.history.push(router!.options.history.location, own)
  await tidy()
}

async function leave(): Promise<void> {
  const page = pageBelow(present())
  covers = covers.filter(({ entry = 0 }) => entry <= page)
  await goTo(page)
}
/** Goes back to the page itself, before a way that begins there. */
export const uncover = () => inTurn(leave)

/** Tells that something covers the page, which a step back closes. The returned function tells that it is gone. */
export function coverPage(close: () => void): () => void {
  const cover: Cover = { close }
  covers.push(cover)
  void inTurn(tidy)
  return () => {
    covers = covers.filter((other) => other !== cover)
    void inTurn(tidy)
  }
}

/** Lets a step back close what covers the page while it is open. It may ask first, and stay. */
export function useCover(open: Ref<boolean>, close: () => void = () => (open.value = false)): void {
  watch(open, (isOpen, _, onCleanup) => isOpen && onCleanup(coverPage(close)), { immediate: true })
}

/**
 * Handed over when the application starts, before the router listens to the history: it hears only of the steps that lead
 * to another page.
 */
export function connectCovers(to: Router): void {
  router = to
  shown = pageBelow(present())
  const entries = to.options.history
  const plain = { ...entries }

  entries.listen = (tell) =>
    plain.listen((address, from, step) => {
      const { position } = present()
      const isShown = pageBelow(present()) === shown
      const { fullPath } = to.currentRoute.value
      // a window may have changed the filters of its page
      if (isShown && to.resolve(address).fullPath !== fullPath) entries.replace(fullPath)
      if (ownStep === 'silent') return
      if (!ownStep) {
        const top = covers.filter(({ entry = Infinity }) => entry > position).at(-1)
        top?.close()
        void inTurn(tidy)
        if (top || (isShown && !goal)) return
      }
      ownStep = undefined
      goal = { address, position }
      tell(address, from, step)
    })
  entries.go = (steps, tells = true) => {
    // the router takes back a step that was refused, which may have been done already
    if (!tells) return void inTurn(() => goTo(shown))
    ownStep = 'told'
    plain.go(steps)
  }

  to.beforeResolve(async (next, from) => {
    if (isGoal(next)) await inTurn(() => goTo(goal!.position))
    else await (next.path === from.path ? inTurn(tidy) : uncover())
  })
  to.afterEach((next, from, failure) => {
    if (!failure || isGoal(next)) goal = undefined
    if (!failure) {
      shown = pageBelow(present())
      if (next.path !== from.path) covers = covers.filter(({ entry = 0 }) => entry <= shown)
    }
    void inTurn(tidy)
  })
  to.onError((_, next) => {
    if (isGoal(next)) goal = undefined
  })
}
