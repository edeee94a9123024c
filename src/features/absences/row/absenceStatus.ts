/*
 * Picks the one status worth showing for an absence, and gives it a translated title for the flag.
 * The conditions run from strongest to weakest, so their order decides: a deleted absence stays
 * deleted, whoever was contacted.
 */
import type { AbsenceReply } from '@/api/replies/classbook'
import { appConstants } from '@/core/settings/appConstants'
import { textsOf } from '@/core/text/texts'
import { can } from '@/core/utils/can'
import { dayjs } from '@/core/utils/dates'
import { isStandard } from '../shared/absenceTypes'

const { deleted, read, updated, contacted, missing_parents } = appConstants.classbook.absences.status

/** What happened last to an absence, if that matters. */
export function absenceStatus(absence: AbsenceReply) {
  const { deleted_at, last_contacted_at, read_at, updated_at, type, meta } = absence
  if (deleted_at) return deleted
  // Whoever may not notify parents falls through to the checks on reading.
  if (last_contacted_at && can('notify-parents', absence))
    return meta.has_active_parents === false ? missing_parents : contacted
  if (!read_at) return undefined
  // Read at 07:00 and changed at 08:00 gives `updated`; equal times count as read.
  if (dayjs(read_at).isBefore(updated_at)) return updated
  // A standard or unknown type gets no flag for having been read.
  return type && !isStandard(type) ? read : undefined
}

const names = {
  [deleted]: 'deleted',
  [read]: 'read',
  [updated]: 'edited',
  [contacted]: 'contacted',
  [missing_parents]: 'missing_parents',
} as const

/** The same for a `ClassbookStatusFlag`. */
export function statusFlag(absence: AbsenceReply) {
  const status = absenceStatus(absence)
  const { t } = textsOf('classbook.absences.user_absences')
  return status && { type: status, title: t(names[status]) }
}
