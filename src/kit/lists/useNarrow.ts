import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'
import { textScale } from '@/core/utils/textSize'

/** A table with a few columns and buttons needs so much, at the usual size of text. */
const WIDTH = 680

/** Whether something has hardly more room than on a phone, as on a tablet beside the side bar of the administration. */
export function useNarrow(element: Readonly<Ref<HTMLElement | null>>): Readonly<Ref<boolean>> {
  const isNarrow = ref(false)
  const observer = new ResizeObserver(() => {
    const width = element.value?.clientWidth
    if (width) isNarrow.value = width / textScale() < WIDTH
  })
  onMounted(() => element.value && observer.observe(element.value))
  onBeforeUnmount(() => observer.disconnect())
  return isNarrow
}
