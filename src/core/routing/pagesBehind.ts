import type { Router } from 'vue-router'
import { pagePosition } from './covers'

type Page = Pick<ReturnType<Router['resolve']>, 'name' | 'path'>

/** by their position in the history; after a reload only the one before is known */
let pages: Page[] = []

export function notePages(router: Router): void {
  pages = []
  router.afterEach((page, _, failure) => {
    if (failure) return
    const position = pagePosition()
    const { back } = router.options.history.state
    if (typeof back === 'string') pages[position - 1] ??= router.resolve(back)
    pages[position] = page
  })
}

/** How many steps back the last such page lies. None when there is none. */
export function stepsBackTo(isWanted: (page: Page) => boolean): number {
  const here = pagePosition()
  const position = pages.slice(0, here).map(isWanted).lastIndexOf(true)
  return position < 0 ? 0 : here - position
}
