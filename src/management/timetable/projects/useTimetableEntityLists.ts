import { computed, onScopeDispose, ref, watch } from 'vue'
import { useRoute } from 'vue-router'
import { faultOf, isRequestError, type Fault } from '@/core/http/requestError'
import { language } from '@/core/text/texts'
import { bookables } from '@/models/timetable/bookables'
import { grades } from '@/models/timetable/grades'
import { subjects } from '@/models/timetable/subjects'
import { teachers } from '@/models/timetable/teachers'
import { useTimetablePlannerStore } from '@/store/timetablePlanner'
import { useManagementSchool } from '../../shared/useManagementSchool'

function byShortcut<Row extends { shortcut: string | null }>(rows: readonly Row[]): Row[] {
  const { compare } = new Intl.Collator(language.value, { numeric: true })
  return [...rows].sort((one, other) => compare(one.shortcut ?? '', other.shortcut ?? ''))
}

/**
 * Fills the tables with the planner's data of the administered school, and lists who and what can be planned.
 * `openNewTimetablePage` follows when they are there, unless the user has gone elsewhere by then.
 */
export function useTimetableEntityLists(openNewTimetablePage: () => unknown = () => {}) {
  const toManagement = Boolean(useRoute().meta.switchManagementData)
  const planner = useTimetablePlannerStore()
  const { school, hasFailed: hasNoSchool, fetchSchool } = useManagementSchool()

  let isShown = true
  onScopeDispose(() => (isShown = false))

  const fault = ref<Fault>()
  async function open(load: (school_id: number) => Promise<unknown>): Promise<void> {
    if (!school.value) return
    fault.value = undefined
    try {
      await load(school.value.id)
      if (isShown && state.value === 'ready') await openNewTimetablePage()
    } catch (failure) {
      // the page says so itself
      if (!isRequestError(failure)) throw failure
      fault.value = faultOf(failure)
    }
  }
  const change = (school_id: number) => planner.switchTimeTableEntities({ toManagement, school_id })
  /** The project that was chosen, if there is one: another year would look the same. */
  function again(school_id: number) {
    const { school: of, 'version-uuid': id } = planner.headers
    const isKnown = Number(of) === school_id && planner.projects.some((project) => project.id === id)
    return isKnown ? planner.loadManagementTimetableProject({ id: id!, school_id }) : change(school_id)
  }

  const state = computed(() => {
    if (!school.value) return hasNoSchool.value ? 'failed' : 'loading'
    if (planner.isOpening) return 'loading'
    return planner.timetableFromPlanner === null ? 'failed' : 'ready'
  })
  watch(
    () => school.value?.id,
    () => open(change),
    { immediate: true },
  )

  return {
    allEntities: computed(() => ({
      teachers: byShortcut(teachers.all()),
      grades: byShortcut(grades.all()),
      bookables: byShortcut(bookables.all()),
      subjects: byShortcut(subjects.all()),
    })),
    state,
    /** why it has failed */
    fault: computed(() => hasNoSchool.value || fault.value),
    retry: () => (school.value ? open(again) : fetchSchool()),
  }
}
