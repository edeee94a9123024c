/*
 * Declares the monitor's public route, whose page is loaded when somebody visits it.
 */
import type { RouteRecordRaw } from 'vue-router'

export const monitorRoutes: RouteRecordRaw[] = [
  {
    path: '/monitor/view',
    name: 'monitor',
    component: () => import('./pages/MonitorWrapper.vue'),
    meta: { isPublic: true, middleware: [], enableSwHotReload: true },
  },
]
