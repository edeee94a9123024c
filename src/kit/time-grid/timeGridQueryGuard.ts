/*
 * Completes the query that a grid is opened with. View, number of days and date are each kept if
 * usable and replaced by a default if not, and the view is settled first because the other two
 * depend on it.
 */
import type { Middleware } from '@/core/routing/middleware'
import { TIME_GRID } from '@/core/settings/constants'
import { d, dayjs } from '@/core/utils/dates'
import { monday, type ViewType } from './pages'

const viewTypes: readonly string[] = Object.values(TIME_GRID.VIEW_TYPES)
const isViewType = (value: string): value is ViewType => viewTypes.includes(value)

/** Lets a grid open only when its address says what it is to show. */
export const timeGridQueryGuard: Middleware = ({ name, params, query, hash }) => {
  const wanted = String(query['viewType'] ?? '').toLowerCase()
  const viewType = isViewType(wanted) ? wanted : 'week'

  const days = String(query['daysToShow'] ?? '')
  const usual = TIME_GRID[name === 'calendar-grid' ? 'CALENDAR' : 'TIMETABLE'].DEFAULT_DAYS_TO_SHOW
  const daysToShow = viewType === 'month' ? '7' : /^[1-7]$/.test(days) ? days : String(usual)

  const date = String(query['startDate'] ?? '')
  const today = d.yearlong_month_date()
  const startDate = date && dayjs(date).isValid() ? date : viewType === 'week' ? monday(today) : today

  // Compares with the query as it came, so "Month" is still rewritten. A completed query passes
  // here the next time, which keeps the guard from answering forever.
  if (query['viewType'] === viewType && days === daysToShow && date === startDate) return
  return { name: name!, params, query: { ...query, viewType, daysToShow, startDate }, hash }
}
