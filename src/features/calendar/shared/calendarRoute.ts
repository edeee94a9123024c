import type { RouteLocationNamedRaw } from 'vue-router'
import { stored } from '@/core/utils/stored'

/** A user's calendar, as it was seen last. */
export function calendarRoute(id: number | null | undefined): RouteLocationNamedRaw {
  const viewType = stored('calendar_view_type', '').value
  return viewType === 'list'
    ? { name: 'calendar-list', params: { id } }
    : { name: 'calendar-grid', params: { id }, query: { viewType: viewType || undefined } }
}
