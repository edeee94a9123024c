import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { unbuilt } from '@/core/routing/unbuilt'
import { managementGuard } from './managementGuard'

const signedIn = [authGuard]
const management = [authGuard, managementGuard]

export const managementRoutes: RouteRecordRaw[] = [
  {
    path: '/management/:schoolUuid',
    name: 'tt-management-wrapper',
    component: unbuilt,
    meta: { middleware: management, switchManagementData: true, enableSwReload: true, texts: 'management' },
    children: [
      {
        path: 'timetable/:entity/:id',
        name: 'management-timetable',
        component: unbuilt,
        meta: { middleware: management, group: 'timetable', switchManagementData: true },
      },
      {
        path: 'web-interface',
        name: 'web-interface-wrapper',
        component: unbuilt,
        meta: { middleware: management, group: 'web-interface-wrapper', switchManagementData: true },
        children: [
          {
            path: 'upload',
            name: 'school-timetable-web-interface',
            component: unbuilt,
            meta: { group: 'web-interface' },
          },
          {
            path: 'automatic-upload',
            name: 'school-timetable-web-interface-auto',
            component: unbuilt,
            meta: { group: 'web-interface' },
          },
          {
            path: 'status',
            name: 'school-timetable-web-interface-status',
            component: unbuilt,
            meta: { group: 'school-timetable-web-interface-status' },
          },
        ],
      },
      {
        path: 'advanced-timetable',
        name: 'advanced-timetable-planner',
        component: unbuilt,
        meta: { middleware: management, group: 'advanced-timetable' },
      },
      {
        path: 'grade-upgrade',
        name: 'school-grade-upgrade',
        component: unbuilt,
        meta: { middleware: management, group: 'school-year-change-type', switchManagementData: true },
      },
      {
        path: 'school-stats',
        name: 'school-stats',
        component: unbuilt,
        meta: { middleware: management, group: 'statistics' },
      },
      {
        path: 'submit-query',
        name: 'submit-query',
        component: unbuilt,
        meta: { middleware: management, switchManagementData: true },
      },
      {
        path: 'basedata/:entity',
        name: 'tt-management-basedata',
        component: unbuilt,
        meta: { middleware: management, group: 'basedata', switchManagementData: true, preventScrollTop: true },
      },
      {
        path: 'user-creation-history',
        name: 'school-single-create-user-history',
        component: unbuilt,
        meta: { middleware: management, preventScrollTop: true },
      },
      {
        path: 'upload',
        name: 'school-single-upload',
        component: unbuilt,
        meta: { middleware: management, group: 'school-upload', switchManagementData: true },
      },
      {
        path: 'years',
        name: 'school-years',
        component: unbuilt,
        meta: { middleware: management, switchManagementData: true },
      },
      {
        path: 'school-additional-content',
        name: 'school-additional-content',
        component: unbuilt,
        meta: {
          middleware: management,
          group: 'additional-content',
          switchManagementData: true,
          preventScrollTop: true,
        },
      },
      {
        path: 'periods/schoolyears/:schoolyear?',
        name: 'tt-management-timetable-periods',
        component: unbuilt,
        meta: { middleware: signedIn, group: 'periods', preventScrollTop: true },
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
        path: 'absence-categories',
        name: 'management-absence-categories',
        component: unbuilt,
        meta: { middleware: signedIn, group: 'absence-categories' },
        children: [
          {
            path: ':absenceTypeId?',
            name: 'management-absence-categories-details',
            component: unbuilt,
            meta: { group: 'absence-categories' },
          },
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
        path: 'exports/:classbook',
        name: 'management-exports',
        component: unbuilt,
        meta: { middleware: signedIn, group: 'exports' },
      },
      {
        path: 'users',
        name: 'tt-management-users-wrapper',
        component: unbuilt,
        meta: { middleware: management, group: 'users' },
        children: [
          {
            path: 'users',
            name: 'tt-management-users',
            component: unbuilt,
            meta: { middleware: management, group: 'users', preventScrollTop: true },
          },
          {
            path: 'deleted-users',
            name: 'tt-management-users-deleted',
            component: unbuilt,
            meta: { middleware: signedIn, group: 'users' },
          },
          {
            path: 'deletion-pending-users',
            name: 'tt-management-users-deletion-pending',
            component: unbuilt,
            meta: { middleware: management, group: 'users' },
          },
          {
            path: 'deletion-request-users',
            name: 'tt-management-users-deletion-request',
            component: unbuilt,
            meta: { middleware: management, group: 'users' },
          },
          {
            path: 'archived-users',
            name: 'tt-management-users-archived',
            component: unbuilt,
            meta: { middleware: management, group: 'users' },
          },
        ],
      },
      {
        path: 'channels',
        name: 'tt-management-channels',
        component: unbuilt,
        meta: { middleware: signedIn, group: 'channels' },
      },
      {
        path: 'channels/:id/:view?',
        meta: { middleware: signedIn },
        children: [{ path: '', name: 'tt-management-channels-edit', component: unbuilt }],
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
        path: 'school-data',
        name: 'school-data-wrapper',
        component: unbuilt,
        meta: { middleware: signedIn, group: 'school' },
        children: [
          {
            path: 'edit-school',
            name: 'edit-school',
            component: unbuilt,
            meta: { middleware: management, group: 'school', switchManagementData: true },
          },
          {
            path: 'edit-settings',
            name: 'edit-settings',
            component: unbuilt,
            meta: { middleware: management, group: 'school', switchManagementData: true },
          },
          {
            path: 'authentication-driver',
            name: 'authentication-driver',
            component: unbuilt,
            meta: { middleware: management, group: 'school', switchManagementData: true },
          },
          {
            path: 'edit-school-billing',
            name: 'edit-school-billing',
            component: unbuilt,
            meta: { middleware: management, group: 'school', switchManagementData: true },
          },
        ],
      },
      {
        path: 'generate-users',
        name: 'generate-users',
        component: unbuilt,
        meta: { middleware: management, group: 'generate-users', switchManagementData: true },
        children: [
          {
            path: 'upload',
            name: 'generate-users-upload',
            component: unbuilt,
            meta: { group: 'generate-users', preventScrollTop: true },
          },
          {
            path: 'manual',
            name: 'generate-users-manual',
            component: unbuilt,
            meta: { group: 'generate-users', preventScrollTop: true },
          },
        ],
      },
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
    ],
  },
]
