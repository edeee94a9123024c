import { ref } from 'vue'

/** How far a finger moves before it means a swipe, in pixels. */
const start = 10
/** how long the row takes to slide back */
const returning = 200

/** A finger that pulls a row to the right. Past the middle, letting go does something. The row needs `touch-action: pan-y`. */
export function useSwipe(done: () => void) {
  /** how far the row has moved, in pixels */
  const left = ref(0)
  /** from 0 to 1 at the middle of the row */
  const opacity = ref(0)
  const isSwiping = ref(false)
  /** What lies behind the row shows until it is back in its place. */
  const showSwipeBackground = ref(false)

  let from: { x: number; y: number; width: number } | undefined

  function touchstart(event: TouchEvent) {
    const { clientX: x, clientY: y } = event.touches[0]!
    from = event.touches.length === 1 ? { x, y, width: (event.currentTarget as HTMLElement).offsetWidth } : undefined
  }

  function touchmove(event: TouchEvent) {
    if (!from?.width) return
    const { clientX, clientY } = event.touches[0]!
    const distance = clientX - from.x
    if (!isSwiping.value) {
      // the page scrolls: this finger will not swipe any more
      if (Math.abs(clientY - from.y) > start) from = undefined
      if (!from || distance < start) return
      isSwiping.value = showSwipeBackground.value = true
    }
    left.value = Math.max(distance, 0)
    opacity.value = left.value / (from.width / 2)
  }

  function touchend() {
    const isFar = isSwiping.value && from && left.value / from.width >= 0.5
    touchcancel()
    if (isFar) done()
  }

  function touchcancel() {
    from = undefined
    isSwiping.value = false
    left.value = 0
    opacity.value = 0
    setTimeout(() => (showSwipeBackground.value = isSwiping.value), returning)
  }

  return { left, opacity, isSwiping, showSwipeBackground, touchstart, touchmove, touchend, touchcancel }
}
