import { defineStore } from 'pinia'
import { computed, ref, shallowRef } from 'vue'
import { calendarChanges, type CalendarEvent } from '@/models/calendar/events'

/** How the parts of the calendar talk to each other. */
export const useCalendarStore = defineStore('calendar', () => {
  /** the last change that a view has shown */
  const shownChange = ref(calendarChanges.value)
  /** The views must load their days again. */
  const isOutdated = computed(() => shownChange.value !== calendarChanges.value)
  /** Makes the views load afresh. */
  const reload = () => void (shownChange.value = -1)
  const jumpsToToday = ref(false)
  /** what the editor begins with */
  const event = shallowRef<Partial<CalendarEvent> | null>({})
  const lastScrollPosition = ref<number | null>(null)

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

  return { shownChange, isOutdated, reload, jumpsToToday, event, lastScrollPosition, load }
})
