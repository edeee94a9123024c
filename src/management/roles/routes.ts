import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { unbuilt } from '@/core/routing/unbuilt'
import { management } from '../managementGuard'

const signedIn = [authGuard]

export const rolesRoutes: RouteRecordRaw[] = [
  {
    path: 'submit-query',
    name: 'submit-query',
    component: unbuilt,
    meta: { middleware: management, switchManagementData: true },
  },
  {
    path: 'roles',
    name: 'tt-management-roles',
    component: unbuilt,
    meta: { middleware: signedIn },
    children: [
      { path: ':roleId?', name: 'management-roles-details', component: unbuilt, meta: { group: 'manage-roles' } },
    ],
  },
  {
    path: 'policies',
    name: 'management-policies',
    component: unbuilt,
    meta: { middleware: signedIn, group: 'policies' },
    children: [
      { path: ':actor?', name: 'management-policies-details', component: unbuilt, meta: { group: 'policies' } },
    ],
  },
  {
    path: 'channels',
    name: 'tt-management-channels',
    component: unbuilt,
    meta: { middleware: signedIn, group: 'channels' },
  },
  // its settings have a screen of their own
  {
    path: 'channels/:id/:view?',
    name: 'tt-management-channels-edit',
    redirect: ({ params: { id, view } }) => ({ name: 'edit-channel-general', params: { id, view } }),
  },
]
