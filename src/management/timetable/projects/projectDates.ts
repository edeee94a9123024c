import { textFor } from '@/core/text/texts'
import { d, dayjs } from '@/core/utils/dates'
import type { TimetableMeta } from '@/models/timetable/timetableMeta'

/** The first and the last day, as the date pickers have them. */
export interface Days {
  begins_at: string
  ends_at: string
}

export const daysOf = ({ begins_at, ends_at }: Pick<TimetableMeta, 'begins_at' | 'ends_at'>): Days => ({
  begins_at: d.timestamp(begins_at),
  ends_at: d.timestamp(ends_at),
})

const complaint = (rule: string, end: keyof Days) =>
  textFor(`validations.messages.${rule}`, { field: textFor(`validations.attributes.${end}`) })

/** What is wrong with either day. With `mayBeSame`, one day is enough. */
export function faultsOf({ begins_at, ends_at }: Days, { mayBeSame = false } = {}): Partial<Days> {
  const first = dayjs(begins_at)
  const last = dayjs(ends_at)
  if (first.isBefore(last, 'day') || (mayBeSame && first.isSame(last, 'day'))) return {}
  return { begins_at: complaint('isBefore', 'begins_at'), ends_at: complaint('isAfter', 'ends_at') }
}

/** A school year begins in one calendar year and ends in the next. */
export function faultsOfYear(days: Days): Partial<Days> {
  if (dayjs(days.begins_at).year() !== dayjs(days.ends_at).year()) return faultsOf(days)
  const fault = complaint('isInSameYear', 'begins_at')
  return { begins_at: fault, ends_at: fault }
}
