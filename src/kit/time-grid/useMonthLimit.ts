import { onBeforeUnmount, onMounted, ref, watch, type Ref } from 'vue'
import { textScale } from '@/core/utils/textSize'

const captionHeight = 26
const lineHeight = 20

/** How many lines a day of the month has room for, with one more for what does not fit. Below 0 there is no room. */
export function useMonthLimit(grid: Readonly<Ref<HTMLElement | null>>, isMonth: Readonly<Ref<boolean>>) {
  const limit = ref(-1)
  let timer: ReturnType<typeof setTimeout>

  function measure(): void {
    const month = grid.value?.querySelector('.time-grid-month')
    // to measure takes time, which weeks and days have better use for
    if (!month) return
    const height = month.scrollHeight / 6 / textScale()
    if (height) limit.value = Math.floor((height - captionHeight) / lineHeight) - 1
  }
  // while a window is drawn larger, it tells every step
  const observer = new ResizeObserver(() => {
    clearTimeout(timer)
    timer = setTimeout(measure, 250)
  })
  onMounted(() => {
    measure()
    if (grid.value) observer.observe(grid.value)
  })
  watch(isMonth, measure, { flush: 'post' })
  onBeforeUnmount(() => {
    clearTimeout(timer)
    observer.disconnect()
  })
  return limit
}
