import { onBeforeUnmount, onMounted, ref } from 'vue'

/** Spreads the first drawing of heavy parts over the frames that follow: `v-if="defer(2)"` waits for the second. */
export function useDefer(levels = 10) {
  const displayPriority = ref(0)
  let frame = 0

  const next = () => {
    if (displayPriority.value === levels) return
    frame = requestAnimationFrame(() => {
      displayPriority.value++
      next()
    })
  }
  onMounted(next)
  onBeforeUnmount(() => cancelAnimationFrame(frame))

  return (level: number) => displayPriority.value >= level
}
