import { d, dayjs } from '@/core/utils/dates'
import { monday, turned, weeksOfMonth, type GridView } from './pages'

/** Days from the first to the last, both included: "2027-03-01" to "2027-03-07". */
export interface Span {
  begins_at: string
  ends_at: string
}

const moved = (date: string, count: number, unit: 'week' | 'day' = 'week') =>
  d.yearlong_month_date(dayjs(date).add(count, unit))
const weeks = (first: string, count: number): Span => ({
  begins_at: first,
  ends_at: moved(moved(first, count), -1, 'day'),
})

/** What is asked for at once: a month with its six weeks, else three weeks on either side of the shown one. */
export const spanAround = ({ viewType, startDate }: GridView): Span =>
  viewType === 'month' ? weeks(weeksOfMonth(startDate)[0]!, 6) : weeks(moved(monday(startDate), -3), 7)

/** All that can be seen of a view and its neighbours while somebody swipes. */
export const spanShown = (view: GridView): Span => ({
  begins_at: monday(turned(view, -1)),
  ends_at: weeks(monday(turned(view, 1)), view.viewType === 'month' ? 6 : 1).ends_at,
})

const contains = (held: Span | undefined, { begins_at, ends_at }: Span) =>
  Boolean(held && held.begins_at <= begins_at && held.ends_at >= ends_at)

/** Whether all that a view shows lies in what has been fetched, and what the next swipe brings, but for a month. */
export const holds = (fetched: Span | undefined, view: GridView): boolean =>
  contains(fetched, view.viewType === 'month' ? spanAround(view) : spanShown(view))

/** The same without what the next swipe brings. */
export const holdsPage = (held: Span | undefined, view: GridView): boolean =>
  contains(held, view.viewType === 'month' ? spanAround(view) : weeks(monday(view.startDate), 1))

/** What is held once these days have come too. Where days would be missing between, only the new ones count. */
export function extended(fetched: Span | undefined, by: Span): Span {
  if (!fetched || fetched.begins_at > moved(by.ends_at, 1, 'day') || by.begins_at > moved(fetched.ends_at, 1, 'day'))
    return by
  return {
    begins_at: fetched.begins_at < by.begins_at ? fetched.begins_at : by.begins_at,
    ends_at: fetched.ends_at > by.ends_at ? fetched.ends_at : by.ends_at,
  }
}
