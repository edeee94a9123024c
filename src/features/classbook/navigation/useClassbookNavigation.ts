import { useRoute, useRouter, type LocationQueryRaw } from 'vue-router'
import type { ClassbookEntityType } from '@/api/ClassbookApi'
import type { SchoolYear } from '@/api/replies/people'
import type { Id } from '@/api/replies/timetable'
import { changeQuery } from '@/core/routing/changeQuery'
import type { Permissions } from '@/core/utils/can'
import { d, dayjs } from '@/core/utils/dates'
import { useDevice } from '@/core/utils/useDevice'
import { keepRights } from '../shared/entityRights'
import { useClassbookEntityRoute } from '../shared/useClassbookEntityRoute'
import type { SubTab } from './tabs'

const firstTabs: Record<ClassbookEntityType, string> = {
  grades: 'classbook-entity-details-entries',
  courses: 'classbook-entity-details-users',
  users: 'classbook-entity-details-entries',
}

/** From today to the end of the school year, and the whole year when it has ended or is still to come. */
function homeworkRange(year?: SchoolYear) {
  const today = dayjs().startOf('day')
  const end = dayjs(year?.ends_at).endOf('day')
  const begin = year && dayjs(year.begins_at).startOf('day')
  return {
    begins_at: d.timestamp(begin && (begin.isAfter(today) || end.isBefore(today)) ? begin : today),
    ends_at: d.timestamp(end),
  }
}

/** The ways through a class book. */
export function useClassbookNavigation() {
  const route = useRoute()
  const router = useRouter()
  const { hasMobileSize } = useDevice()
  const { schoolYear } = useClassbookEntityRoute()

  /** What a tab begins with. */
  function queryOf(tab: SubTab['id']): LocationQueryRaw {
    const { entity, filters } = route.query
    if (tab === 'homeworks') return { entity, ...homeworkRange(schoolYear.value), filters: 'CUSTOM' }
    return tab === 'statistics' ? { entity, filters: filters ?? 'ALL' } : { entity }
  }

  return {
    /** Another class, course or person; the tab stays. */
    navigateEntityObject: ({ id, can }: { id: Id; can?: Permissions }, entity: ClassbookEntityType) => {
      const isFirst = route.name === 'classbook-entity-details'
      const params = { classbook: String(route.params['classbook']), entity, id: String(id) }
      keepRights(params, can)
      // it belongs to the person who was shown before
      const { grades_enrollment_id: _, ...query } = route.query
      const name = isFirst ? firstTabs[entity] : (route.name ?? undefined)
      return router.push({ name, params, query, replace: !hasMobileSize.value })
    },
    /** Another list in the left column. */
    navigateMainEntityTab: (entity: ClassbookEntityType) => changeQuery(router, { entity }),
    navigateSubEntityTab: ({ id, route: name }: SubTab) =>
      router.replace({ name, params: route.params, query: queryOf(id) }),
    navigateClassbook: (classbook: number) =>
      router.replace({ name: 'classbook-overview', params: { classbook: String(classbook) } }),
  }
}
