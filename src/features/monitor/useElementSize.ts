import { onBeforeUnmount, ref, watch, type Ref } from 'vue'

/** The size of an element with its padding, in pixels: it changes with the window, and with what stands beside it. */
export function useElementSize(element: Readonly<Ref<HTMLElement | null>>) {
  const width = ref(0)
  const height = ref(0)
  const observer = new ResizeObserver(() => measure())
  function measure() {
    if (!element.value) return
    width.value = element.value.clientWidth
    height.value = element.value.clientHeight
  }
  watch(
    element,
    (present) => {
      observer.disconnect()
      if (present) observer.observe(present)
      measure()
    },
    { flush: 'post' },
  )
  onBeforeUnmount(() => observer.disconnect())
  return { width, height }
}
