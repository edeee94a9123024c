import type { RouteLocationNormalized } from 'vue-router'
import { can } from '@/core/utils/can'
import { keptRights } from './entityRights'

/** What opens in place of a tab that somebody may not see, in this order. */
const instead = {
  'view-entries': 'classbook-entity-details-entries',
  'view-notices': 'classbook-entity-entries-comments',
  'view-homeworks': 'classbook-entity-entries-homework',
  'view-absences': 'classbook-entity-details-absences',
}

/** Leads to a tab of the class book that the user may see, as far as his rights are known by now. */
export function classbookPermissionGuard(to: RouteLocationNormalized) {
  const { name, params, query, meta } = to
  if (!('classbook' in params)) return
  if (!params['id']) return name === 'classbook-entity-details' ? undefined : elsewhere('classbook-entity-details')
  const record = { can: keptRights(params) }
  if (!record.can || (meta.can && can(meta.can, record))) return
  const granted = Object.entries(instead).find(([right]) => can(right, record))
  return granted && elsewhere(granted[1])

  function elsewhere(name: string) {
    return { name, params, query, replace: true }
  }
}
