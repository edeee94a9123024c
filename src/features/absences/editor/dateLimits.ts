import type { AbsenceReply } from '@/api/replies/classbook'
import { can } from '@/core/utils/can'
import { d, dayjs } from '@/core/utils/dates'

export interface Range {
  begins_at: string
  ends_at: string
}

const earlier = (one: string, other?: string) => (other && dayjs(other).isBefore(one) ? other : one)
const later = (one: string, other?: string) => (other && dayjs(other).isAfter(one) ? other : one)

/**
 * What can be picked for an absence. Parents explain what is and what comes, the staff the whole school year. What an
 * absence already has stays possible: it must not change by itself.
 */
export function dateLimits(
  absence: Partial<AbsenceReply>,
  year: Partial<Range> | undefined,
  isParent: boolean,
): { min?: string; max: string } {
  const isFree = !isParent || (Boolean(absence.uuid) && can('change-past', absence))
  const first = isFree ? year?.begins_at && dayjs(year.begins_at).startOf('day') : dayjs().startOf('day')
  return {
    ...(first && { min: earlier(d.timestamp(first), absence.begins_at) }),
    max: later(d.timestamp(dayjs(year?.ends_at).endOf('day')), absence.ends_at),
  }
}

/** A whole day: today, if that can be picked. */
export function wholeDay({ min, max }: ReturnType<typeof dateLimits>): Range {
  const now = dayjs()
  const fits = !now.isAfter(max) && !(min && now.isBefore(min))
  const day = fits || !min ? now : dayjs(min)
  return { begins_at: d.timestamp(day.startOf('day')), ends_at: d.timestamp(day.endOf('day')) }
}
