import { computed, nextTick, shallowRef, watch, type ComputedRef } from 'vue'
import { errorReporter } from '@/core/notices/errorReporter'
import { dayjs } from '@/core/utils/dates'
import { same } from '@/core/utils/same'
import { lessons, type Lesson } from '@/models/timetable/lessons'
import { findTime } from '@/models/timetable/times'
import type { Place } from './moveLesson'
import type { PlannedItem } from './plannedItems'
import { usePlannerSelection } from './usePlannerSelection'

interface Plan {
  items: ComputedRef<PlannedItem[]>
  /** the Monday of the shown week */
  week: ComputedRef<string>
  calendarMode: ComputedRef<boolean>
  /** The plan is drawn, and not what stands in its place while it loads. */
  isDrawn: ComputedRef<boolean>
}

const page = '.planner-grid .active-slide'
/** The first of these elements that the shown week has. */
const find = (ids: readonly string[]) =>
  document.querySelector<HTMLElement>(`${page} :is(${ids.map((id) => `[id="${id}"]`).join()})`)
const focus = (element?: HTMLElement | null) =>
  (element?.matches('button') ? element : element?.querySelector('button'))?.focus({ preventScroll: true })

/** What the editor is about: a lesson of the plan, or the time of a new one, and where that stands on the page. */
export function useEditedLesson({ items, week, calendarMode, isDrawn }: Plan) {
  const { lessonId, time, isNew, close, drop } = usePlannerSelection()
  const item = computed(() => items.value.find(({ id }) => id === lessonId.value))

  /** the same one as long as it says the same */
  const timeParams = computed((before?: Place): Place => {
    const span = { time_begins_at: 0, time_ends_at: 0, ...(time.value ?? item.value) }
    const { time_begins_at, time_ends_at } = span
    const day = span.weekday ?? null
    const period = findTime(span, { matchInside: false })
    const date = calendarMode.value
      ? dayjs(week.value)
          .add((day ?? 1) - 1, 'day')
          .unix()
      : null
    const next = { day, time_id: period?.id ?? null, hour: period?.hour ?? null, time_begins_at, time_ends_at, date }
    return same(before, next) ? before! : next
  })

  function findPlace(): { beside?: HTMLElement } {
    const { day, time_begins_at, time_ends_at } = timeParams.value
    const span = `${day}-${time_begins_at}-${time_ends_at}`
    // a further lesson stands beside those that are there already
    const sameTime = items.value.filter(
      (other) =>
        other.weekday === day && other.time_begins_at === time_begins_at && other.time_ends_at === time_ends_at,
    )
    const beside =
      find([`lesson${item.value?.id}`]) ??
      find([`lesson-${span}`, `slot-${span}`]) ??
      find(sameTime.map(({ id }) => `lesson${id}`))
    if (!beside) errorReporter.throwError('popover target element could not be found')
    return beside ? { beside } : {}
  }
  const isEdited = computed(() => isDrawn.value && Boolean(item.value || isNew.value))
  const place = shallowRef<{ beside?: HTMLElement }>()
  watch([isEdited, item, timeParams], () => (place.value = isEdited.value ? findPlace() : undefined), {
    flush: 'post',
  })

  /** The keyboard goes on where the lesson stands. */
  async function leave(saved?: Lesson['id']): Promise<void> {
    const beside = place.value?.beside
    await close()
    await nextTick()
    focus(
      saved === undefined
        ? beside
        : document.querySelector<HTMLElement>(`${page} :is([id="lesson${saved}"], [id^="lesson${saved}-"])`),
    )
  }
  watch(week, () => void drop())

  return {
    selectedLesson: computed(() => lessons.find(item.value?.lesson_id)),
    occurs: computed(() => item.value?.occurs ?? null),
    timeParams,
    place,
    leave,
  }
}
