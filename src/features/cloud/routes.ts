/*
 * Declares the cloud's routes, whose pages load when first visited and require a session through
 * `authGuard`. Apart from the two overviews, they receive the folder to show as a prop, read from
 * the address.
 */
import type { RouteLocationNormalized, RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { readFolder } from './folder/shownFolder'

/**
 * Shared by the routes; the overviews spread it and add their own entries.
 */
const meta = { middleware: [authGuard], group: 'cloud' }
const overview = () => import('./pages/Cloud.vue')
const creation = () => import('./pages/CloudFolderCreation.vue')

/**
 * Params come last and win over the query: `/cloud/files/12?channel_id=5` means group 12.
 */
const shown = ({ params, query }: RouteLocationNormalized) => ({ folder: readFolder({ ...query, ...params }) })

export const cloudRoutes: RouteRecordRaw[] = [
  { path: '/cloud', name: 'cloud-group-view', component: overview, meta: { ...meta, enableSwReload: true } },
  {
    path: '/cloud/lite',
    name: 'cloud-group-view-lite',
    component: overview,
    props: { hasFrame: true },
    meta: { ...meta, layout: 'kivo', headerText: 'global.headers.cloud', enableSwReload: true },
  },
  {
    path: '/cloud/upload/file',
    name: 'cloud-create-file',
    component: () => import('./pages/CloudFileCreation.vue'),
    props: shown,
    meta,
  },
  {
    path: '/cloud/create/file',
    name: 'cloud-create-cloud-file',
    component: creation,
    props: (route) => ({ ...shown(route), isDocument: true }),
    meta,
  },
  { path: '/cloud/create/folder', name: 'cloud-create-folder', component: creation, props: shown, meta },
  {
    path: '/cloud/files/:channel_id(\\d+)/:uuid?',
    name: 'cloud-view',
    component: () => import('./pages/CloudWrapper.vue'),
    props: shown,
    meta,
  },
]
