import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'

/** Closer to the end than this, in pixels, one follows what comes. */
const near = 100

const topOf = (element: Element) => element.getBoundingClientRect().top

/** The first row that is not above the edge. The rows stand below each other. */
function firstVisible(rows: ArrayLike<Element>, edge: number): Element | undefined {
  let low = 0
  let high = rows.length
  while (low < high) {
    const middle = (low + high) >> 1
    if (rows[middle]!.getBoundingClientRect().bottom > edge) high = middle
    else low = middle + 1
  }
  return rows[low]
}

/**
 * Keeps the message in its place that somebody reads, whatever comes before or after it. The area is laid out from its
 * end (`flex-direction: column-reverse`), so its position is 0 there and negative above. That alone keeps the end in
 * view, and the reader's place while older messages are added.
 */
export function useReadingPosition(area: Ref<HTMLElement | null>, content: Ref<HTMLElement | null>) {
  const isNearEnd = ref(true)
  let position = 0
  let held: { row: Element; top: number } | undefined
  /** The list glides to its end. To move it meanwhile would stop it on its way. */
  let isReturning = false

  function hold(frame: HTMLElement) {
    position = frame.scrollTop
    isNearEnd.value = -position < near
    isReturning &&= position < 0
    if (isReturning) return
    const edge = topOf(frame)
    const piece = isNearEnd.value ? undefined : firstVisible(frame.querySelectorAll('[data-piece]'), edge)
    const row = piece && firstVisible(piece.querySelectorAll('[data-row]'), edge)
    held = row && { row, top: topOf(row) }
  }

  function restore(frame: HTMLElement) {
    const moved = held?.row.isConnected ? topOf(held.row) - held.top : 0
    if (moved) frame.scrollTop += moved
    position = frame.scrollTop
  }

  function scrolled() {
    if (!area.value) return
    // the reader has moved the row by so much; by how much more it moved, a message did that came just now
    if (held) held.top -= area.value.scrollTop - position
    restore(area.value)
    hold(area.value)
  }

  const distanceFromStart = () =>
    area.value ? area.value.scrollHeight - area.value.clientHeight + area.value.scrollTop : 0

  function scrollToEnd(smooth = false) {
    if (!area.value) return
    isReturning = smooth && area.value.scrollTop < 0
    held = undefined
    area.value.scrollTo({ top: 0, behavior: smooth ? 'smooth' : 'instant' })
  }
  /** What took its real height on the way has moved the end. */
  const goOn = () => isReturning && scrollToEnd(true)
  /** The reader wants to be somewhere else. */
  function stay() {
    if (!isReturning || !area.value) return
    isReturning = false
    hold(area.value)
  }

  // runs after the layout and before anything is painted
  const observer = new ResizeObserver((changes) => {
    if (!area.value) return
    // a keyboard that comes up takes the end of the list with it
    if (changes.some(({ target }) => target === area.value)) hold(area.value)
    else restore(area.value)
  })
  onMounted(() => [area.value, content.value].forEach((element) => element && observer.observe(element)))
  onBeforeUnmount(() => observer.disconnect())

  return { isNearEnd, distanceFromStart, scrolled, scrollToEnd, goOn, stay }
}
