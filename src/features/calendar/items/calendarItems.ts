import type { EventReply } from '@/api/replies/calendar'
import { d, dayjs } from '@/core/utils/dates'
import { minutesOfDay } from '@/core/utils/dateTime'
import type { GridItem } from '@/kit/time-grid/item'
import type { Span } from '@/kit/time-grid/span'

/** What the calendar shows of an event on one of its days. */
export interface CalendarItem extends GridItem {
  event: EventReply
  /** the day, "2027-03-10" */
  date: string
  /** from the first second of a day to the last one of a day */
  isAllDay: boolean
  isMultiDay: boolean
  daysDuration: number
}

/** A short one is still large enough to be pressed. */
function endMinutes(begin: number, end: number): number {
  if (end - begin < 15) return begin + 15
  return end === 1439 ? 1440 : end
}

const knownDays = new WeakMap<EventReply, [first: string, last: string]>()

/** The days of an event. A school has thousands, and to read a date takes a slow phone its time. */
export function daysOf(event: EventReply): [first: string, last: string] {
  const known = knownDays.get(event)
  if (known) return known
  const days: [string, string] = [d.yearlong_month_date(event.begins_at), d.yearlong_month_date(event.ends_at)]
  knownDays.set(event, days)
  return days
}

function itemsBetween(event: EventReply, from: string, to: string): CalendarItem[] {
  const begin = dayjs(event.begins_at)
  const end = dayjs(event.ends_at)
  const [firstDay, lastDay] = daysOf(event)
  const isAllDay = begin.format('HH:mm:ss') === '00:00:00' && end.format('HH:mm:ss') === '23:59:59'

  return Array.from({ length: dayjs(to).diff(from, 'day') + 1 }, (_, index) => {
    const day = dayjs(from).add(index, 'day')
    const date = d.yearlong_month_date(day)
    const starts = date === firstDay ? minutesOfDay(begin.toDate()) : 0
    return {
      id: event.id!,
      event,
      date,
      isAllDay,
      isMultiDay: firstDay !== lastDay,
      week: day.isoWeek(),
      weekday: day.isoWeekday(),
      minutes_begins_at: starts,
      minutes_ends_at: endMinutes(starts, date === lastDay ? minutesOfDay(end.toDate()) : 1439),
      daysDuration: dayjs(lastDay).diff(day, 'day') + 1,
    }
  })
}

const made = new WeakMap<EventReply, { days: string; items: CalendarItem[] }>()

/**
 * An event as it stands on each of its days, as far as they lie in the span. The same event has the same items again,
 * which are then not drawn anew.
 */
export function calendarItems(event: EventReply, span: Span): CalendarItem[] {
  const [firstDay, lastDay] = daysOf(event)
  const from = firstDay > span.begins_at ? firstDay : span.begins_at
  const to = lastDay < span.ends_at ? lastDay : span.ends_at
  if (from > to) return []
  const days = `${from} ${to}`
  const before = made.get(event)
  if (before?.days === days) return before.items
  const items = itemsBetween(event, from, to)
  made.set(event, { days, items })
  return items
}
