/*
 * Declares the routes for lists of users, their rights and the creation of accounts.
 * `userListRoutes` have absolute paths and ask only for a signed-in user, while `userRoutes` have
 * relative paths and belong below a parent route that supplies the beginning of the address.
 * Guards are listed in `meta.middleware`, and pages are imported when they are first visited.
 */
import type { RouteMeta, RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { management, partOfManagement } from '../managementGuard'

const signedIn = [authGuard]
/**
 * Shared by the three routes below. The list spreads it and adds its layout and header.
 */
const meta: RouteMeta = { middleware: signedIn, group: 'users', texts: 'management' }

export const userListRoutes: RouteRecordRaw[] = [
  {
    path: '/users',
    name: 'users',
    component: () => import('./pages/UserManagementList.vue'),
    meta: {
      ...meta,
      layout: 'kivo',
      headerText: 'global.headers.user_management',
      iconUsers: 'icon-user-settings',
      transitionPoint: 1,
    },
  },
  {
    path: '/users/:id(\\d+|self)/roles',
    name: 'existing-user-roles',
    // The pattern of `id` lets through digits or `self`, the two forms that `useAddressedUser` can
    // read. Roles and permissions share this page, so only the address and the name of the route
    // tell them apart.
    component: () => import('./pages/UserRights.vue'),
    meta,
  },
  {
    path: '/users/:id(\\d+|self)/permissions',
    name: 'existing-user-permissions',
    component: () => import('./pages/UserRights.vue'),
    meta,
  },
]

/**
 * Without a leading slash, each path is appended to that of the parent, and vue-router refuses
 * such records at the top level.
 */
export const userRoutes: RouteRecordRaw[] = [
  {
    path: 'user-creation-history',
    name: 'school-single-create-user-history',
    component: () => import('./pages/UserCreationHistory.vue'),
    meta: { middleware: management, preventScrollTop: true },
  },
  {
    path: 'upload',
    name: 'school-single-upload',
    component: () => import('./pages/SingleSchoolUploadView.vue'),
    meta: { middleware: management, group: 'school-upload', switchManagementData: true },
  },
  {
    path: 'users',
    name: 'tt-management-users-wrapper',
    redirect: { name: 'tt-management-users' },
    meta: { middleware: management, group: 'users' },
    children: [
      {
        path: 'users',
        name: 'tt-management-users',
        // The wrapper and this child both add `users`, hence addresses that end in `/users/users`.
        // The wrapper has no component, so its children render in the view of the level above.
        component: () => import('./pages/UserManagement.vue'),
        meta: { middleware: management, group: 'users', preventScrollTop: true },
      },
      {
        path: 'deleted-users',
        name: 'tt-management-users-deleted',
        // Guarded by `partOfManagement`, unlike the lists beside it.
        component: () => import('./pages/ManagementDeletedUserAccounts.vue'),
        meta: { middleware: partOfManagement, group: 'users' },
      },
      {
        path: 'deletion-pending-users',
        name: 'tt-management-users-deletion-pending',
        component: () => import('./pages/ManagementDeletionPendingUserAccounts.vue'),
        meta: { middleware: management, group: 'users' },
      },
      {
        path: 'deletion-request-users',
        name: 'tt-management-users-deletion-request',
        component: () => import('./pages/ManagementDeletionRequestUserAccounts.vue'),
        meta: { middleware: management, group: 'users' },
      },
      {
        path: 'archived-users',
        name: 'tt-management-users-archived',
        component: () => import('./pages/ManagementArchivedUserAccounts.vue'),
        meta: { middleware: management, group: 'users' },
      },
    ],
  },
  {
    path: 'generate-users',
    name: 'generate-users',
    redirect: { name: 'generate-users-upload' },
    // Needs a router view of its own, in which the two children appear. Its bare address leads on
    // to the upload.
    component: () => import('./pages/GenerateUsersWrapper.vue'),
    meta: { middleware: management, group: 'generate-users', switchManagementData: true },
    children: [
      {
        path: 'upload',
        name: 'generate-users-upload',
        // Names no middleware itself: vue-router merges `meta` from parent to child, so
        // `management` still comes from the wrapper. Removing it there would leave both children
        // without it.
        component: () => import('./pages/GenerateUsersUpload.vue'),
        meta: { group: 'generate-users', preventScrollTop: true },
      },
      {
        path: 'manual',
        name: 'generate-users-manual',
        component: () => import('./pages/GenerateUsersManual.vue'),
        meta: { group: 'generate-users', preventScrollTop: true },
      },
    ],
  },
]
