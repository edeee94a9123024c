import { LeadsApi, type Lead } from '@/api/LeadsApi'
import { errorReporter } from '@/core/notices/errorReporter'
import type { Permissions } from '@/core/utils/can'
import { stored } from '@/core/utils/stored'

export const visitorTypes = ['admin', 'teacher', 'parent', 'student'] as const
export type VisitorType = (typeof visitorTypes)[number]

type Counts = { [Kind in 'teacher' | 'student' | 'parent' as `visited_${Kind}_count`]?: number }
export interface InterestingLead extends Lead, Counts {
  visited_count?: number
  can?: Permissions | null
}

/** Each visit of these pages is counted. */
export function reportVisit(page: string): void {
  errorReporter.throwError(`marketing - ${page}`)
  errorReporter.addBreadcrumb({ category: 'marketing', message: `marketing - ${page}`, level: 'warning' })
}

/** Without an answer, which the HTTP client explains, the pages do without the lead. */
export const fetchLead = async (uuid: string): Promise<InterestingLead | null> =>
  LeadsApi.getLeadsById(uuid).then(
    ({ data }) => data,
    () => null,
  )

/** The schools for which this device has done so. */
const shownInterests = () => stored<Record<string, boolean>>('shownInterestsInKivo', {})

/** Tells the platform once for each device that somebody wants it at a school. */
export async function countInterest(uuid: string, type: string): Promise<void> {
  if (shownInterests().value[uuid]) return
  await LeadsApi.postVisitedLeadsById(uuid, { type: type.toUpperCase() })
  const shown = shownInterests()
  shown.value = { ...shown.value, [uuid]: true }
}
