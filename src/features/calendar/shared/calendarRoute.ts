import type { RouteLocationNamedRaw } from 'vue-router'

/** A user's calendar, as it was seen last. */
export function calendarRoute(id: number | null | undefined): RouteLocationNamedRaw {
  const viewType = localStorage.getItem('calendar_view_type')
  return viewType === 'list'
    ? { name: 'calendar-list', params: { id } }
    : { name: 'calendar-grid', params: { id }, query: { viewType: viewType ?? undefined } }
}
