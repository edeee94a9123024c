import { computed } from 'vue'
import { useRoute } from 'vue-router'
import type { ClassbookEntityType } from '@/api/ClassbookApi'
import { mySchool } from '@/models/people/me'
import { getCurrentActiveSchoolYear, getSchoolYearByClassbokId } from '@/models/people/schools'
import { isSingleEntity } from '@/store/singleEntity'

/** The grade, course or user of a class book that the address names. */
export function useClassbookEntityRoute() {
  const route = useRoute()
  const param = (name: string) =>
    // on the way out, the address is another screen's
    computed<string>((before = '') => (route.params['classbook'] ? String(route.params[name] ?? '') : before))
  const classbookId = param('classbook')
  const entityId = param('id')
  const name = param('entity')
  const entityName = computed(() => name.value as ClassbookEntityType)

  return {
    classbookId,
    entityId,
    entityName,
    isSingle: computed(() => isSingleEntity(entityId.value)),
    /** Where the platform lists something: for a single one of them, or for the whole class book. */
    listUrl:
      (
        ofOne: (classbook: string, kind: ClassbookEntityType, id: string) => string,
        ofAll: (classbook: string) => string,
      ) =>
      () =>
        isSingleEntity(entityId.value)
          ? ofOne(classbookId.value, entityName.value, entityId.value)
          : ofAll(classbookId.value),
    schoolYear: computed(() => {
      const school = mySchool.value
      return school && (getSchoolYearByClassbokId(school, classbookId.value) ?? getCurrentActiveSchoolYear(school))
    }),
  }
}
