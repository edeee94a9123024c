import { onBeforeUnmount, onMounted, type Ref } from 'vue'

/** Tells when an element comes into view. `lookAgain` tells it too of one that never left. */
export function useSight(element: Ref<HTMLElement | null>, seen: () => void) {
  const observer = new IntersectionObserver((entries) => {
    if (entries.at(-1)!.isIntersecting) seen()
  })
  function lookAgain() {
    observer.disconnect()
    if (element.value) observer.observe(element.value)
  }
  onMounted(lookAgain)
  onBeforeUnmount(() => observer.disconnect())
  return lookAgain
}
