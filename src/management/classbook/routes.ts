import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { unbuilt } from '@/core/routing/unbuilt'

const signedIn = [authGuard]

export const classbookRoutes: RouteRecordRaw[] = [
  {
    path: 'absence-categories',
    name: 'management-absence-categories',
    component: unbuilt,
    meta: { middleware: signedIn, group: 'absence-categories' },
    children: [
      {
        path: ':absenceTypeId?',
        name: 'management-absence-categories-details',
        component: unbuilt,
        meta: { group: 'absence-categories' },
      },
    ],
  },
  {
    path: 'exports/:classbook',
    name: 'management-exports',
    component: () => import('./exports/Exports.vue'),
    meta: { middleware: signedIn, group: 'exports' },
  },
]
