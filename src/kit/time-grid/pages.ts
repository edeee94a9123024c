import { TIME_GRID } from '@/core/settings/constants'
import { addWeekdays } from '@/core/utils/dateTime'
import { d, dayjs } from '@/core/utils/dates'
import type { GridItem } from './item'

export type ViewType = 'day' | 'week' | 'month'

/** What a grid shows. */
export interface GridView {
  viewType: ViewType
  /** how many days a week has, from Monday on */
  daysToShow: number
  /** a date in it, "2027-03-10" */
  startDate: string
}

export const monday = (date: string) => d.yearlong_month_date(dayjs(date).startOf('isoWeek'))
const daysFrom = (date: string, count: number) =>
  Array.from({ length: count }, (_, day) => d.yearlong_month_date(dayjs(date).add(day, 'day')))

/** How many days a week shows: its weekend too, as far as something stands there. */
export function daysWithItems(
  items: GridItem[],
  date: string,
  least: number = TIME_GRID.CALENDAR.DEFAULT_DAYS_TO_SHOW,
) {
  const week = dayjs(date).isoWeek()
  return items.reduce((days, item) => (item.week === week ? Math.max(days, item.weekday) : days), least)
}

/** The date that a page begins with. Each page has one, by which it can be told from the others. */
export function pageStart({ viewType, startDate }: GridView): string {
  if (viewType === 'day') return startDate
  return viewType === 'week' ? monday(startDate) : d.yearlong_month_date(dayjs(startDate).startOf('month'))
}

/** The start of the page before or after. From the last day of a week, the next day is Monday. */
export function turned(view: GridView, step: 1 | -1, daysOf: (date: string) => number = () => view.daysToShow): string {
  const start = dayjs(pageStart(view))
  if (view.viewType !== 'day') return d.yearlong_month_date(start.add(step, view.viewType))
  // a day that its week hides can still be chosen in a month
  const arrival = d.yearlong_month_date(start.add(step, 'day'))
  return d.yearlong_month_date(addWeekdays(start, step, daysOf(arrival)))
}

/** The dates above the columns. A day that is shown is among them, also when its week hides it. */
export const datesOfWeek = (date: string, days: number) => daysFrom(monday(date), days)

/** The Mondays of the six weeks that a month shows. */
export const weeksOfMonth = (date: string) =>
  Array.from({ length: 6 }, (_, week) =>
    d.yearlong_month_date(dayjs(date).startOf('month').startOf('isoWeek').add(week, 'week')),
  )

const isSameList = <Item>(list: Item[], other?: Item[]) =>
  list.length === other?.length && list.every((item, index) => item === other[index])

/**
 * The items of each of these dates, in the order given. A day that has the same as before is the same list: nothing there
 * has to be drawn again.
 */
export function itemsByDate<Item extends GridItem>(items: Item[], dates: string[], before: Item[][] = []): Item[][] {
  const days = dates.map((date, day) => {
    const week = dayjs(date).isoWeek()
    const weekday = dayjs(date).isoWeekday()
    const found = items.filter((item) => item.weekday === weekday && (item.week ?? week) === week)
    return isSameList(found, before[day]) ? before[day]! : found
  })
  return isSameList(days, before) ? before : days
}
