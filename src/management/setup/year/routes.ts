/*
 * Maps the addresses of a school's change of year to pages, each loaded only when somebody first
 * goes there. All but the list of years take their guard and group from one shared object. The
 * steps of comparing users are children of a route with a type in its path, so the type stays in
 * the address from step to step, and each step has its number in its meta.
 */
import type { RouteRecordRaw } from 'vue-router'
import { management, partOfManagement } from '../../managementGuard'

/**
 * The group lets isTabOf mark one tab for all these pages, whatever their names. Routes with
 * further meta spread this object into a new one, since a key added here would reach the others
 * too.
 */
const change = { middleware: partOfManagement, group: 'school-year-change-type' }

/** How a school moves into its next year, and the years it has. */
export const schoolYearRoutes: RouteRecordRaw[] = [
  {
    path: 'grade-upgrade',
    name: 'school-grade-upgrade',
    component: () => import('../grades/pages/GradeUpgrade.vue'),
    meta: { ...change, switchManagementData: true },
  },
  {
    path: 'years',
    name: 'school-years',
    component: () => import('../grades/pages/SchoolYearsList.vue'),
    meta: { middleware: management, switchManagementData: true },
  },
  {
    path: 'school-year-change-validation',
    name: 'school-year-change-validation',
    component: () => import('./pages/SchoolYearChangeIntroSchoolyearCheckup.vue'),
    meta: change,
  },
  {
    path: 'instant-school-year-change',
    name: 'instant-school-year-change',
    component: () => import('./pages/SchoolYearChangeInstant.vue'),
    meta: change,
  },
  {
    path: 'school-year-change-type',
    name: 'school-year-change-type',
    component: () => import('./pages/SchoolYearChangeChooseType.vue'),
    meta: change,
  },
  {
    path: 'users-compare/:type/',
    name: 'school-year-change',
    // useYearsOfChange reads the type: "schoolyear-change" compares the current year with the
    // upcoming one, any other value takes the active year for both sides.
    component: () => import('./pages/SchoolYearChangeWrapper.vue'),
    meta: change,
    children: [
      {
        path: 'introduction',
        name: 'school-year-change-introduction',
        // useListOfChange comes back here by this name alone once the list has gone. The router
        // fills in the type from the present address.
        component: () => import('./pages/SchoolYearChangeIntro.vue'),
        meta: { ...change, step: 1 },
      },
      {
        path: 'remove-duplicated-users',
        name: 'remove-duplicated-users',
        component: () => import('./pages/SchoolYearChangeDuplicatedUsers.vue'),
        meta: { ...change, step: 2 },
      },
      {
        path: 'new-users-list',
        name: 'new-users-list',
        component: () => import('./pages/SchoolYearChangeNewUserList.vue'),
        meta: { ...change, step: 3 },
      },
      {
        path: 'auto-matches',
        name: 'auto-matches',
        component: () => import('./pages/SchoolYearChangeAutomaticallyMatchedUsers.vue'),
        meta: { ...change, step: 4 },
      },
      {
        path: 'confirm-graduates',
        name: 'confirm-graduates',
        // Shares step 4 with the automatic matches, so a step number does not identify a route.
        component: () => import('./pages/SchoolYearChangeConfirmGraduates.vue'),
        meta: { ...change, step: 4 },
      },
      {
        path: 'confirm-new-students',
        name: 'confirm-new-students',
        // The same component as for the graduates: Vue can keep its instance between the two
        // steps, so what differs has to follow the route and not be settled once in setup.
        component: () => import('./pages/SchoolYearChangeConfirmGraduates.vue'),
        meta: { ...change, step: 5 },
      },
      {
        path: 'summary',
        name: 'school-year-change-summary',
        component: () => import('./pages/SchoolYearChangeSummary.vue'),
        meta: { ...change, step: 6 },
      },
    ],
  },
]
