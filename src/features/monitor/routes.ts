import type { RouteRecordRaw } from 'vue-router'
import { unbuilt } from '@/core/routing/unbuilt'

export const monitorRoutes: RouteRecordRaw[] = [
  {
    path: '/monitor/view',
    name: 'monitor',
    component: unbuilt,
    meta: { isPublic: true, middleware: [], enableSwHotReload: true },
  },
]
