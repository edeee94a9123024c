import type { ComputedRef, InjectionKey } from 'vue'

/** By which a button finds its form when it stands elsewhere on the page, as in the footer of a modal. */
export const formIdKey: InjectionKey<ComputedRef<string>> = Symbol('form id')
