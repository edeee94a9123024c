/*
 * Follows one lesson from the start of a drag to its end and turns a drop into a call of
 * moveLesson. The drop handlers read the lesson that start has kept, so they have to run before
 * end clears it. A free slot brings its own period, whereas a drop on lessons takes over their
 * time after two checks.
 */
import { computed, ref, shallowRef } from 'vue'
import { notice } from '@/core/notices/notices'
import { t } from '@/core/text/texts'
import { dayjs } from '@/core/utils/dates'
import type { Group } from '@/kit/time-grid/threads'
import type { PeriodLabel } from '@/models/timetable/timeFrame'
import { findTime } from '@/models/timetable/times'
import { moveLesson, type Place } from './moveLesson'
import type { PlannedItem } from './plannedItems'

/** Lessons move by the mouse; with the Alt key held they are copied. */
export function useDragging(isDated: () => boolean) {
  const dragged = shallowRef<PlannedItem>()
  /** the same once the browser has its picture of the lesson */
  const shown = shallowRef<PlannedItem>()
  const highlightedSlot = ref('')
  // Settled when the drag starts: pressing or releasing Alt on the way changes nothing.
  let isCopy = false

  function start(item: PlannedItem, event: DragEvent): void {
    isCopy = event.altKey
    dragged.value = item
    // Reads dragged again when the timer fires, so a drag that has ended by then does not leave a
    // lesson shown.
    setTimeout(() => (shown.value = dragged.value))
    if (!event.dataTransfer) return
    event.dataTransfer.effectAllowed = isCopy ? 'copy' : 'move'
    // some browsers drag nothing that has no data
    event.dataTransfer.setData('text/plain', '')
  }
  function end(): void {
    dragged.value = shown.value = undefined
    highlightedSlot.value = ''
  }
  /** The pointer is over the next place before it leaves this one. */
  const leave = (slot: string) => void (highlightedSlot.value === slot && (highlightedSlot.value = ''))

  function drop(place: Omit<Place, 'day' | 'date'>, date: string): void {
    // For '2024-01-03', a Wednesday, day is 3. Monday is 1 and Sunday 7.
    const day = dayjs(date)
    moveLesson(dragged.value!, { ...place, day: day.isoWeekday(), date: isDated() ? day.unix() : null }, { isCopy })
  }
  function dropOnSlot({ id, time_begins_at, time_ends_at, hour }: PeriodLabel, date: string): void {
    if (dragged.value) drop({ time_id: id, time_begins_at, time_ends_at, hour }, date)
  }
  function dropOnLessons(threads: Group<PlannedItem>, date: string): void {
    const item = dragged.value
    // The first lesson gives the time for the whole group.
    const target = threads[0]?.[0]
    if (!item || !target) return
    const { weekday, time_begins_at, time_ends_at, time_id, hour } = target
    const isSameTime =
      item.weekday === weekday && item.time_begins_at === time_begins_at && item.time_ends_at === time_ends_at
    // Has to come before the check of courses: back at its own place, the lesson would meet its
    // own course there and raise the error.
    if (isSameTime) return
    if (threads.flat().some(({ course_id }) => course_id === item.course_id))
      return notice({ type: 'error', text: t('management.timetable_popover.duplicated_lessons_warning') })
    // A lesson without a period gets the one that findTime has for its time, or null.
    const period = time_id ?? findTime(target, { matchInside: false })?.id ?? null
    drop({ time_id: period, time_begins_at, time_ends_at, hour }, date)
  }

  return {
    shown,
    isDragging: computed(() => Boolean(shown.value)),
    highlightedSlot,
    start,
    end,
    leave,
    dropOnSlot,
    dropOnLessons,
  }
}
