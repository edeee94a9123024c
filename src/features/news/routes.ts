import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/features/login/shared/guards'
import { unbuilt } from '@/features/login/shared/unbuilt'

const middleware = [authGuard]
const feed = { middleware, group: 'feed' }
const creation = { middleware, group: 'register' }

export const newsRoutes: RouteRecordRaw[] = [
  {
    path: '/news',
    name: 'feed',
    component: () => import('./shared/News.vue'),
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
    name: 'news-create',
    redirect: '/news/create/channelselection',
    meta: { ...creation, transitionPoint: 1 },
  },
  {
    path: '/news/create/channelselection/:type?/:id?',
    name: 'news-create-channel-selection',
    component: unbuilt,
    meta: { ...creation, transitionPoint: 1 },
  },
  {
    path: '/news/create/body',
    name: 'news-create-body',
    component: unbuilt,
    meta: { ...creation, transitionPoint: 2 },
  },
  {
    path: '/news/create/finish',
    name: 'news-create-finish',
    component: unbuilt,
    meta: { ...creation, transitionPoint: 3 },
  },
  { path: '/news/:id', name: 'single-news', component: () => import('./pages/NewsDetails.vue'), meta: feed },
]
