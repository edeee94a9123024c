import { computed } from 'vue'
import { useRoute, useRouter, type LocationQuery, type LocationQueryRaw } from 'vue-router'
import { closeWindow, openWindow } from '@/core/routing/addressWindow'
import { changeQuery } from '@/core/routing/changeQuery'
import type { Group } from '@/kit/time-grid/threads'
import type { PlannedItem } from './plannedItems'

type Span = Pick<PlannedItem, 'time_begins_at' | 'time_ends_at'>

const nothing = {
  lessonId: undefined,
  weekday: undefined,
  week: undefined,
  time_begins_at: undefined,
  time_ends_at: undefined,
  active_slot: undefined,
}
export const withoutSelection = (query: LocationQuery): LocationQueryRaw => ({ ...query, ...nothing })

/** What is edited: the address names a lesson, or the time of a new one. */
export function usePlannerSelection() {
  const route = useRoute()
  const router = useRouter()
  const select = (query: LocationQueryRaw) => void openWindow(router, { ...nothing, ...query })

  /** the weekday and the time, as far as they are named */
  const time = computed(() => {
    const { weekday, time_begins_at, time_ends_at } = route.query
    if (!weekday || !time_begins_at || !time_ends_at) return undefined
    return { weekday: Number(weekday), time_begins_at: Number(time_begins_at), time_ends_at: Number(time_ends_at) }
  })
  const isNew = computed(() => Boolean(route.query['active_slot']))

  return {
    lessonId: computed(() => route.query['lessonId']),
    time,
    isNew,
    selectionKey: computed(() => JSON.stringify([route.query['lessonId'], time.value])),
    /** The address names the time of many lessons, which are listed. */
    isList: computed(() => Boolean(time.value) && !isNew.value),
    isSelected: (weekday: number, span: Span) =>
      isNew.value &&
      time.value?.weekday === weekday &&
      time.value.time_begins_at === span.time_begins_at &&
      time.value.time_ends_at === span.time_ends_at,
    openLesson: ({ id }: Pick<PlannedItem, 'id'>) => select({ lessonId: id }),
    activateSlot: (weekday: number, { time_begins_at, time_ends_at }: Span) =>
      select({ weekday, time_begins_at, time_ends_at, active_slot: 'true' }),
    /** Lists the lessons of a time at which there are too many for the grid. */
    openList: (threads: Group<PlannedItem>) => {
      const all = threads.flat()
      select({
        week: all[0]!.week,
        weekday: all[0]!.weekday,
        time_begins_at: Math.min(...all.map((item) => item.time_begins_at)),
        time_ends_at: Math.max(...all.map((item) => item.time_ends_at)),
      })
    },
    /** Goes back to the plan as it was, past the list if the lesson was chosen there. */
    close: () => closeWindow(router, ...Object.keys(nothing)),
    /** Forgets it where the plan has become another one. */
    drop: () => changeQuery(router, nothing),
  }
}
