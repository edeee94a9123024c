import type { RouteRecordRaw } from 'vue-router'
import { unbuilt } from '../shared/unbuilt'

const meta = { isPublic: true }

export const publicRoutes: RouteRecordRaw[] = [
  { path: '/idp/api/auth/:uuid', name: 'idp', component: unbuilt, meta: { ...meta, middleware: [] } },
  { path: '/webvirmo', name: 'webvirmo', component: unbuilt, meta },
  { path: '/api/auth/return', name: 'api-webvirmo', component: unbuilt, meta },
  { path: '/data-protection/:branding?', component: unbuilt, meta },
  // By its address one gets to the help centre, which comes first.
  { path: '/help', name: 'login-start-help', component: unbuilt, meta },
  { path: '/help/problem', name: 'login-start-help-problem', component: unbuilt, meta },
  { path: '/:path(.*)*', name: 'not-found', component: () => import('../shared/NotFoundPage.vue'), meta },
]
