import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { unbuilt } from '@/core/routing/unbuilt'
import { management } from '../managementGuard'

const signedIn = [authGuard]
const planner = { switchManagementData: true }

export const onboardingRoutes: RouteRecordRaw[] = [
  {
    path: '/onboarding/:schoolUuid',
    name: 'onboarding-wrapper',
    component: unbuilt,
    meta: { middleware: management, ...planner, texts: 'management' },
    children: [
      {
        path: 'start',
        name: 'onboarding-start',
        component: unbuilt,
        meta: { ...planner, step: 0, ignoreWrapper: true },
      },
      {
        path: 'school-data',
        name: 'onboarding-school-data-wrapper',
        component: unbuilt,
        meta: { ...planner, group: 'school' },
        children: [
          {
            path: 'edit-school',
            name: 'onboarding-edit-school',
            component: unbuilt,
            meta: {
              ...planner,
              step: 1,
              onboarding: true,
              onboardingHeader: 'onboarding.schoolData.header',
              hint: 'onboarding.schoolData.hint',
              video: { url: 'onboarding.schoolData.video', forceOpen: true },
            },
          },
          {
            path: 'edit-school-billing',
            name: 'onboarding-edit-school-billing',
            component: unbuilt,
            meta: {
              ...planner,
              step: 2,
              onboarding: true,
              onboardingHeader: 'onboarding.schoolData.header',
              video: { url: 'onboarding.schoolData.video', forceOpen: true },
            },
          },
        ],
      },
      {
        path: 'web-interface',
        name: 'onboarding-web-interface-wrapper',
        component: unbuilt,
        meta: { ...planner, middleware: management },
        children: [
          {
            path: 'automatic-upload',
            name: 'onboarding-web-interface-auto',
            component: unbuilt,
            meta: {
              ...planner,
              step: 2,
              onboarding: true,
              onboardingHeader: 'onboarding.webInterface.header',
              hint: 'onboarding.webInterface.hint',
              video: { url: 'onboarding.webInterface.video', forceOpen: true },
              preventScrollTop: true,
            },
          },
          {
            path: 'upload',
            name: 'onboarding-web-interface',
            component: unbuilt,
            meta: {
              ...planner,
              step: 2,
              onboarding: true,
              onboardingHeader: 'onboarding.webInterfaceAuto.header',
              hint: 'onboarding.webInterfaceAuto.hint',
              video: { url: 'onboarding.webInterfaceAuto.video' },
              preventScrollTop: true,
            },
          },
        ],
      },
      {
        path: 'users',
        name: 'generate-users-wrapper',
        component: unbuilt,
        children: [
          {
            path: 'import',
            name: 'onboarding-import-users',
            component: unbuilt,
            meta: {
              ...planner,
              step: 3,
              skipHistory: true,
              onboarding: true,
              onboardingHeader: 'onboarding.generateUsers.header',
              hint: 'onboarding.generateUsers.hint',
              video: { url: 'onboarding.generateUsers.video', forceOpen: true },
              preventScrollTop: true,
            },
          },
          {
            path: 'generate',
            name: 'onboarding-generate-users',
            component: unbuilt,
            meta: {
              ...planner,
              step: 3,
              skipHistory: true,
              onboarding: true,
              onboardingHeader: 'onboarding.generateUsersManual.header',
              hint: 'onboarding.generateUsersManual.hint',
              video: { url: 'onboarding.generateUsersManual.video' },
              preventScrollTop: true,
            },
          },
          {
            path: 'user-upload-success',
            name: 'onboarding-user-upload-success',
            component: unbuilt,
            meta: { ...planner, onboarding: true, hint: 'onboarding.generateUserSuccess.hint' },
          },
        ],
      },
      {
        path: 'basedata/:entity',
        name: 'onboarding-basedata',
        component: unbuilt,
        meta: {
          ...planner,
          onboarding: true,
          hint: 'onboarding.ManagementData.hint',
          video: { url: 'onboarding.ManagementData.video', forceOpen: true },
        },
      },
      {
        path: 'book-call',
        name: 'onboarding-book-call',
        component: unbuilt,
        meta: {
          ...planner,
          ignoreWrapper: false,
          hint: 'onboarding.book_call.hint',
          video: { url: 'onboarding.book_call.video', forceOpen: true },
        },
      },
    ],
  },
  {
    path: '/onboarding-success',
    name: 'onboarding-success',
    component: unbuilt,
    meta: { ...planner, video: { url: 'onboarding.summary.video' }, texts: 'management' },
  },
]

export const setupRoutes: RouteRecordRaw[] = [
  {
    path: 'grade-upgrade',
    name: 'school-grade-upgrade',
    component: unbuilt,
    meta: { middleware: management, group: 'school-year-change-type', switchManagementData: true },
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
]
