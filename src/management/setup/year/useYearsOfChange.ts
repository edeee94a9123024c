import { computed } from 'vue'
import { useRoute } from 'vue-router'
import { useSchoolYears } from '../../shared/useSchoolYears'

/** The years that a list of users is compared between. Only a change of the year has two. */
export function useYearsOfChange() {
  const route = useRoute()
  const { activeSchoolYearId, currentSchoolYear, upcomingSchoolYear } = useSchoolYears()
  const isChange = () => route.params['type'] === 'schoolyear-change'
  return {
    oldSchoolyearId: computed(() => (isChange() ? currentSchoolYear.value?.id : activeSchoolYearId.value)),
    newSchoolyearId: computed(() => (isChange() ? upcomingSchoolYear.value?.id : activeSchoolYearId.value)),
  }
}
