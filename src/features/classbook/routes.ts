/*
 * Declares the screens of a class book as one nested tree: a frame, in it the list of classes,
 * courses or users with the chosen one, and in that its tabs. Vue Router merges the `meta` of
 * nested records, so the two guards stand once on the frame and still reach each tab. A tab adds
 * the right it needs as `can`, which the permission guard reads from the merged `meta`.
 */
import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { classbookTrackingName } from './navigation/classbookTrackingName'
import { classbookPermissionGuard } from './shared/classbookPermissionGuard'

/**
 * Spread into the `meta` of the records that show a screen; those that only redirect or group
 * others go without it.
 */
const tracked = { routeNameForTracking: classbookTrackingName }

/**
 * The permission guard returns some of these routes by name, as plain strings, so a name changed
 * here has to be changed there too.
 */
export const classbookRoutes: RouteRecordRaw[] = [
  {
    path: '/classbooks/:classbook(\\d+)/overview/',
    // `authGuard` comes first in the list; the rights that the second guard looks up are stored
    // under the id of the signed-in user.
    component: () => import('./pages/ClassbookWrapper.vue'),
    meta: { middleware: [authGuard, classbookPermissionGuard] },
    children: [
      {
        path: '',
        name: 'classbook-overview',
        // the router would take what is missing from the screen that one leaves
        redirect: ({ params }) => ({ name: 'classbook-entity-details', params: { ...params, entity: '', id: '' } }),
      },
      {
        path: ':entity(grades|courses|users)?/details/:id(\\d+|all\\w+)?',
        // Entity and id are both optional, so `overview/details` matches as well, and the redirect
        // above leads there with two empty params. A tab without an id is sent back to it by the
        // guard.
        component: () => import('./pages/ClassbookEntityList.vue'),
        children: [
          {
            path: '',
            name: 'classbook-entity-details',
            // the frame opens the first tab that there is
            component: { render: () => null },
            meta: { ...tracked, enableSwReload: true },
          },
          {
            path: 'users',
            name: 'classbook-entity-details-users',
            // The right is checked only once rights are kept for this entity; until then the guard
            // lets the tab open.
            component: () => import('./pages/UsersWrapper.vue'),
            meta: { ...tracked, can: 'view-members' },
          },
          {
            path: 'entries',
            children: [
              {
                path: '',
                name: 'classbook-entity-details-entries',
                redirect: { name: 'classbook-entity-entries-classes' },
              },
              {
                path: 'entries',
                name: 'classbook-entity-entries-classes',
                // The `entries` record around this one has no component, so its children render in
                // the same RouterView as the other tabs.
                component: () => import('./pages/ChronicWrapper.vue'),
                meta: { ...tracked, can: 'view-entries' },
              },
              {
                path: 'notices',
                name: 'classbook-entity-entries-comments',
                component: () => import('./pages/NoticesWrapper.vue'),
                meta: { ...tracked, can: 'view-notices' },
              },
              {
                path: 'homework',
                name: 'classbook-entity-entries-homework',
                component: () => import('./pages/HomeworksWrapper.vue'),
                meta: { ...tracked, can: 'view-homeworks' },
              },
            ],
          },
          {
            path: 'statistics',
            name: 'classbook-entity-details-statistics',
            // `view-statistics` is not among the guard's substitutes: nobody is led here in place
            // of a tab that he may not see.
            component: () => import('@/features/absences/shared/StatisticsWrapper.vue'),
            meta: { ...tracked, can: 'view-statistics' },
          },
          {
            path: 'absences',
            name: 'classbook-entity-details-absences',
            component: () => import('@/features/absences/shared/AbsencesWrapper.vue'),
            meta: { ...tracked, can: 'view-absences' },
          },
        ],
      },
    ],
  },
]
