import type { RouteMeta, RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { unbuilt } from '@/core/routing/unbuilt'

const meta: RouteMeta = { middleware: [authGuard], group: 'users', texts: 'management' }

export const userListRoutes: RouteRecordRaw[] = [
  {
    path: '/users',
    name: 'users',
    component: unbuilt,
    meta: {
      ...meta,
      layout: 'kivo',
      headerText: 'global.headers.user_management',
      iconUsers: 'icon-user-settings',
      transitionPoint: 1,
    },
  },
  { path: '/users/:id/roles', name: 'existing-user-roles', component: unbuilt, meta },
  { path: '/users/:id/permissions', name: 'existing-user-permissions', component: unbuilt, meta },
]
