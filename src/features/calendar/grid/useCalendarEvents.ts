/*
 * Holds the events around the shown days and turns them into the items of the view. When the view
 * leaves what was fetched, the platform is asked, and a stored copy fills in meanwhile if nothing
 * is known of these days. Both are merged into the same list by their span, so a later answer
 * replaces the copy there. An outdated store starts a load as well.
 */
import { askTwice } from '@/core/http/askTwice'
import { isRequestError } from '@/core/http/requestError'
import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import type { EventReply } from '@/api/replies/calendar'
import { useRefresh } from '@/core/utils/useRefresh'
import type { GridView } from '@/kit/time-grid/pages'
import { extended, holds, holdsPage, spanAround, spanShown, type Span } from '@/kit/time-grid/span'
import { useCalendarStore } from '@/store/calendar'
import { calendarItems } from '../items/calendarItems'
import { fetchEvents } from '../items/eventSpan'
import { withReply } from './heldEvents'
import { storedEvents } from './storedEvents'

/** The events around the shown days, kept up to date. */
export function useCalendarEvents(view: Readonly<Ref<GridView>>) {
  const calendar = useCalendarStore()
  const events = shallowRef<EventReply[]>([])
  const fetched = shallowRef<Span>()
  /** days of which there is only what an earlier visit has left */
  const stored = shallowRef<Span>()
  // A count instead of a flag, as loads can overlap: the first to end must not hide that another
  // still runs.
  const running = ref(0)
  const failed = ref(false)
  let asked = 0
  let answered = 0

  const isHeld = computed(() => holds(fetched.value, view.value))
  /** Nothing is known of the shown days. */
  const isUnknown = computed(() => !holdsPage(fetched.value, view.value) && !holdsPage(stored.value, view.value))
  const items = computed(() => {
    const span = spanShown(view.value)
    return events.value.flatMap((event) => calendarItems(event, span))
  })

  async function fillFromStorage(): Promise<void> {
    const copy = await storedEvents(view.value)
    // While the storage was read, the platform may have answered, and an older copy must not
    // replace that.
    if (!copy || !isUnknown.value) return
    events.value = withReply(events.value, copy.events, copy.span)
    stored.value = copy.span
  }

  async function fetch(): Promise<void> {
    const mine = ++asked
    const span = spanAround(view.value)
    // a change may have moved an event to days that are held
    const startsAnew = calendar.isOutdated
    running.value++
    try {
      const { data } = await calendar.load(() => askTwice(async () => (await fetchEvents(span)).network))
      failed.value = false
      // what was asked for later is newer
      if (mine < answered) return
      // If request 2 answers before request 1, this is 2 and the late answer of 1 is dropped
      // above.
      answered = mine
      events.value = withReply(startsAnew ? [] : events.value, data, span)
      fetched.value = extended(startsAnew ? undefined : fetched.value, span)
    } catch (failure) {
      // The failure of an older request says nothing about the latest one.
      if (mine === asked) failed.value = true
      if (!isRequestError(failure)) throw failure
    } finally {
      running.value--
    }
  }
  const load = useRefresh(fetch, () => true)

  // The fetched span is watched too: if the view moved on during a load, its answer may not cover
  // it, and another load follows. A failed load leaves the span as it was, so it does not set this
  // off again.
  watch(
    [view, fetched],
    () => {
      if (isHeld.value) return
      if (isUnknown.value) void fillFromStorage()
      void load()
    },
    { immediate: true },
  )
  watch(
    () => calendar.isOutdated,
    (outdated) => outdated && load(),
  )
  return { items, isUnknown, failed, isLoading: computed(() => running.value > 0), load }
}
