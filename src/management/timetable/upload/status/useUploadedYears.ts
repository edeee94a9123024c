import { shallowRef, watch, type Ref } from 'vue'
import type { SchoolYearDetails } from '@/api/replies/people'
import type { SchoolTimetable } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { ifPossible } from '@/core/http/attempt'

/** The school years that uploads have made, read again with each new state of the timetable. */
export function useUploadedYears(timetable: Readonly<Ref<SchoolTimetable | undefined>>) {
  const schoolYears = shallowRef<readonly SchoolYearDetails[]>([])
  let latest = 0

  async function readYears(): Promise<void> {
    const id = timetable.value?.id
    if (id === undefined) return
    const mine = ++latest
    const reply = await ifPossible(() => TimetableApi.getTimetableSchoolYears(id, { showMessages: false }))
    // an open menu closes when its row is drawn anew
    const isNews = reply?.data && JSON.stringify(reply.data) !== JSON.stringify(schoolYears.value)
    if (mine === latest && isNews) schoolYears.value = reply.data
  }
  watch(timetable, readYears, { immediate: true })
  return { schoolYears, readYears }
}
