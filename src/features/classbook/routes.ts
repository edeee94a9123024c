import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/features/login/shared/guards'
import { unbuilt } from '@/features/login/shared/unbuilt'

const middleware = [authGuard]

export const classbookRoutes: RouteRecordRaw[] = [
  {
    path: '/classbooks/:classbook/overview/',
    name: 'classbook-overview',
    component: unbuilt,
    meta: { middleware, enableSwReload: true },
    children: [
      {
        path: ':entity?/details/:id?',
        name: 'classbook-entity-details',
        component: unbuilt,
        meta: { middleware },
        children: [
          {
            path: 'users',
            name: 'classbook-entity-details-users',
            component: unbuilt,
            meta: { middleware, can: 'view-members' },
          },
          {
            path: 'entries',
            name: 'classbook-entity-details-entries',
            component: unbuilt,
            redirect: { name: 'classbook-entity-entries-classes' },
            meta: { middleware, can: 'view-entries' },
            children: [
              {
                path: 'entries',
                name: 'classbook-entity-entries-classes',
                component: unbuilt,
                meta: { middleware, can: 'view-entries' },
              },
              {
                path: 'notices',
                name: 'classbook-entity-entries-comments',
                component: unbuilt,
                meta: { middleware, can: 'view-notices' },
              },
              {
                path: 'homework',
                name: 'classbook-entity-entries-homework',
                component: unbuilt,
                meta: { middleware, can: 'view-homeworks' },
              },
            ],
          },
          {
            path: 'statistics',
            name: 'classbook-entity-details-statistics',
            component: unbuilt,
            meta: { middleware, can: 'view-statistics' },
          },
          {
            path: 'absences',
            name: 'classbook-entity-details-absences',
            component: unbuilt,
            meta: { middleware, can: 'view-absences' },
          },
        ],
      },
    ],
  },
]
