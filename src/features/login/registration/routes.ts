import type { RouteRecordRaw } from 'vue-router'
import { unbuilt } from '../shared/unbuilt'

const meta = { isPublic: true, group: 'register' }
const activation = { ...meta, classes: 'fixed-top no-after', transitionPoint: 2 }

const introductions = ['parent', 'student', 'teacher'].flatMap((kind) =>
  [1, 2, 3].map((page) => ({
    path: `intro-${kind}-${page}`,
    name: `register-intro_${kind}_${page}`,
    component: unbuilt,
    meta: { ...meta, interceptChildRegistration: true },
  })),
)
const steps = [
  'disclaimer',
  'credentials',
  'email',
  'username',
  'password',
  'roles',
  'shortcuts',
  'grade',
  'teaching',
].map((name, index) => ({
  path: name,
  name: `register-${name}`,
  component: unbuilt,
  meta: { ...meta, transitionPoint: index + 1 },
}))
const last = { ...meta, interceptChildRegistration: true }

export const registrationRoutes: RouteRecordRaw[] = [
  {
    path: '/:slink/register',
    children: [
      { path: 'activate', name: 'register-activation-key', redirect: { name: 'login-sign-in' }, meta: activation },
      {
        path: 'activate/:code?',
        name: 'register-activation-key-no-redirect',
        component: unbuilt,
        meta: { ...activation, enableSwHotReload: true, enableSwReload: true },
      },
    ],
  },
  {
    path: '/:slink/registration',
    children: [
      ...introductions,
      ...steps,
      {
        path: 'confirmation',
        name: 'register-confirmation',
        component: unbuilt,
        meta: { ...last, transitionPoint: 10 },
      },
      {
        path: 'block',
        name: 'register-user-editing-block',
        component: unbuilt,
        meta: { ...last, transitionPoint: 10 },
      },
      { path: 'child-credentials', name: 'register-child-credentials', component: unbuilt, meta: last },
      { path: 'child-confirmation', name: 'register-child-confirmation', component: unbuilt, meta: last },
    ],
  },
]
