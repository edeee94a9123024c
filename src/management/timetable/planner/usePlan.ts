import { computed } from 'vue'
import { useRoute } from 'vue-router'
import { same } from '@/core/utils/same'
import { monday } from '@/kit/time-grid/pages'
import { useGridView } from '@/kit/time-grid/useGridView'
import { periodLabels, timeFrameOf, type LessonFrame } from '@/models/timetable/timeFrame'
import { useTimetableProject } from '../projects/useTimetableProject'
import { datedItems, weeklyItems } from './plannedItems'
import { findPlanned, type Planned } from './plans'

/** The plan that the address names, as the open project has it. */
export function usePlan() {
  const route = useRoute()
  const { activeTimetableProject } = useTimetableProject()
  /** Each week is planned by itself. Otherwise one week holds for all. */
  const calendarMode = computed(() => Boolean(activeTimetableProject.value?.calendar_view))
  const view = useGridView()

  const planned = computed<Planned | undefined>((before) => {
    const { entity, id } = route.params
    // the next page is on its way in
    return entity ? findPlanned(entity, String(id)) : before
  })
  const week = computed(() => monday(view.value.startDate))
  const items = computed(() => {
    if (!planned.value) return []
    return calendarMode.value ? datedItems(planned.value, week.value) : weeklyItems(planned.value)
  })
  /** The same one as long as it says the same, since the grid is laid out by it. */
  const frame = computed((before?: LessonFrame) => {
    const next = timeFrameOf(items.value, periodLabels.value, { isPlanned: true })
    return same(before, next) ? before! : next
  })
  return { view, week, calendarMode, planned, items, frame }
}
