/*
 * Declares the pages for one school: its additional content on its own, and four tabs inside a
 * common wrapper. The paths are relative, so the list has to be placed among the children of a
 * route that names the school.
 */
import type { RouteRecordRaw } from 'vue-router'
import { management, partOfManagement } from '../../managementGuard'

/**
 * Shared by the four tabs, so a change here reaches each of them.
 */
const tab = { middleware: management, group: 'school', switchManagementData: true }

/** What is known about a school, what it has switched on, and the material for it. */
export const schoolRoutes: RouteRecordRaw[] = [
  {
    path: 'school-additional-content',
    name: 'school-additional-content',
    // Loaded on the first visit, not with the route table.
    component: () => import('./pages/SchoolAdditionalContent.vue'),
    meta: {
      middleware: management,
      group: 'additional-content',
      switchManagementData: true,
      preventScrollTop: true,
    },
  },
  {
    path: 'school-data',
    name: 'school-data-wrapper',
    // The router merges `meta` from parent to child, so a tab's own `middleware` replaces this
    // one.
    component: () => import('./pages/SchoolDataWrapper.vue'),
    redirect: { name: 'edit-school' },
    meta: { middleware: partOfManagement, group: 'school' },
    children: [
      {
        path: 'edit-school',
        name: 'edit-school',
        component: () => import('./pages/EditSchool.vue'),
        meta: tab,
      },
      {
        path: 'edit-settings',
        name: 'edit-settings',
        component: () => import('./pages/SchoolSettings.vue'),
        meta: tab,
      },
      {
        path: 'authentication-driver',
        name: 'authentication-driver',
        component: () => import('./pages/AuthenticationDriver.vue'),
        meta: tab,
      },
      {
        path: 'edit-school-billing',
        name: 'edit-school-billing',
        component: () => import('./pages/EditSchoolBilling.vue'),
        meta: tab,
      },
    ],
  },
]
