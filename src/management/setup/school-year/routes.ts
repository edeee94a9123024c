/*
 * Describes the routes around the change of a school year, for a parent to take in: the paths have
 * no leading slash and are appended to its own. Two of them load pages of their own, the rest
 * share one component. The screens under users-compare carry a step from 1 to 6. These are seven
 * screens, as auto-matches and confirm-graduates both have step 4, so a step alone does not tell
 * which screen is open.
 */
import type { RouteRecordRaw } from 'vue-router'
import { unbuilt } from '@/core/routing/unbuilt'
import { management } from '../../managementGuard'

/** How a school moves into its next year, and the years it has. */
export const schoolYearRoutes: RouteRecordRaw[] = [
  {
    path: 'grade-upgrade',
    name: 'school-grade-upgrade',
    // Given as a function, so the page is fetched only when somebody first goes there.
    component: () => import('../grades/pages/GradeUpgrade.vue'),
    meta: { middleware: management, group: 'school-year-change-type', switchManagementData: true },
  },
  {
    path: 'years',
    name: 'school-years',
    // Unlike the other routes here it has no group, so code that goes by the group does not count
    // the list of years among the screens of the change.
    component: () => import('../grades/pages/SchoolYearsList.vue'),
    meta: { middleware: management, switchManagementData: true },
  },
  {
    path: 'school-year-change-validation',
    name: 'school-year-change-validation',
    component: unbuilt,
    meta: { middleware: management, group: 'school-year-change-type' },
  },
  {
    path: 'instant-school-year-change',
    name: 'instant-school-year-change',
    component: unbuilt,
    meta: { middleware: management, group: 'school-year-change-type' },
  },
  {
    path: 'school-year-change-type',
    name: 'school-year-change-type',
    component: unbuilt,
    meta: { middleware: management, group: 'school-year-change-type' },
  },
  {
    path: 'users-compare/:type/',
    name: 'school-year-change',
    component: unbuilt,
    meta: { middleware: management, group: 'school-year-change-type' },
    children: [
      {
        path: 'introduction',
        name: 'school-year-change-introduction',
        component: unbuilt,
        meta: { middleware: management, group: 'school-year-change-type', step: 1 },
      },
      {
        path: 'remove-duplicated-users',
        name: 'remove-duplicated-users',
        component: unbuilt,
        meta: { middleware: management, group: 'school-year-change-type', step: 2 },
      },
      {
        path: 'new-users-list',
        name: 'new-users-list',
        component: unbuilt,
        meta: { middleware: management, group: 'school-year-change-type', step: 3 },
      },
      {
        path: 'auto-matches',
        name: 'auto-matches',
        component: unbuilt,
        meta: { middleware: management, group: 'school-year-change-type', step: 4 },
      },
      {
        path: 'confirm-graduates',
        name: 'confirm-graduates',
        component: unbuilt,
        meta: { middleware: management, group: 'school-year-change-type', step: 4 },
      },
      {
        path: 'confirm-new-students',
        name: 'confirm-new-students',
        component: unbuilt,
        meta: { middleware: management, group: 'school-year-change-type', step: 5 },
      },
      {
        path: 'summary',
        name: 'school-year-change-summary',
        component: unbuilt,
        meta: { middleware: management, group: 'school-year-change-type', step: 6 },
      },
    ],
  },
]
