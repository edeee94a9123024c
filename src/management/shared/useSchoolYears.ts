/*
 * Answers questions about the years of the school in the address, as computed values that follow
 * the school once it has loaded or changed. Each goes through getSchool, so all of them speak of
 * the same record.
 */
import { computed } from 'vue'
import { mySchool } from '@/models/people/me'
import { getCurrentActiveSchoolYear } from '@/models/people/schools'
import * as years from '@/models/people/schoolYears'
import { useManagementSchool } from './useManagementSchool'

/** The school years of the administered school. Other screens ask `models/people/schoolYears.ts` about the user's own. */
export function useSchoolYears() {
  const { school, schoolUuid } = useManagementSchool()
  // The user's own school can stand in until the administered one has come, but only if it is the
  // same school; otherwise the years of another would show.
  const own = () => (mySchool.value?.uuid === schoolUuid ? mySchool.value : undefined)
  const getSchool = computed(() => school.value ?? own())
  // Asks nothing while there is no school: the answer is undefined then, which is not the same as
  // a "no".
  const about = <Answer>(question: (of: NonNullable<typeof getSchool.value>) => Answer) =>
    computed(() => getSchool.value && question(getSchool.value))
  return {
    getSchool,
    schoolYears: computed(() => getSchool.value?.timetable?.schoolyears ?? []),
    activeSchoolYearId: computed(() => getSchool.value?.timetable?.active_schoolyear_id),
    currentSchoolYear: about(getCurrentActiveSchoolYear),
    upcomingSchoolYear: about(years.getUpcomingSchoolYear),
    hasMoreThanOneSchoolYear: about(years.hasMoreThanOneSchoolYear),
    isStartOfSchoolYear: about(years.isStartOfSchoolYear),
    isEndOfSchoolYear: about(years.isEndOfSchoolYear),
    isLast10WeeksOfSchoolYear: about(years.isLast10WeeksOfSchoolYear),
    is8WeeksAfterSchoolYearChange: about(years.is8WeeksAfterSchoolYearChange),
  }
}
