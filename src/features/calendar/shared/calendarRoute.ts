import type { RouteLocationNamedRaw } from 'vue-router'
import { stored } from '@/core/utils/stored'

/** "list", "day", "week" or "month": how the calendar opens the next time. */
export const rememberedView = stored('calendar_view_type', '')

/** A user's calendar, as it was seen last. */
export function calendarRoute(id: number | null | undefined): RouteLocationNamedRaw {
  const viewType = rememberedView.value
  return viewType === 'list'
    ? { name: 'calendar-list', params: { id } }
    : { name: 'calendar-grid', params: { id }, query: { viewType: viewType || undefined } }
}
