/*
 * Maps the addresses of the "more" area, the help pages and the notification centre to pages whose
 * code is loaded on demand. The records under /more stand side by side, so none of these pages is
 * rendered inside another, while the help pages are nested in one wrapper. Most records carry
 * `authGuard` in `meta.middleware`; the help branch has `isPublic` instead, which vue-router
 * merges from the parent into the meta of its children.
 */
import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'

const middleware = [authGuard]
/**
 * Shared by two routes below, so that sending feedback and reporting open the same modal under
 * different names.
 */
const feedback = () => import('./help/pages/FeedbackModal.vue')

export const moreRoutes: RouteRecordRaw[] = [
  {
    path: '/more',
    name: 'more',
    component: () => import('./pages/More.vue'),
    meta: { middleware, layout: 'kivo', group: 'more', headerText: 'global.headers.more', enableSwReload: true },
  },
  {
    path: '/help',
    name: 'help',
    // The redirect applies to the bare /help only. A child's address goes straight to that child,
    // which is still rendered within this wrapper.
    component: () => import('./help/HelpWrapper.vue'),
    redirect: { name: 'help-start' },
    // also for those who cannot sign in
    meta: { isPublic: true },
    children: [
      {
        path: 'start',
        name: 'help-start',
        component: () => import('./help/pages/Help.vue'),
        meta: { transitionPoint: 3 },
      },
      {
        path: 'articles/:category?',
        name: 'help-articles',
        component: () => import('./help/pages/HelpArticles.vue'),
        meta: { transitionPoint: 4 },
      },
      {
        path: 'article-details/:category?/:article?',
        name: 'help-article-details',
        // With a single segment after article-details, that segment is the category and the
        // article stays empty.
        component: () => import('./help/pages/HelpArticleDetails.vue'),
        meta: { transitionPoint: 5 },
      },
      { path: 'send/:code?', name: 'help-send-feedback', component: feedback, meta: { transitionPoint: 6 } },
      { path: 'report', name: 'help-send-report', component: feedback, meta: { transitionPoint: 6 } },
    ],
  },
  { path: '/about-beta', name: 'about-beta', component: () => import('./pages/AboutBeta.vue'), meta: { middleware } },
  {
    path: '/more/administration',
    name: 'administration',
    component: () => import('./pages/Administration.vue'),
    meta: { middleware },
  },
  {
    path: '/more/channels',
    name: 'lite-channels',
    component: () => import('./pages/ChannelList.vue'),
    meta: { middleware, layout: 'kivo', headerText: 'global.headers.groups', iconChannels: 'icon-group' },
  },
  {
    path: '/more/kivo-plus',
    name: 'kivo-plus',
    component: () => import('./pages/KivoPlusLinkList.vue'),
    meta: { middleware },
  },
  {
    path: '/more/kivo-plus/:uuid',
    name: 'kivo-plus-partner',
    component: () => import('./pages/KivoPlusLinkDetails.vue'),
    meta: { middleware },
  },
]

export const notificationCentreRoutes: RouteRecordRaw[] = [
  {
    path: '/notification-centre',
    name: 'notification-centre',
    component: () => import('./pages/NotificationCentre.vue'),
    meta: { middleware },
  },
]
