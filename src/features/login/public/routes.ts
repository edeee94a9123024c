import type { RouteRecordRaw } from 'vue-router'
import { unbuilt } from '@/core/routing/unbuilt'
import { brandingIntoQuery, timetableProviderAuthReturn, toIdentityService } from './forwarding'

const meta = { isPublic: true }
const component = () => import('../shared/NotFoundPage.vue')

/** Other builds do without them. */
const developerRoutes: RouteRecordRaw[] = [
  { path: '/sample/school', name: 'sample-schools', component: unbuilt, meta },
  {
    path: '/sample/build',
    name: 'sample-schools-generation-main',
    component: unbuilt,
    meta,
    children: [
      { path: 'sample-school', name: 'sample-schools-generation', component: unbuilt },
      { path: 'data-sync', name: 'sample-schools-data-sync', component: unbuilt },
    ],
  },
]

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
  ...(import.meta.env.SAMPLE_SCHOOLS === 'true' ? developerRoutes : []),
]
