/*
 * Declares the addresses of a user's calendar, shown as list or grid, and of a single event. List
 * and grid share one meta object, and page components are imported when their route is first
 * visited.
 */
import type { RouteRecordRaw } from 'vue-router'
import { timeGridQueryGuard } from '@/kit/time-grid/timeGridQueryGuard'
import { authGuard } from '@/store/session/guards'

const middleware = [authGuard]
const calendar = {
  middleware,
  group: 'calendar',
  layout: 'KivoWithScrollContainer',
  isWide: true,
  headerText: 'calendar.title',
  noSchoolHeader: 'global.headers.weekly_schedule',
  preventScrollTop: true,
  enableSwReload: true,
} as const

export const calendarRoutes: RouteRecordRaw[] = [
  {
    path: '/calendar/:id(\\d+)',
    name: 'calendar',
    // A bare address such as /calendar/7 leads on to the grid with the same id.
    component: () => import('./pages/Calendar.vue'),
    redirect: { name: 'calendar-grid' },
    children: [
      { path: 'list', name: 'calendar-list', component: () => import('./pages/CalendarList.vue'), meta: calendar },
      {
        path: 'grid',
        name: 'calendar-grid',
        // The middleware below replaces the shared one instead of adding to it, so authGuard has
        // to be repeated there.
        component: () => import('./pages/CalendarGrid.vue'),
        meta: { ...calendar, middleware: [authGuard, timeGridQueryGuard] },
      },
    ],
  },
  {
    path: '/calendar/:calendar_id/event/:event_id(\\d+)',
    name: 'calendar-event-view',
    component: () => import('./pages/EventDetailsView.vue'),
    meta: { middleware, preventScrollTop: true, enableSwReload: true },
  },
]
