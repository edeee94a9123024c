/*
 * Asks the platform whether other absences fall into the chosen time, at once and again whenever
 * the range changes, and keeps the answer in a ref.
 */
import { ref, watch, type Ref } from 'vue'
import { ClassbookApi } from '@/api/ClassbookApi'
import { ifPossible } from '@/core/http/attempt'
import { d, dayjs } from '@/core/utils/dates'
import type { Range } from './dateLimits'
import type { AbsenceForm } from './useAbsenceForm'

/** Whether there is another absence in that time. It does not forbid this one. */
export function useOverlap(range: Ref<Range>, { absence, classbook, entity, who }: AbsenceForm): Ref<boolean> {
  const { uuid } = absence
  const isOverlapping = ref(false)
  let latest = 0
  watch(
    [() => d.timestamp(range.value.begins_at), () => d.timestamp(range.value.ends_at)],
    async ([from, to]) => {
      const mine = ++latest
      if ((uuid && absence.can?.['update'] !== 1) || dayjs(from).isAfter(to)) return
      // Two are enough: at most one of them is the absence itself, so another would still show.
      const params = { with_deleted: 0, limit: 2, begins_at: from, ends_at: to }
      const subject = uuid ? (['users', absence.user_id!] as const) : ([entity, who.id] as const)
      const reply = await ifPossible(() =>
        ClassbookApi.getAbsencesByEntityNameEntityId(classbook, ...subject, { params, showMessages: false }),
      )
      // A slow, older reply must not overwrite a newer one. Without a reply the last answer stays.
      if (reply && mine === latest) isOverlapping.value = reply.data.absences.some((other) => other.uuid !== uuid)
    },
    { immediate: true },
  )
  return isOverlapping
}
