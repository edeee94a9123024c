import { computed, inject, provide, ref, shallowRef, watch, type InjectionKey, type Ref } from 'vue'

interface ModalFooter {
  element: Ref<HTMLElement | null>
  /** Says that there is something to show, and returns how to take that back. */
  fill: () => () => void
}
const key: InjectionKey<ModalFooter> = Symbol('modal footer')

/** Notices leave this much room at the lower edge of a phone. */
function tellHeight(portal: HTMLElement): () => void {
  const { style } = document.documentElement
  const observer = new ResizeObserver(() =>
    style.setProperty('--kv-footer-h', `${portal.parentElement?.offsetHeight ?? 0}px`),
  )
  observer.observe(portal)
  return () => {
    observer.disconnect()
    style.removeProperty('--kv-footer-h')
  }
}

/** The footer of a modal, which parts of its body may fill. */
export function provideModalFooter() {
  const element = shallowRef<HTMLElement | null>(null)
  watch(element, (portal, _, onCleanup) => portal && onCleanup(tellHeight(portal)))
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
