import type { ComputedRef, InjectionKey } from 'vue'

/** The `KivoForm` around something, which may stand elsewhere on the page, as the buttons in the footer of a modal do. */
export const formAround: InjectionKey<{
  id: ComputedRef<string>
  /** in which it is, if any */
  modal: unknown
}> = Symbol('form')
