/*
 * Declares the addresses of the settings area, with the guards and layout hints that belong to
 * each in meta. Pages are imported in functions, so their code is loaded when a route is first
 * visited. Most routes share one meta object for the account group, while the steps for adding a
 * child form a nested sequence with guards of their own.
 */
import type { RouteRecordRaw } from 'vue-router'
import { activationCodeGuard } from '@/features/login/shared/guards'
import { authGuard } from '@/store/session/guards'

const middleware = [authGuard]
/**
 * For the steps after the activation key: signing in is listed first, then the check of the code.
 */
const laterStep = [authGuard, activationCodeGuard]
/**
 * Spread or used as it stands by the routes of the account group. It is one shared object, so
 * changing it at run time would change them all.
 */
const account = { middleware, group: 'account' }

export const settingsRoutes: RouteRecordRaw[] = [
  {
    path: '/settings',
    name: 'settings-overview-01',
    component: () => import('./pages/SettingsIndex.vue'),
    meta: {
      ...account,
      layout: 'kivo',
      headerText: 'global.headers.settings',
      iconSettings: 'icon-settings',
      enableSwReload: true,
    },
  },
  {
    path: '/settings/fill-user-details',
    name: 'fill-user-details',
    // Has the guard but not the account group, like the videos below.
    component: () => import('./pages/SettingsRegisterGender.vue'),
    meta: { middleware },
  },
  {
    path: '/settings/videos',
    name: 'settings-videos',
    component: () => import('./pages/SettingsHintVideos.vue'),
    meta: { middleware },
  },
  {
    path: '/settings/:id(\\d+)',
    name: 'settings-user',
    // The digits in the pattern keep ids apart from words: /settings/7 ends here, /settings/videos
    // does not. The backslash is doubled because the pattern stands in a string.
    component: () => import('./pages/SettingsProfile.vue'),
    meta: account,
  },
  {
    path: '/settings/:id(\\d+)/delete-account',
    name: 'settings-delete-account',
    component: () => import('./pages/SettingsDeleteAccount.vue'),
    meta: account,
  },
  {
    path: '/settings/:id(\\d+)/family',
    name: 'settings-family',
    component: () => import('./pages/SettingsFamily.vue'),
    meta: account,
  },
  {
    path: '/users-select',
    name: 'settings-multi-users',
    component: () => import('./pages/SettingsMultiAccounts.vue'),
    meta: account,
  },
  {
    path: '/settings/:id(\\d+)/add-parent',
    name: 'settings-add-parent',
    component: () => import('./pages/SettingsAddParent.vue'),
    meta: account,
  },
  {
    path: '/settings/copyright/:id',
    name: 'settings-copyright',
    // This id has no digit pattern, so any single segment matches.
    component: () => import('./shared/SettingsCopyright.vue'),
    meta: account,
  },
  {
    path: '/release-notes',
    name: 'release-notes',
    component: () => import('./pages/SettingsReleaseNotes.vue'),
    meta: account,
  },
  {
    path: '/settings/security/:id(\\d+)',
    name: 'settings-security',
    // Here the id follows the word security, unlike in the neighbouring addresses.
    component: () => import('./pages/SettingsSecurity.vue'),
    meta: account,
  },
  {
    path: '/settings/:id(\\d+)/notifications/preview',
    name: 'settings-notifications-general',
    // The push checks link to this route and the next by name, with the id as parameter, so both
    // names must stay in step with usePushChecks.
    component: () => import('./pages/SettingsNotificationGeneral.vue'),
    meta: account,
  },
  {
    path: '/settings/:id(\\d+)/notifications/mute',
    name: 'settings-mute-notifications',
    component: () => import('./pages/SettingsMuteNotifications.vue'),
    meta: account,
  },
  {
    path: '/settings/:id(\\d+)/notifications/help-push',
    name: 'help-push-notifications',
    component: () => import('./pages/SettingsHelpNotifications.vue'),
    meta: account,
  },
  {
    path: '/settings/:id(\\d+|self)/add-grade',
    name: 'settings-add-grade-teacher',
    // The id may also be the word self, so the parameter cannot be taken for a number without a
    // check.
    component: () => import('./pages/SettingsAddGradeTeacher.vue'),
    meta: account,
  },
  {
    path: '/settings/add-child',
    // Frames the steps below. It has no name and no meta: the bare address redirects to the first
    // step, and each child has to bring its own guards.
    component: () => import('./pages/ChildWrapper.vue'),
    redirect: { name: 'add-child-activation-key' },
    children: [
      {
        path: 'activation-key',
        name: 'add-child-activation-key',
        // The first step does without activationCodeGuard; all later ones have it. Progress counts
        // from 1 to 4 in the order of the steps.
        component: () => import('./pages/ChildActivationkey.vue'),
        meta: { middleware, progress: 1 },
      },
      {
        path: 'name',
        name: 'add-child-name',
        // Child paths have no leading slash and are appended to the parent's:
        // /settings/add-child/name.
        component: () => import('./pages/ChildName.vue'),
        meta: { middleware: laterStep, progress: 2 },
      },
      {
        path: 'grade',
        name: 'add-child-grade',
        component: () => import('./pages/ChildGrade.vue'),
        meta: { middleware: laterStep, progress: 3 },
      },
      {
        path: 'relationship',
        name: 'add-child-relation',
        component: () => import('./pages/ChildRelation.vue'),
        meta: { middleware: laterStep, progress: 4 },
      },
    ],
  },
]
