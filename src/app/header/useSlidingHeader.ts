import { onBeforeUnmount, onMounted, ref, toValue, type MaybeRefOrGetter } from 'vue'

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
  onMounted(() => addEventListener('scroll', follow, { passive: true }))
  onBeforeUnmount(() => removeEventListener('scroll', follow))
  return hidden
}
