/*
 * Maps the addresses of the channel screens to their pages. Each page is imported when its route
 * is first visited, so the list itself loads none of them. Parent routes for a chat and for
 * creating a channel redirect to their first child, and the meta fields carry the guards and
 * layout details for code that reads them from the current route.
 */
import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { channelsLiteGuard } from './shared/channelsLiteGuard'

const middleware = [authGuard]
const meta = { middleware, group: 'channels' }

export const channelsRoutes: RouteRecordRaw[] = [
  {
    path: '/channels',
    name: 'channels',
    // The middleware after the spread replaces the shared one instead of adding to it, so
    // authGuard has to be named again.
    component: () => import('./pages/ChatList.vue'),
    meta: {
      ...meta,
      middleware: [authGuard, channelsLiteGuard],
      layout: 'kivo',
      headerText: 'global.headers.chats',
      enableSwReload: true,
    },
  },
  {
    path: '/channels/type/:userId(\\d+)?',
    name: 'channels-type',
    component: () => import('./pages/ChannelSearch.vue'),
    meta,
  },
  {
    path: '/channels/:id(\\d+)',
    name: 'channel-single-wrapper',
    // The id must be digits and is kept by the redirect: /channels/12 leads to /channels/12/chat.
    component: () => import('./pages/ChannelWrapper.vue'),
    meta,
    redirect: { name: 'channel-single-chat' },
    children: [{ path: 'chat', name: 'channel-single-chat', component: () => import('./pages/Chat.vue'), meta }],
  },
  {
    path: '/channels/create',
    component: () => import('./pages/ChannelCreationWrapper.vue'),
    meta,
    redirect: { name: 'create-channel-start' },
    children: [
      {
        path: 'start',
        name: 'create-channel-start',
        component: () => import('./pages/ChannelCreationStart.vue'),
        meta: { ...meta, progress: 1, transitionPoint: 1 },
      },
      {
        path: 'users',
        name: 'create-channel-users',
        component: () => import('./pages/ChannelCreationAddUsers.vue'),
        meta: { ...meta, progress: 2, transitionPoint: 2 },
      },
      {
        path: 'finish',
        name: 'create-channel-finish',
        component: () => import('./pages/ChannelCreationConfirm.vue'),
        meta: { ...meta, progress: 3, transitionPoint: 3 },
      },
    ],
  },
  {
    path: '/channels/:id(\\d+)/edit/:view?',
    // vue-router merges meta from parent to child, so the children get this middleware without
    // naming it. The optional view belongs to the general screen: with /channels/12/edit/settings
    // it is "settings", and useEditedChannel then doesn't reload the members on a change of path.
    component: () => import('./pages/ChannelEditWrapper.vue'),
    meta: { middleware },
    children: [
      {
        path: '',
        name: 'edit-channel-general',
        component: () => import('./pages/ChannelEdit.vue'),
        meta: { transitionPoint: 9 },
      },
      {
        path: 'users',
        name: 'edit-channel-users',
        component: () => import('./pages/ChannelEditUsers.vue'),
        meta: { transitionPoint: 10 },
      },
      {
        path: 'search',
        name: 'search-channel-users',
        component: () => import('./pages/ChannelUserSearch.vue'),
        meta: { transitionPoint: 11 },
      },
    ],
  },
  {
    path: '/channels/:channelId(\\d+)/message/:messageUuid',
    name: 'channel-message-info',
    component: () => import('./pages/ChannelMessageInfo.vue'),
    meta: { middleware, transitionPoint: 3 },
  },
  {
    path: '/channels/:channelId(\\d+)/start-conference',
    name: 'start-video-conference',
    // Message and conference routes call their parameter channelId, while chat, edit and news
    // routes call it id. Links by name have to pass the matching one.
    component: () => import('./pages/ChatCreateConference.vue'),
    meta,
  },
  {
    path: '/channels/:channelId(\\d+)/join-conference/:conferenceUuid',
    name: 'join-video-conference',
    component: () => import('./pages/ChatConferenceHint.vue'),
    meta,
  },
  {
    path: '/channels/creation/list',
    name: 'channel-creation-list',
    component: () => import('./pages/ChannelCreationList.vue'),
    meta: { middleware },
  },
  { path: '/channel/:id(\\d+)/news', name: 'channel-news', component: () => import('./pages/ChannelNews.vue'), meta },
]
