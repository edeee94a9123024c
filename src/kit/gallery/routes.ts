import type { RouteRecordRaw } from 'vue-router'

export const designSystemRoutes: RouteRecordRaw[] = [
  { path: '/design-system', name: 'design-system', component: () => import('./DesignWrapper.vue') },
]
