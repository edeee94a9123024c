import { computed, onScopeDispose, ref, watch, watchEffect } from 'vue'
import { useRoute, type RouteLocationNormalized, type RouteParamsGeneric } from 'vue-router'
import type { EntityType } from '@/api/TimetableApi'
import { askTwice } from '@/core/http/askTwice'
import { EmptyReply } from '@/core/http/cacheHttp'
import { faultOf, isRequestError, type Fault } from '@/core/http/requestError'
import { useWayBack } from '@/core/routing/useWayBack'
import { steadyComputed } from '@/core/utils/same'
import { sleep } from '@/core/utils/sleep'
import { useRefresh } from '@/core/utils/useRefresh'
import { monday } from '@/kit/time-grid/pages'
import { spanAround } from '@/kit/time-grid/span'
import { useGridView } from '@/kit/time-grid/useGridView'
import { periodLabels, timeFrameOf } from '@/models/timetable/timeFrame'
import { useLessonsStore, type TimetableOwner } from '@/store/lessons'

function ownerOf({ entity, id }: RouteParamsGeneric): TimetableOwner {
  const text = String(id)
  return { entity: entity as EntityType, id: text && Number.isFinite(Number(text)) ? Number(text) : text }
}

/** Lets the screen open with the lessons that the device has: it is drawn only once then. Slow ones come later. */
export async function showStored({ params, query }: RouteLocationNormalized): Promise<void> {
  const lessons = useLessonsStore()
  lessons.choose(ownerOf(params))
  await Promise.race([lessons.fillWeek(String(query['startDate'])), sleep(50)])
}

/** The timetable that the address names: its lessons around the shown week, kept up to date. */
export function useTimetable() {
  const route = useRoute()
  const view = useGridView()
  const lessons = useLessonsStore()
  const leave = useWayBack()

  const owner = steadyComputed<TimetableOwner>((before) =>
    // the next screen is on its way in
    !route.params['entity'] && before ? before : ownerOf(route.params),
  )
  /** those of the shown week and its neighbours */
  const near = computed(() => lessons.around(view.value.startDate))
  const frame = steadyComputed(() => timeFrameOf(near.value, periodLabels.value))

  /** why the last try to get the present plan failed */
  const failed = ref<Fault | false>(false)
  const tellsFailure = ref(false)
  const running = ref(0)
  const isRefreshing = ref(false)
  const isLoading = computed(() => isRefreshing.value || (running.value > 0 && !lessons.isHeld(view.value.startDate)))

  let gone = false
  onScopeDispose(() => (gone = true))

  function fail(failure: unknown): void {
    const fault = faultOf(failure)
    if (fault === 'forbidden') return void leave()
    // who has closed the window reads on without a network, until he asks for the plan himself
    const isTold = failed.value && !tellsFailure.value && !isRefreshing.value
    failed.value = fault
    tellsFailure.value = fault === 'unreachable' && !isTold
    if (!isRequestError(failure) && !(failure instanceof EmptyReply)) throw failure
  }

  async function load(): Promise<void> {
    const asked = owner.value
    const isAwaited = () => !gone && asked === owner.value
    running.value++
    try {
      // the week may have turned before it asks again
      await askTwice(() => lessons.load(spanAround(view.value)))
      if (isAwaited()) failed.value = tellsFailure.value = false
    } catch (failure) {
      if (isAwaited()) fail(failure)
    } finally {
      running.value--
    }
  }

  const isOpen = computed(() => route.name === 'timetable' && !route.query['time_begins_at'])
  const refreshQuietly = useRefresh(load, () => isOpen.value)
  /** The same when the user asks for it, and sees that it is under way. */
  async function refresh(): Promise<void> {
    isRefreshing.value = true
    try {
      await refreshQuietly()
    } finally {
      isRefreshing.value = false
    }
  }

  watch(
    [owner, () => monday(view.value.startDate)],
    ([next], before) => {
      if (next !== before[0]) failed.value = tellsFailure.value = false
      lessons.choose(next)
      void lessons.fillAround(view.value.startDate)
      // what is left of an earlier visit may be old
      if (next !== before[0] || !lessons.isLoaded(view.value.startDate)) void load()
    },
    { immediate: true },
  )

  // the device may have the weeks from different days: the date is that of the lessons on the screen
  watchEffect(() => {
    const change = lessons.changeOf(view.value.startDate)
    // while a week loads, the date of the one before stays
    if (change !== undefined || failed.value) lessons.substitutionChangeTime = change || null
  })

  return { view, owner, near, frame, failed, tellsFailure, isLoading, refresh }
}
