import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { unbuilt } from '@/core/routing/unbuilt'

const middleware = [authGuard]
const calendar = {
  middleware,
  group: 'calendar',
  layout: 'KivoWithScrollContainer',
  headerText: 'calendar.title',
  noSchoolHeader: 'global.headers.weekly_schedule',
  preventScrollTop: true,
  enableSwReload: true,
} as const

export const calendarRoutes: RouteRecordRaw[] = [
  {
    path: '/calendar/:id',
    name: 'calendar',
    component: unbuilt,
    children: [
      { path: 'list', name: 'calendar-list', component: unbuilt, meta: calendar },
      { path: 'grid', name: 'calendar-grid', component: unbuilt, meta: calendar },
    ],
  },
  {
    path: '/calendar/:calendar_id/event/:event_id',
    name: 'calendar-event-view',
    component: unbuilt,
    meta: { middleware, preventScrollTop: true, enableSwReload: true },
  },
]
