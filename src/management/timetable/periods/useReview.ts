import { computed, ref, shallowRef, watch } from 'vue'
import type { Period, TimetableChanges } from '@/api/replies/periods'
import { TimetableApi } from '@/api/TimetableApi'
import { useLoad } from '@/core/http/useLoad'
import { d, dayjs } from '@/core/utils/dates'
import { getActivePeriod, withNewPeriod } from './periodDates'
import type { PeriodPlan } from './usePeriods'

export type Review = ReturnType<typeof useReview>
export type ReviewWindow = 'changes' | 'details' | 'overwrite' | 'no-active-period'

/**
 * What a timetable would change that came after the school year had begun. It becomes a period of its own, or takes the
 * place of the present one, past days included.
 */
export function useReview({ periods, savedPeriods, selectedSchoolYear, place, save: savePeriods }: PeriodPlan) {
  const open = ref<ReviewWindow>()
  /** It is about a new period. Otherwise the platform has refused to save what changes the past. */
  const suggestNewPeriod = ref(false)
  const localPeriod = shallowRef<Period>()
  const selectedEntity = ref('')

  /** The present period, as the new timetable would make it. */
  const difference = shallowRef<Period[]>([])
  const question = shallowRef<{ answer?: TimetableChanges | null }>()
  const {
    data: changes,
    failed: hasFailed,
    load: retry,
  } = useLoad(
    () => question.value,
    async (asked) => {
      if (!asked || asked.answer) return asked?.answer ?? undefined
      if (!difference.value.length) return []
      const params = { changes: difference.value }
      return (await TimetableApi.getTimetableSchoolYearPeriodsDiff(...place.value!, { params })).data
    },
  )
  /** The timetable that waits takes the place of the present one, but not of one that somebody has just chosen. */
  function takesPending(): boolean {
    const active = getActivePeriod(periods.value)
    const saved = savedPeriods.value.find(({ id }) => id === active?.id)
    return suggestNewPeriod.value || active?.upload_group_id === saved?.upload_group_id
  }
  function compare(answer?: TimetableChanges | null) {
    const pending = takesPending() && selectedSchoolYear.value?.pending_upload_group_id
    const active = getActivePeriod(periods.value)
    difference.value = active ? [pending ? { ...active, upload_group_id: pending } : active] : []
    question.value = { answer }
  }
  const hasActivePeriod = computed(() => difference.value.length > 0)
  // the back button may lead to another school year
  watch(
    () => place.value?.join(),
    () => (open.value = undefined),
  )

  function reviewChanges() {
    const { ends_at, pending_upload_group } = selectedSchoolYear.value!
    suggestNewPeriod.value = true
    localPeriod.value = {
      begins_at: d.timestamp(dayjs().startOf('day')),
      ends_at: d.timestamp(ends_at),
      upload_group: pending_upload_group,
      upload_group_id: pending_upload_group?.id,
      meta: { displayname: 'X' },
    }
    compare()
    open.value = 'changes'
  }

  function createPeriod() {
    periods.value = withNewPeriod(periods.value, savedPeriods.value, localPeriod.value!)
    open.value = undefined
  }

  type Options = Parameters<typeof savePeriods>[0]
  async function send(options: Options): Promise<boolean> {
    const { isSaved, refusal } = await savePeriods(options)
    if (isSaved) question.value = undefined
    // whatever else went wrong cannot be forced
    else if (!refusal?.invalid && (refusal?.getDiff || refusal?.invalid === false)) {
      suggestNewPeriod.value = false
      compare(refusal.getDiff)
      open.value = hasActivePeriod.value ? 'changes' : 'no-active-period'
    }
    return isSaved
  }
  const saving = shallowRef<Promise<boolean>>()
  /** Tells whether the platform has taken the periods. */
  const save = (options?: Options) => (saving.value ??= send(options).finally(() => (saving.value = undefined)))

  return {
    open,
    suggestNewPeriod,
    localPeriod,
    selectedEntity,
    difference,
    place,
    changes,
    hasFailed,
    retry,
    hasActivePeriod,
    reviewChanges,
    createPeriod,
    save: () => save(),
    saving,
    overwrite: () => save({ force: true, usePendingUpload: takesPending() }),
    openEntityDiff(type: string) {
      selectedEntity.value = type
      open.value = 'details'
    },
  }
}
