import { computed } from 'vue'
import { TimetableApi } from '@/api/TimetableApi'
import { ifPossible } from '@/core/http/attempt'
import { useLoad } from '@/core/http/useLoad'
import { useRefresh } from '@/core/utils/useRefresh'
import { useManagementSchool } from './useManagementSchool'

/**
 * The timetable of the administered school, with the state of its latest upload. It is asked for again and again, with a
 * pause in milliseconds between; a try that fails changes nothing then.
 */
export function useSchoolTimetable(pause: number) {
  const { school, hasFailed, fetchSchool } = useManagementSchool()
  const timetableId = computed(() => school.value?.timetable?.id)
  const fetchTimetable = async (id = timetableId.value, options = {}) =>
    id === undefined ? undefined : (await TimetableApi.getTimetable(id, options)).data
  const {
    data: timetable,
    failed,
    load,
  } = useLoad(
    () => timetableId.value,
    (id) => fetchTimetable(id),
  )

  async function refresh() {
    const present = await ifPossible(() => fetchTimetable(timetableId.value, { showMessages: false }))
    if (present) timetable.value = present
  }
  useRefresh(refresh, () => Boolean(timetable.value || failed.value), pause)

  return {
    school,
    timetableId,
    /** missing until it has come, and for schools without one */
    timetable,
    hasFailed: computed(() => hasFailed.value || (!timetable.value && failed.value)),
    reload: () => (hasFailed.value ? fetchSchool() : load()),
  }
}
