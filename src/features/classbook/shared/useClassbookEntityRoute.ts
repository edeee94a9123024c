import { computed } from 'vue'
import { useRoute } from 'vue-router'
import type { ClassbookEntityType } from '@/api/ClassbookApi'
import { mySchool } from '@/models/people/me'
import { getCurrentActiveSchoolYear, getSchoolYearByClassbokId } from '@/models/people/schools'

/** The grade, course or user of a class book that the address names. */
export function useClassbookEntityRoute() {
  const route = useRoute()
  const param = (name: string) =>
    // on the way out, the address is another screen's
    computed<string>((before = '') => (route.params['classbook'] ? String(route.params[name] ?? '') : before))
  const classbookId = param('classbook')
  const entityName = param('entity')

  return {
    classbookId,
    entityId: param('id'),
    entityName: computed(() => entityName.value as ClassbookEntityType),
    schoolYear: computed(() => {
      const school = mySchool.value
      return school && (getSchoolYearByClassbokId(school, classbookId.value) ?? getCurrentActiveSchoolYear(school))
    }),
  }
}
