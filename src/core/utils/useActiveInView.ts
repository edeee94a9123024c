import { onMounted, watch } from 'vue'

/** A row that goes on beyond the edge of a small screen shows what is active in it, from the start and after a change. */
export function useActiveInView(row: () => HTMLElement | null | undefined, active: () => unknown): void {
  const show = () => {
    const element = row()
    const target = element?.querySelector<HTMLElement>('.active, [aria-current]')
    if (target) element!.scrollLeft = target.offsetLeft - element!.offsetLeft - 16
  }
  onMounted(show)
  watch(active, show, { flush: 'post' })
}
