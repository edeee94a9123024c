/*
 * Declares the page of sick notes, whose address takes digits only and whose code is loaded on
 * demand.
 */
import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'

export const sickNotesRoutes: RouteRecordRaw[] = [
  {
    path: '/sicknotes/:classbook(\\d+)/overview/',
    name: 'sick-notes-overview',
    component: () => import('./pages/SickNotesOverview.vue'),
    meta: { middleware: [authGuard] },
  },
]
