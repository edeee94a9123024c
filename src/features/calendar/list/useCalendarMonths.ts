/*
 * Loads events by calendar month and groups them by day for a list that grows at both ends. A
 * start empties the list and loads two months; after that, months are added next to the first or
 * last one loaded. Both ways write into one map keyed by the first day of the month, from which
 * the sorted list is computed. A round number keeps answers from before a new start out of it.
 */
import { isRequestError } from '@/core/http/requestError'
import { computed, ref, shallowRef } from 'vue'
import type { EventReply } from '@/api/replies/calendar'
import { d, dayjs } from '@/core/utils/dates'
import type { Span } from '@/kit/time-grid/span'
import { applyCached } from '@/models/records/applyCached'
import { useCalendarStore } from '@/store/calendar'
import { calendarItems, type CalendarItem } from '../items/calendarItems'
import { fetchEvents } from '../items/eventSpan'

export interface Day {
  date: string
  items: CalendarItem[]
}
export interface Month extends Span {
  days: Day[]
}
export type Direction = 'up' | 'down'

/**
 * An event over three days stands under each of them, as far as they lie in the span. Days without
 * events get no entry.
 */
function byDays(events: readonly EventReply[], span: Span): Day[] {
  const days = new Map<string, CalendarItem[]>()
  for (const item of events.flatMap((event) => calendarItems(event, span)))
    days.set(item.date, [...(days.get(item.date) ?? []), item])
  return [...days].map(([date, items]) => ({ date, items })).sort((one, other) => one.date.localeCompare(other.date))
}

const monthOf = (date: dayjs.Dayjs): Span => ({
  begins_at: d.yearlong_month_date(date.startOf('month')),
  ends_at: d.yearlong_month_date(date.endOf('month')),
})

/** The user's events month by month, from the one before the present one on, as far as he scrolls. */
export function useCalendarMonths() {
  const calendar = useCalendarStore()
  const loaded = shallowRef<ReadonlyMap<string, Month>>(new Map())
  const months = computed(() =>
    [...loaded.value.values()].sort((one, other) => one.begins_at.localeCompare(other.begins_at)),
  )
  const isLoading = ref({ up: false, down: false })
  const isStarting = ref(false)
  const failed = ref(false)
  // Goes up with each new start; a month fetched under a lower number is discarded when it
  // arrives.
  let round = 0

  async function fetchMonth(month: Span, useStored = true): Promise<void> {
    const mine = round
    await applyCached(fetchEvents(month, 'organizer|participating_calendars'), useStored, (events) => {
      // The map is copied because a shallowRef notices a new value, not a change inside the old
      // one.
      if (mine === round)
        loaded.value = new Map(loaded.value).set(month.begins_at, { ...month, days: byDays(events, month) })
    })
  }

  // Keeps a failed request from reaching the caller and leaves it in the flag; other errors are
  // thrown on.
  async function tell(work: () => Promise<unknown>): Promise<void> {
    try {
      await work()
      failed.value = false
    } catch (failure) {
      failed.value = true
      if (!isRequestError(failure)) throw failure
    }
  }

  /** Builds the list anew. What an earlier visit has left shows at once, unless something was changed since. */
  async function initialFetch(): Promise<void> {
    if (isStarting.value) return
    isStarting.value = true
    // A failure ends the loop, or a store that stays outdated would be asked again and again.
    do {
      round++
      loaded.value = new Map()
      const useStored = !calendar.isOutdated
      // The day of the month does not matter: on 31 March, dayjs goes back to the last day of
      // February, and monthOf widens that to the whole month.
      const months = [dayjs().subtract(1, 'month'), dayjs()].map(monthOf)
      await tell(() => calendar.load(() => Promise.all(months.map((month) => fetchMonth(month, useStored)))))
      // what was changed meanwhile may be missing in these answers
    } while (calendar.isOutdated && !failed.value)
    isStarting.value = false
  }

  /** Adds the next month, and answers whether it is there. */
  async function proceedFetch(direction: Direction): Promise<boolean> {
    const last = months.value.at(direction === 'up' ? 0 : -1)
    // The next month is reckoned from the outermost one loaded, so a second call in the same
    // direction would ask for the same month again. Up and down may run side by side.
    if (!last || isStarting.value || isLoading.value[direction]) return false
    const month = monthOf(dayjs(last.begins_at).add(direction === 'up' ? -1 : 1, 'month'))
    isLoading.value = { ...isLoading.value, [direction]: true }
    await tell(() => fetchMonth(month))
    isLoading.value = { ...isLoading.value, [direction]: false }
    // A failed request does not throw here, so the map tells whether the month has arrived.
    return loaded.value.has(month.begins_at)
  }

  return { months, isLoading, isStarting, failed, initialFetch, proceedFetch }
}
