import { computed } from 'vue'
import { useRoute } from 'vue-router'
import { getCurrentActiveClassbook } from '@/models/people/schools'
import { useManagementStore } from '@/store/management'

/**
 * The school that a page administers. The page lives no longer than its school: for another one the frame builds it anew,
 * so whatever it still sends goes to the school that it shows.
 */
export function useManagementSchool() {
  const store = useManagementStore()
  const schoolUuid = String(useRoute().params['schoolUuid'] ?? '')
  if (schoolUuid) store.managementSchoolUuid = schoolUuid
  const isMine = () => store.managementSchoolUuid === schoolUuid
  /** missing until it has come */
  const school = computed(() => (isMine() ? store.school : undefined))
  return {
    schoolUuid,
    school,
    hasFailed: computed(() => isMine() && store.failed),
    /** Loads it anew, after it was changed or has not come. */
    fetchSchool: store.load,
    getCurrentActiveClassbook: () => school.value && getCurrentActiveClassbook(school.value),
    getCurrentSchoolYearId: () => school.value?.timetable?.active_schoolyear_id ?? undefined,
  }
}
