/*
 * Lays out the screens of the wizard as children of one wrapper, whose path carries the school.
 * The names matter more than the paths: steps.ts finds the step of a screen by its route name and
 * builds the way on from names alone. The router takes schoolUuid over from the present route, so
 * those targets need not give it. Meta is merged from parent to child, so a screen sees the
 * wrapper's fields unless it sets its own.
 */
import type { RouteRecordRaw } from 'vue-router'
import { management } from '../../managementGuard'

/**
 * Spread into the meta of the screens. Inside the wizard the wrapper would hand it down anyway,
 * but the last route has no parent to take it from.
 */
const planner = { switchManagementData: true }

/** The first steps of a new school, outside the frame of the administration. */
export const onboardingRoutes: RouteRecordRaw[] = [
  {
    path: '/onboarding/:schoolUuid',
    name: 'onboarding-wrapper',
    // This component stays while the children change, so what is known about the steps lives
    // through the whole way.
    component: () => import('./pages/OnboardingWrapper.vue'),
    meta: { middleware: management, ...planner, texts: 'management' },
    children: [
      {
        path: 'start',
        name: 'onboarding-start',
        // ignoreWrapper goes to no other screen, because meta passes from parents to children and
        // not between siblings.
        component: () => import('./pages/OnboardingStart.vue'),
        meta: { ...planner, step: 0, ignoreWrapper: true },
      },
      {
        path: 'school-data',
        name: 'onboarding-school-data-wrapper',
        component: () => import('../school/pages/SchoolDataWrapper.vue'),
        meta: { ...planner, group: 'school' },
        children: [
          {
            path: 'edit-school',
            name: 'onboarding-edit-school',
            // useOnboarding knows this screen by its name and asks for its film to stay closed on
            // arrival, although forceOpen is set.
            component: () => import('../school/pages/EditSchool.vue'),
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
            component: () => import('../school/pages/EditSchoolBilling.vue'),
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
        component: () => import('../../timetable/upload/TimetableUploaderWrapper.vue'),
        meta: { ...planner, middleware: management },
        children: [
          {
            path: 'automatic-upload',
            name: 'onboarding-web-interface-auto',
            // Stands first for TIMETABLE_UPDATED in steps.ts, so the wizard enters the step here.
            component: () => import('../../timetable/upload/TimetableUploaderAutomatic.vue'),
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
            // Belongs to the same step as the automatic way: from either screen the next step is
            // the same. Its film is offered but does not open by itself.
            component: () => import('../../timetable/upload/TimetableUploaderInterface.vue'),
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
        component: () => import('./pages/OnboardingGenerateUsersWrapper.vue'),
        children: [
          {
            path: 'import',
            name: 'onboarding-import-users',
            // With skipHistory nextStep replaces this entry instead of adding one, so going back
            // later does not end on the form. The "-users" in the name matters too: by it
            // useOnboarding picks another film for schools that plan here.
            component: () => import('../../users/pages/GenerateUsersUpload.vue'),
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
            component: () => import('../../users/pages/GenerateUsersManual.vue'),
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
            // Counts as part of USER_UPDATED, but whether one may pass is decided by the step
            // after it. Without skipHistory the way on adds an entry to the history.
            component: () => import('./pages/OnboardingUserUploadSuccess.vue'),
            meta: { ...planner, onboarding: true, hint: 'onboarding.generateUserSuccess.hint' },
          },
        ],
      },
      {
        path: 'basedata/:entity',
        name: 'onboarding-basedata',
        // entryOf fills in "teacher" for the entity, without which the router could not build this
        // path. Changing only the entity keeps the route name, so the way on is not blocked again.
        component: () => import('../../timetable/pages/Basedata.vue'),
        meta: {
          ...planner,
          onboarding: true,
          onboardingHeader: 'onboarding.ManagementData.header',
          hint: 'onboarding.ManagementData.hint',
          video: { url: 'onboarding.ManagementData.video', forceOpen: true },
        },
      },
      {
        path: 'book-call',
        name: 'onboarding-book-call',
        // From here the way leads to onboarding-success, whether COMPLETED is among the school's
        // steps or nothing follows.
        component: () => import('./pages/OnboardingBookCallToSupport.vue'),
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
    // Lies outside the wrapper, so it inherits no meta and names its texts itself. Coming here
    // takes the wizard down, which also clears the film it had chosen.
    component: () => import('./pages/OnboardingSummary.vue'),
    meta: { ...planner, video: { url: 'onboarding.summary.video' }, texts: 'management' },
  },
]
