import { computed, shallowRef } from 'vue'
import { useRoute } from 'vue-router'
import type { Period, PeriodsRefusal } from '@/api/replies/periods'
import { TimetableApi } from '@/api/TimetableApi'
import { tellFailure } from '@/core/http/attempt'
import type { Reply } from '@/core/http/http'
import { isRequestError } from '@/core/http/requestError'
import { isAsShown } from '@/core/http/saveChange'
import { useLoad } from '@/core/http/useLoad'
import { useTask } from '@/core/http/useTask'
import { sameInAnyOrder } from '@/core/utils/data'
import { useManagementSchool } from '../../shared/useManagementSchool'
import { getActivePeriod, heldPeriod } from './periodDates'

interface Outcome {
  isSaved: boolean
  /** what the platform says about periods that it does not take */
  refusal?: PeriodsRefusal | null
}
/** What people see of periods. The platform works out their lessons at any time, and notes when. */
const inWords = (periods: readonly Period[]) =>
  periods.map(({ id, begins_at, ends_at, upload_group_id }) => [id, begins_at, ends_at, upload_group_id].join())

export type PeriodPlan = ReturnType<typeof usePeriods>

/** How the administered school divides a school year into periods: as it is saved, and with what was changed since. */
export function usePeriods() {
  const route = useRoute()
  const { school, hasFailed, fetchSchool } = useManagementSchool()

  // a school without timetable has nothing to load
  const timetable = useLoad(
    () => school.value && (school.value.timetable?.id ?? null),
    async (id) => (id ? (await TimetableApi.getTimetable(id)).data : null),
  )
  const selectedSchoolYear = computed(() => {
    const { schoolyears = [], active_schoolyear_id } = timetable.data.value ?? {}
    const wanted = Number(route.params['schoolyear']) || active_schoolyear_id
    return active_schoolyear_id ? schoolyears.find(({ id }) => id === wanted) : undefined
  })
  /** Where the periods of the year are. */
  const place = computed(() => {
    const year = selectedSchoolYear.value
    return year && ([year.timetable_id ?? timetable.data.value!.id, year.id] as const)
  })
  async function readPeriods(): Promise<Period[]> {
    if (!place.value) return []
    const { data } = await TimetableApi.getTimetableSchoolYearPeriods(...place.value)
    return data.periods.map(heldPeriod)
  }
  const loaded = useLoad(() => place.value?.join(), readPeriods)

  const savedPeriods = computed(() => loaded.data.value ?? [])
  /** Changes belong to the list that they were made in. */
  const edited = shallowRef<{ of: readonly Period[]; periods: Period[] }>()
  const periods = computed({
    get: () => (edited.value?.of === savedPeriods.value ? edited.value.periods : savedPeriods.value),
    set: (changed) => (edited.value = { of: savedPeriods.value, periods: changed }),
  })
  const undo = () => void (edited.value = undefined)
  /** The year knows whether a timetable still waits. */
  async function reload() {
    await timetable.load()
    await loaded.load()
  }

  const { run, isRunning: isSaving } = useTask(async (force: boolean, changes: Period[]): Promise<Outcome> => {
    try {
      // they go back as a whole, and must fit each other: what a colleague has changed meanwhile cannot be joined
      const isSeen = await isAsShown(inWords(savedPeriods.value), async () => inWords(await readPeriods()), reload)
      if (!isSeen) return { isSaved: false }
      await TimetableApi.putTimetableSchoolYearPeriods(...place.value!, { force, changes })
    } catch (failure) {
      if (!isRequestError<Reply<PeriodsRefusal | null> | null>(failure)) throw failure
      tellFailure(failure)
      return { isSaved: false, refusal: failure.response?.data?.data }
    }
    // from here on they are saved, whether or not the new list comes
    undo()
    await reload()
    return { isSaved: true }
  })
  /** With `usePendingUpload` the present period gets the timetable that has come last. */
  async function save({ force = false, usePendingUpload = false } = {}): Promise<Outcome> {
    const pending = usePendingUpload && selectedSchoolYear.value?.pending_upload_group_id
    const active = getActivePeriod(periods.value)
    const changes = periods.value.map((period) =>
      pending && period === active ? { ...period, upload_group_id: pending } : period,
    )
    return (await run(force, changes)) ?? { isSaved: false }
  }

  return {
    school,
    selectedSchoolYear,
    place,
    periods,
    savedPeriods,
    pendingChanges: computed(() => !sameInAnyOrder(periods.value, savedPeriods.value)),
    undo,
    save,
    isSaving,
    isLoading: computed(() => [school, timetable.data, loaded.data].some(({ value }) => value === undefined)),
    hasFailed: computed(() => hasFailed.value || timetable.failed.value || loaded.failed.value),
    async retry() {
      if (hasFailed.value) await fetchSchool()
      if (timetable.failed.value) await timetable.load()
      if (loaded.failed.value) await loaded.load()
    },
  }
}
