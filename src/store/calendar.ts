import { defineStore } from 'pinia'
import { computed, ref, shallowRef } from 'vue'
import { calendarChanges, type CalendarEvent } from '@/models/calendar/events'

/** How the parts of the calendar talk to each other. */
export const useCalendarStore = defineStore('calendar', () => {
  /** the last change that a view has shown */
  const shownChange = ref(calendarChanges.value)
  /** spelt as the platform's apps know it */
  const jumpToTodayoToday = ref(false)
  const event = shallowRef<Partial<CalendarEvent> | null>({})
  const lastScrollPosition = ref<number | null>(null)

  /** The views must load their days again. */
  const REFETCH_CALENDAR_VIEW = computed(() => shownChange.value !== calendarChanges.value)

  /** True asks for it. */
  function SET_REFETCH_CALENDAR_VIEW(wanted: boolean): void {
    if (wanted) calendarChanges.value++
    else shownChange.value = calendarChanges.value
  }

  /**
   * Runs a load of a view. Only the changes made before it count as shown afterwards: what was changed while it ran asks
   * for another one, and so does a load that fails.
   */
  async function load<Result>(request: () => Promise<Result>): Promise<Result> {
    const before = calendarChanges.value
    const result = await request()
    shownChange.value = before
    return result
  }

  return {
    shownChange,
    jumpToTodayoToday,
    event,
    lastScrollPosition,
    REFETCH_CALENDAR_VIEW,
    JUMP_TO_TODAY: computed(() => jumpToTodayoToday.value),
    GET_EVENT: computed(() => event.value),
    GET_GRID_LAST_SCROLL_POSITION: computed(() => lastScrollPosition.value),
    SET_REFETCH_CALENDAR_VIEW,
    SET_JUMP_TO_TODAY: (jump: boolean) => void (jumpToTodayoToday.value = jump),
    SET_EVENT: (edited: Partial<CalendarEvent> | null) => void (event.value = edited),
    SET_GRID_LAST_SCROLL_POSITION: (position: number | null) => void (lastScrollPosition.value = position),
    load,
  }
})
