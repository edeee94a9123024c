import type { ComputedRef, InjectionKey } from 'vue'

/** The id by which a modal finds its title, for headers that bring a title of their own. */
export const modalTitle: InjectionKey<ComputedRef<string>> = Symbol('modal title')
