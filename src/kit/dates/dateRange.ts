/*
 * Completes a range of two moments and gives a form the rules for their order. Both rules come
 * from `rule`: an empty value fails, and any other passes as long as the opposite end is no
 * moment.
 */
import { textFor } from '@/core/text/texts'
import { d, dayjs } from '@/core/utils/dates'
import { isMoment } from './moments'

export interface DateRange {
  begins_at?: string | null
  ends_at?: string | null
}
export type End = 'begins_at' | 'ends_at'

export function completeRange({ begins_at, ends_at }: DateRange, minDate?: string): Record<End, string> {
  const begin = begins_at || d.timestamp()
  if (!minDate) return { begins_at: begin, ends_at: ends_at || d.timestamp(dayjs().add(1, 'minute')) }
  // An end before `minDate` is replaced like a missing one: for 08:00 on 1 March it becomes
  // 23:59:59 of that day.
  const fits = isMoment(ends_at) && !dayjs(ends_at).isBefore(minDate)
  return { begins_at: begin, ends_at: d.timestamp(fits ? ends_at : dayjs(minDate).endOf('day')) }
}

export const isSameMoment = (one?: string | null, other?: string | null) =>
  isMoment(one) && isMoment(other) && dayjs(one).isSame(other)

/** Rules for the form: true, or what is wrong. */
const rule =
  (name: 'isSameOrAfter' | 'isSameOrBefore', end: End, fits: (value: string, other: string) => boolean) =>
  (value: string, other: string): true | string =>
    (Boolean(value) && (!isMoment(other) || fits(value, other))) ||
    textFor(`validations.messages.${name}`, { field: textFor(`validations.attributes.${end}`) })

/**
 * Equal moments pass here and in `beginsInTime`.
 */
export const endsInTime = rule('isSameOrAfter', 'ends_at', (end, begin) => !dayjs(end).isBefore(begin))
export const beginsInTime = rule('isSameOrBefore', 'begins_at', (begin, end) => !dayjs(begin).isAfter(end))
