import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/features/login/shared/guards'
import { unbuilt } from '@/features/login/shared/unbuilt'

export const sickNotesRoutes: RouteRecordRaw[] = [
  {
    path: '/sicknotes/:classbook/overview/',
    name: 'sick-notes-overview',
    component: unbuilt,
    meta: { middleware: [authGuard] },
  },
]
