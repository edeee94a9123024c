import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'

/** Closer to the end than this, in pixels, one follows what comes. */
const near = 100

/** The first row that is not above the edge. The rows stand below each other. */
function firstVisible(rows: ArrayLike<Element>, edge: number): Element | undefined {
  let [low, high] = [0, rows.length]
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
  let held: { row: Element; top: number } | undefined

  /** in pixels */
  const distanceFromEnd = () => -(area.value?.scrollTop ?? 0)
  const distanceFromStart = () =>
    area.value ? area.value.scrollHeight - area.value.clientHeight + area.value.scrollTop : 0

  function remember() {
    isNearEnd.value = distanceFromEnd() < near
    held = undefined
    if (!area.value || isNearEnd.value) return
    const { top: edge } = area.value.getBoundingClientRect()
    const piece = firstVisible(area.value.querySelectorAll('[data-piece]'), edge)
    const row = piece && firstVisible(piece.querySelectorAll('[data-row]'), edge)
    if (row) held = { row, top: row.getBoundingClientRect().top }
  }

  /** Runs after the layout and before anything is painted. */
  function restore() {
    if (!area.value || !held?.row.isConnected) return
    const moved = held.row.getBoundingClientRect().top - held.top
    if (moved) area.value.scrollTop += moved
  }

  const observer = new ResizeObserver(restore)
  onMounted(() => content.value && observer.observe(content.value))
  onBeforeUnmount(() => observer.disconnect())

  const scrollToEnd = (smooth = false) => area.value?.scrollTo({ top: 0, behavior: smooth ? 'smooth' : 'instant' })

  return { isNearEnd, distanceFromStart, remember, scrollToEnd }
}
