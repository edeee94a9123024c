import { inject, provide, type InjectionKey, type ShallowRef } from 'vue'

type Outlet = Readonly<ShallowRef<HTMLElement | null>>

const outlets: InjectionKey<{ actions: Outlet; foot: Outlet }> = Symbol('outlets')

/** The frame says where it shows what a page wants beside its title and at the lower edge. */
export const provideOutlets = (actions: Outlet, foot: Outlet) => provide(outlets, { actions, foot })

/** Without such a frame, as in the wizard for new schools, a page shows them in its own place. */
export const useOutlets = () => inject(outlets, undefined)
