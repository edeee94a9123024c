import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { unbuilt } from '@/core/routing/unbuilt'

export const classbookRoutes: RouteRecordRaw[] = [
  {
    path: '/classbooks/:classbook/overview/',
    meta: { middleware: [authGuard] },
    children: [
      { path: '', name: 'classbook-overview', component: unbuilt, meta: { enableSwReload: true } },
      {
        path: ':entity?/details/:id?',
        children: [
          { path: '', name: 'classbook-entity-details', component: unbuilt },
          {
            path: 'users',
            component: () => import('./pages/ClassbookEntityList.vue'),
            children: [
              {
                path: '',
                name: 'classbook-entity-details-users',
                component: () => import('./pages/UsersWrapper.vue'),
                meta: { can: 'view-members' },
              },
            ],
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
                component: unbuilt,
                meta: { can: 'view-entries' },
              },
              {
                path: 'notices',
                name: 'classbook-entity-entries-comments',
                component: unbuilt,
                meta: { can: 'view-notices' },
              },
              {
                path: 'homework',
                name: 'classbook-entity-entries-homework',
                component: unbuilt,
                meta: { can: 'view-homeworks' },
              },
            ],
          },
          {
            path: 'statistics',
            name: 'classbook-entity-details-statistics',
            component: unbuilt,
            meta: { can: 'view-statistics' },
          },
          {
            path: 'absences',
            name: 'classbook-entity-details-absences',
            component: unbuilt,
            meta: { can: 'view-absences' },
          },
        ],
      },
    ],
  },
]
