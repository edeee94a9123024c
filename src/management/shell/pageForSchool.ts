import type { RouteLocationNormalizedLoaded, RouteLocationRaw } from 'vue-router'
import { SchoolApi } from '@/api/SchoolApi'
import { getCurrentActiveClassbook } from '@/models/people/schools'

/**
 * The same page for another school. What is the present one's own stays behind: its classes, groups, years, roles and class
 * books, and the filters in the query.
 */
export async function pageForSchool(
  { name, params }: Pick<RouteLocationNormalizedLoaded, 'name' | 'params'>,
  schoolUuid: string,
): Promise<RouteLocationRaw> {
  const shared = Object.fromEntries(
    ['entity', 'type', 'uuid'].flatMap((key) => (params[key] ? [[key, params[key]]] : [])),
  )
  const page = (to: typeof name, more = {}) => ({ name: to!, params: { schoolUuid, ...shared, ...more } })
  if (name === 'management-timetable') return page(name, { entity: 'grades', id: 0 })
  if (name !== 'management-exports') return page(name)
  const classbook = getCurrentActiveClassbook(await SchoolApi.getSchoolExtended(schoolUuid))
  return classbook ? page(name, { classbook: classbook.id }) : page('school-stats')
}
