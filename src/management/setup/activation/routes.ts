/*
 * Describes the list of quotations and the steps of an activation. The steps are nested below the
 * wrapper, so the uuid stays in the address throughout, as in activation/<uuid>/data/properties.
 * The pages for the data of the school are borrowed from its own area and get names of their own
 * here.
 */
import type { RouteRecordRaw } from 'vue-router'
import { management, partOfManagement } from '../../managementGuard'

/**
 * Shared by the steps. Those that need more spread it into a new object, so that
 * switchManagementData does not reach the others.
 */
const step = { middleware: management, group: 'school-quotations' }

/** How sales staff turn a quotation into a school. */
export const activationRoutes: RouteRecordRaw[] = [
  {
    path: 'school-quotations/:uuid?',
    name: 'tt-management-school-quotations',
    // One page for both addresses: school-quotations alone, and with the uuid of one quotation.
    component: () => import('./pages/SchoolsQuotations.vue'),
    meta: { middleware: partOfManagement, group: 'school-quotations' },
  },
  {
    path: 'activation/:uuid',
    name: 'school-activation-wrapper',
    // Vue Router merges this meta into that of the steps, so ownHeading holds for them as well.
    component: () => import('./pages/SchoolActivationWrapper.vue'),
    meta: { ...step, ownHeading: true },
    children: [
      {
        path: 'details',
        name: 'school-activation-details',
        component: () => import('./pages/SchoolActivation.vue'),
        meta: step,
      },
      {
        path: 'data',
        name: 'school-activation-school-data-wrapper',
        component: () => import('../school/pages/SchoolDataWrapper.vue'),
        meta: step,
        children: [
          {
            path: 'properties',
            name: 'school-activation-properties',
            component: () => import('../school/pages/SchoolSettings.vue'),
            meta: { ...step, switchManagementData: true },
          },
          {
            path: 'auth-drivers',
            name: 'school-activation-auth',
            component: () => import('../school/pages/AuthenticationDriver.vue'),
            meta: { ...step, switchManagementData: true },
          },
          {
            path: 'activation-done',
            name: 'school-activation-done',
            component: () => import('./pages/SchoolActivationDone.vue'),
            meta: { ...step, switchManagementData: true },
          },
        ],
      },
    ],
  },
]
