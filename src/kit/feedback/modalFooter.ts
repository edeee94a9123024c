import { computed, inject, provide, ref, shallowRef, watch, type InjectionKey, type Ref } from 'vue'
import { tellHeight } from './footerHeight'

interface ModalFooter {
  element: Ref<HTMLElement | null>
  /** Says that there is something to show, and returns how to take that back. */
  fill: () => () => void
}
const key: InjectionKey<ModalFooter> = Symbol('modal footer')

/** The footer of a modal, which parts of its body may fill. */
export function provideModalFooter() {
  const element = shallowRef<HTMLElement | null>(null)
  watch(element, (portal, _, onCleanup) => portal && onCleanup(tellHeight(portal.parentElement!)))
  const fillings = ref(0)
  provide(key, {
    element,
    fill: () => {
      fillings.value++
      return () => void fillings.value--
    },
  })
  return { element, filled: computed(() => fillings.value > 0) }
}

export const useModalFooter = () => inject(key, null)
