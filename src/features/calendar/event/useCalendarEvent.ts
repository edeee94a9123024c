import { ref, shallowRef } from 'vue'
import type { EventReply } from '@/api/replies/calendar'
import { isGoneOrForbidden, isRequestError } from '@/core/http/requestError'
import { getCalendarEventById } from '@/models/calendar/events'

/** One event of the platform, loaded by its id. */
export function useCalendarEvent() {
  const localEvent = shallowRef<EventReply>()
  /** The platform could not answer, which says nothing about the event. */
  const isUnreachable = ref(false)
  const isLoading = ref(false)
  let latest = 0

  async function fetchEventById(id: number): Promise<void> {
    const asked = ++latest
    isUnreachable.value = false
    isLoading.value = true
    try {
      // without an event, the window itself says why
      const { data } = await getCalendarEventById(id, { showMessages: false })
      if (asked === latest) localEvent.value = data
    } catch (failure) {
      if (!isRequestError(failure)) throw failure
      if (asked !== latest) return
      isUnreachable.value = !isGoneOrForbidden(failure)
      if (!isUnreachable.value) localEvent.value = undefined
    } finally {
      if (asked === latest) isLoading.value = false
    }
  }

  return { localEvent, isUnreachable, isLoading, fetchEventById }
}
