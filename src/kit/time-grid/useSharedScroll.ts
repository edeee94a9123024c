import { onMounted, watch, type Ref } from 'vue'

interface Wishes {
  /** told apart by their start */
  pages: () => string[]
  /** where a new page stands */
  start?: () => number
  scrolled: (top: number) => void
}

/** Keeps the pages at the same hours, so that a swipe shows what the finger left. */
export function useSharedScroll(grid: Readonly<Ref<HTMLElement | null>>, { pages, start, scrolled }: Wishes) {
  let top = 0
  const hours = () => [...(grid.value?.querySelectorAll('.time-grid-hours') ?? [])]
  const moveAll = () => hours().forEach((page) => (page.scrollTop = top))

  function restart(): void {
    top = start?.() ?? top
    moveAll()
    // a short page stands higher than it was told
    top = hours()[0]?.scrollTop ?? top
  }
  // to move a page takes time, and a new one stands at its beginning by itself
  onMounted(() => start && restart())
  watch(() => pages().join(), restart, { flush: 'post' })

  return ({ target }: Event) => {
    if (!(target instanceof Element) || !target.matches('.time-grid-hours') || !target.closest('.active-slide')) return
    if (target.scrollTop === top) return
    top = target.scrollTop
    moveAll()
    scrolled(top)
  }
}
