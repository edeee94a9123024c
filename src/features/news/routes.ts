/*
 * Describes the addresses of the news area: the feed, the scheduled items, the creation in steps
 * and the page of a single item. Page components are imported when their route is visited. The
 * shared meta objects put the same guard on every route, while `group` tells creation from the
 * rest. The id of a single item must consist of digits, so words such as `create` cannot be taken
 * for one.
 */
import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'

const middleware = [authGuard]
const feed = { middleware, group: 'feed' }
const creation = { middleware, group: 'register' }

export const newsRoutes: RouteRecordRaw[] = [
  {
    path: '/news',
    name: 'feed',
    component: () => import('./pages/Feed.vue'),
    meta: {
      ...feed,
      layout: 'kivo',
      headerText: 'global.headers.news',
      enableChildSwitch: true,
      transitionName: 'slide',
      enableSwReload: true,
    },
  },
  {
    path: '/news/scheduled',
    name: 'scheduled-news',
    component: () => import('./pages/NewsScheduledList.vue'),
    meta: feed,
  },
  {
    path: '/news/create',
    // Without a step in the address the empty child redirects to the channel selection.
    // `transitionPoint` rises from 1 to 3 with the steps.
    component: () => import('./pages/NewsCreation.vue'),
    meta: creation,
    children: [
      {
        path: '',
        name: 'news-create',
        redirect: { name: 'news-create-channel-selection' },
        meta: { ...creation, transitionPoint: 1 },
      },
      {
        path: 'channelselection/:type?/:id?',
        name: 'news-create-channel-selection',
        component: () => import('./creation/ReceiversStep.vue'),
        meta: { ...creation, transitionPoint: 1 },
      },
      {
        path: 'body',
        name: 'news-create-body',
        component: () => import('./creation/ContentStep.vue'),
        meta: { ...creation, transitionPoint: 2 },
      },
      {
        path: 'finish',
        name: 'news-create-finish',
        component: () => import('./creation/OptionsStep.vue'),
        meta: { ...creation, transitionPoint: 3 },
      },
    ],
  },
  { path: '/news/:id(\\d+)', name: 'single-news', component: () => import('./pages/NewsDetails.vue'), meta: feed },
]
