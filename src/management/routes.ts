/*
 * Puts the pages of the areas below one wrapper, whose path says which school is meant. The paths
 * of the areas are relative to it, and Vue Router merges the meta of the wrapper into theirs, so a
 * child repeats only what it changes.
 */
import type { RouteRecordRaw } from 'vue-router'
import { classbookRoutes } from './classbook/routes'
import { management } from './managementGuard'
import { rolesRoutes } from './roles/routes'
import { setupRoutes } from './setup/routes'
import { timetableRoutes } from './timetable/routes'
import { userRoutes } from './users/routes'

/** The administration of one school. Each area says itself which pages it has. */
export const managementRoutes: RouteRecordRaw[] = [
  {
    path: '/management/:schoolUuid',
    name: 'tt-management-wrapper',
    component: () => import('./shell/AdministrationWrapper.vue'),
    redirect: { name: 'school-stats' },
    meta: { middleware: management, switchManagementData: true, enableSwReload: true, texts: 'management' },
    children: [
      {
        path: 'school-stats',
        name: 'school-stats',
        // The wrapper redirects here by name, so a new name has to be changed there too.
        component: () => import('./start/pages/Overview.vue'),
        meta: { middleware: management, group: 'statistics' },
      },
      ...userRoutes,
      ...rolesRoutes,
      ...timetableRoutes,
      ...classbookRoutes,
      ...setupRoutes,
    ],
  },
]
