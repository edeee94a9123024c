import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { unbuilt } from '@/core/routing/unbuilt'

const meta = { middleware: [authGuard], group: 'cloud' }

export const cloudRoutes: RouteRecordRaw[] = [
  { path: '/cloud', name: 'cloud-group-view', component: unbuilt, meta: { ...meta, enableSwReload: true } },
  {
    path: '/cloud/lite',
    name: 'cloud-group-view-lite',
    component: unbuilt,
    meta: { ...meta, layout: 'kivo', headerText: 'global.headers.cloud', enableSwReload: true },
  },
  { path: '/cloud/upload/file', name: 'cloud-create-file', component: unbuilt, meta },
  { path: '/cloud/create/file', name: 'cloud-create-cloud-file', component: unbuilt, meta },
  { path: '/cloud/create/folder', name: 'cloud-create-folder', component: unbuilt, meta },
  { path: '/cloud/files/:channel_id/:uuid?', name: 'cloud-view', component: unbuilt, meta },
]
