import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { unbuilt } from '@/core/routing/unbuilt'

export const sickNotesRoutes: RouteRecordRaw[] = [
  {
    path: '/sicknotes/:classbook/overview/',
    name: 'sick-notes-overview',
    component: unbuilt,
    meta: { middleware: [authGuard] },
  },
]
