import { onBeforeUnmount, onMounted, onUpdated, shallowRef, type Ref } from 'vue'
import { same } from '@/core/utils/same'

/**
 * The heights of all elements in a box that have a `data-key`, measured anew whenever the box is drawn again or changes
 * its size, as when letters or pictures come late. They are told when they are others, or belong to something else.
 */
export function useHeights(
  box: Readonly<Ref<HTMLElement | null>>,
  changed: (heights: Record<string, number>) => void,
  of: () => unknown = () => undefined,
) {
  const heights = shallowRef<Record<string, number>>({})
  let measuredOf: unknown
  function measure() {
    const measured = [...(box.value?.querySelectorAll<HTMLElement>('[data-key]') ?? [])].map(
      (element) => [element.dataset['key']!, element.getBoundingClientRect().height] as const,
    )
    const next = Object.fromEntries(measured)
    if (measuredOf === of() && same(next, heights.value)) return
    measuredOf = of()
    heights.value = next
    changed(next)
  }
  const observer = new ResizeObserver(measure)
  onMounted(() => {
    observer.observe(box.value!)
    measure()
  })
  onUpdated(measure)
  onBeforeUnmount(() => observer.disconnect())
}
