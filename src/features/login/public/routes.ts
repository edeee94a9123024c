/*
 * Routes flagged `isPublic`: three whose guards send the browser elsewhere, the privacy and help
 * pages, and a catch-all. Vue Router ranks paths by how specific they are, so the catch-all takes
 * only what nothing else matches.
 */
import type { RouteRecordRaw } from 'vue-router'
import { brandingIntoQuery, timetableProviderAuthReturn, toIdentityService } from './forwarding'

const meta = { isPublic: true }
/**
 * A record without `redirect` needs a component. The forwarding routes borrow the not-found page,
 * which would appear if their guard let the visit through.
 */
const component = () => import('../shared/NotFoundPage.vue')

export const publicRoutes: RouteRecordRaw[] = [
  // the first three only send the browser elsewhere
  {
    path: '/idp/api/auth/:uuid',
    name: 'idp',
    component,
    beforeEnter: toIdentityService,
    meta: { ...meta, middleware: [] },
  },
  { path: '/webvirmo', name: 'webvirmo', component, beforeEnter: timetableProviderAuthReturn, meta },
  { path: '/api/auth/return', name: 'api-webvirmo', component, beforeEnter: timetableProviderAuthReturn, meta },
  {
    path: '/data-protection/:branding?',
    component: () => import('@/features/settings/shared/SettingsCopyright.vue'),
    beforeEnter: brandingIntoQuery,
    meta,
  },
  // By its address one gets to the help centre, which comes first.
  { path: '/help', name: 'login-start-help', component: () => import('./pages/StartHelp.vue'), meta },
  {
    path: '/help/problem',
    name: 'login-start-help-problem',
    component: () => import('./pages/StartHelpProblem.vue'),
    meta,
  },
  { path: '/:path(.*)*', name: 'not-found', component, meta },
]
