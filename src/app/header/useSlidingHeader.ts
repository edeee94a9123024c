import { ref, toValue, type MaybeRefOrGetter } from 'vue'
import { useListener } from '@/core/utils/useListener'

const offset = 40
const tolerance = 17

/** A header that leaves while one reads on, and returns as soon as one scrolls back. */
export function useSlidingHeader(stays: MaybeRefOrGetter<boolean>) {
  const hidden = ref(false)
  let last = 0

  function follow() {
    const top = Math.max(0, scrollY)
    if (toValue(stays) || top <= offset) hidden.value = false
    else if (Math.abs(top - last) <= tolerance) return
    else hidden.value = top > last
    last = top
  }
  useListener(window, 'scroll', follow, { passive: true })
  return hidden
}
