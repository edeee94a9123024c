import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { unbuilt } from '@/core/routing/unbuilt'
import { management } from '../../managementGuard'

const signedIn = [authGuard]

/** How sales staff turn a quotation into a school. */
export const activationRoutes: RouteRecordRaw[] = [
  {
    path: 'school-quotations/:uuid?',
    name: 'tt-management-school-quotations',
    component: unbuilt,
    meta: { middleware: signedIn, group: 'school-quotations' },
  },
  {
    path: 'activation/:uuid',
    name: 'school-activation-wrapper',
    component: unbuilt,
    meta: { middleware: management, group: 'school-quotations' },
    children: [
      {
        path: 'details',
        name: 'school-activation-details',
        component: unbuilt,
        meta: { middleware: management, group: 'school-quotations' },
      },
      {
        path: 'data',
        name: 'school-activation-school-data-wrapper',
        component: unbuilt,
        meta: { middleware: management, group: 'school-quotations' },
        children: [
          {
            path: 'properties',
            name: 'school-activation-properties',
            component: unbuilt,
            meta: { middleware: management, group: 'school-quotations', switchManagementData: true },
          },
          {
            path: 'auth-drivers',
            name: 'school-activation-auth',
            component: unbuilt,
            meta: { middleware: management, group: 'school-quotations', switchManagementData: true },
          },
          {
            path: 'activation-done',
            name: 'school-activation-done',
            component: unbuilt,
            meta: { middleware: management, group: 'school-quotations', switchManagementData: true },
          },
        ],
      },
    ],
  },
]
