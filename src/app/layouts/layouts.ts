import { shallowReactive, type Component } from 'vue'
import type { RouteMeta } from 'vue-router'
import Default from './Default.vue'

type Name = NonNullable<RouteMeta['layout']>

const loaders: Record<Name, () => Promise<{ default: Component }>> = {
  kivo: () => import('./Kivo.vue'),
  KivoWithScrollContainer: () => import('./KivoWithScrollContainer.vue'),
  KivoAuthenticator: () => import('./KivoAuthenticator.vue'),
}
const loaded = shallowReactive<Partial<Record<Name, Component>>>({})

export const layoutOf = ({ layout }: RouteMeta) => (layout && loaded[layout]) || Default

/** Fetches the frame of a screen. The sign-in needs no header, and a guest's phone need not load it. */
export async function loadLayout({ layout }: RouteMeta): Promise<void> {
  if (layout && !loaded[layout]) loaded[layout] = (await loaders[layout]()).default
}
