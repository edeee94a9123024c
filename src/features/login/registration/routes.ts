/*
 * Builds the routes of the registration below the link of a school. The code is entered under
 * `register`, where only the school is checked; the steps lie under `registration`, whose parent
 * record adds the guard for an accepted code. Vue Router merges the meta of parent and child, so
 * the steps inherit both guards as long as they set no `middleware` of their own.
 */
import type { RouteComponent, RouteRecordRaw } from 'vue-router'
import { activationCodeGuard, schoolLinkGuard } from '../shared/guards'

const meta = { isPublic: true, group: 'register' }
/**
 * Has its own `middleware` without `activationCodeGuard`, since this is where the code is accepted
 * in the first place.
 */
const activation = { ...meta, middleware: [schoolLinkGuard], classes: 'fixed-top no-after', transitionPoint: 2 }
/** Parents are not led away from here to the registration of a child. */
const last = { ...meta, interceptChildRegistration: true }

/**
 * Makes nine routes, from `register-intro_parent_1` to `register-intro_teacher_3`, all showing the
 * same page.
 */
const introductions = ['parent', 'student', 'teacher'].flatMap((kind) =>
  [1, 2, 3].map((page) => ({
    path: `intro-${kind}-${page}`,
    name: `register-intro_${kind}_${page}`,
    component: () => import('./pages/RegistrationIntro.vue'),
    meta: last,
  })),
)
/**
 * The order of the keys counts: it becomes the `transitionPoint` below, from 1 for `disclaimer` to
 * 9 for `teaching`, just before the 10 of the confirmation. A key is also the path and, after
 * `register-`, the name that the summary uses for its links.
 */
const pages: Record<string, () => Promise<{ default: RouteComponent }>> = {
  disclaimer: () => import('./pages/RegistrationCopyright.vue'),
  credentials: () => import('./pages/RegistrationCredentials.vue'),
  email: () => import('./pages/RegistrationEmail.vue'),
  username: () => import('./pages/RegistrationUsername.vue'),
  password: () => import('./pages/RegistrationPassword.vue'),
  roles: () => import('./pages/RegistrationRoles.vue'),
  shortcuts: () => import('./pages/RegistrationShortcuts.vue'),
  grade: () => import('./pages/RegistrationShortcuts.vue'),
  teaching: () => import('./pages/RegistrationTeaching.vue'),
}
const steps = Object.entries(pages).map(([name, component], index) => ({
  path: name,
  name: `register-${name}`,
  component,
  meta: { ...meta, transitionPoint: index + 1 },
}))

export const registrationRoutes: RouteRecordRaw[] = [
  {
    path: '/:slink/register',
    children: [
      { path: 'activate', name: 'register-activation-key', redirect: { name: 'login-sign-in' }, meta: activation },
      {
        // who has no code yet says "null"
        path: 'activate/:code',
        name: 'register-activation-key-no-redirect',
        component: () => import('./pages/RegistrationActivationKey.vue'),
        meta: { ...activation, enableSwHotReload: true, enableSwReload: true },
      },
    ],
  },
  {
    path: '/:slink/registration',
    component: () => import('./pages/RegistrationWrapper.vue'),
    meta: { middleware: [schoolLinkGuard, activationCodeGuard] },
    children: [
      ...introductions,
      ...steps,
      {
        path: 'confirmation',
        name: 'register-confirmation',
        component: () => import('./pages/RegistrationConfirmation.vue'),
        meta: { ...last, transitionPoint: 10 },
      },
      {
        path: 'block',
        name: 'register-user-editing-block',
        component: () => import('./pages/Block.vue'),
        meta: { ...last, transitionPoint: 10 },
      },
      {
        path: 'child-credentials',
        name: 'register-child-credentials',
        component: () => import('./pages/RegistrationChildCredentials.vue'),
        meta: last,
      },
      {
        path: 'child-confirmation',
        name: 'register-child-confirmation',
        component: () => import('./pages/RegistrationChildConfirmation.vue'),
        meta: last,
      },
    ],
  },
]
