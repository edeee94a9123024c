import { computed } from 'vue'
import { dayjs } from '@/core/utils/dates'
import { useClock } from '@/core/utils/useClock'
import { timetable_meta } from '@/models/timetable/timetableMeta'

/** The project that the planner has open. */
export function useTimetableProject() {
  const now = useClock()
  const activeTimetableProject = computed(() => timetable_meta.all()[0])
  /** Its school year is over in three weeks, or already: time for the next one. */
  const isOldSchoolyear = computed(() => {
    const end = activeTimetableProject.value?.ends_at
    return Boolean(end) && dayjs(now.value).isAfter(end!.subtract(3, 'weeks'))
  })
  return { activeTimetableProject, isOldSchoolyear }
}
