/*
 * Declares the class book pages of the administration, each loaded on its first visit. Both use
 * `partOfManagement`, which also admits people with a single right over class books. The child
 * route renders nothing and merely carries the optional reason id for its parent.
 */
import type { RouteRecordRaw } from 'vue-router'
import { partOfManagement } from '../managementGuard'

export const classbookRoutes: RouteRecordRaw[] = [
  {
    path: 'absence-categories',
    name: 'management-absence-categories',
    component: () => import('./absence-types/AbsenceCategories.vue'),
    meta: { middleware: partOfManagement, group: 'absence-categories' },
    children: [
      {
        path: ':absenceTypeId?',
        name: 'management-absence-categories-details',
        // the page shows it beside the others
        component: { render: () => null },
        meta: { group: 'absence-categories' },
      },
    ],
  },
  {
    path: 'exports/:classbook',
    name: 'management-exports',
    component: () => import('./exports/Exports.vue'),
    meta: { middleware: partOfManagement, group: 'exports' },
  },
]
