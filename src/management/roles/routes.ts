/*
 * Gives the router the pages for roles, policies and channels, which the management wrapper takes
 * in as its children. The paths therefore have no leading slash: "roles" ends up at
 * /management/<schoolUuid>/roles. Pages are loaded by dynamic import, when somebody first goes
 * there.
 */
import type { RouteRecordRaw } from 'vue-router'
import { management, partOfManagement } from '../managementGuard'

export const rolesRoutes: RouteRecordRaw[] = [
  {
    path: 'submit-query',
    name: 'submit-query',
    component: () => import('./pages/QueryNotification.vue'),
    meta: { middleware: management, switchManagementData: true },
  },
  {
    path: 'roles',
    name: 'tt-management-roles',
    component: () => import('./pages/Roles.vue'),
    meta: { middleware: partOfManagement },
    children: [
      {
        path: ':roleId?',
        name: 'management-roles-details',
        // The id may be missing, so the bare path of the parent leads here too, with no role
        // named.
        component: () => import('./pages/RoleEdit.vue'),
        meta: { group: 'manage-roles' },
      },
    ],
  },
  {
    path: 'policies',
    name: 'management-policies',
    component: () => import('./pages/Policies.vue'),
    meta: { middleware: partOfManagement, group: 'policies' },
    children: [
      {
        path: ':actor?',
        name: 'management-policies-details',
        component: () => import('./pages/PolicyEdit.vue'),
        meta: { group: 'policies' },
      },
    ],
  },
  {
    path: 'channels',
    name: 'tt-management-channels',
    component: () => import('./pages/GroupList.vue'),
    meta: { middleware: partOfManagement, group: 'channels' },
  },
  // its settings have a screen of their own
  {
    path: 'channels/:id/:view?',
    name: 'tt-management-channels-edit',
    // The view may be missing as well: channels/7 is passed on with its id and no view.
    redirect: ({ params: { id, view } }) => ({ name: 'edit-channel-general', params: { id, view } }),
  },
]
