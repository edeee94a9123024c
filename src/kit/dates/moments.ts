import type { ConfigType } from 'dayjs'
import { dayjs } from '@/core/utils/dates'
import { mergeDateTime } from '@/core/utils/dateTime'

export type Moment = string | Date | null | undefined

/** Dates read nothing as now. */
export const isMoment = (value: ConfigType): boolean => Boolean(value) && dayjs(value).isValid()

/** A moment that may be chosen, as "YYYY-MM-DD HH:mm:ss": the given one, or the next best. */
export function withinBounds(value: Moment, minDate?: string, maxDate?: string): string {
  const wanted = isMoment(value) ? dayjs(value) : dayjs().add(1, 'day')
  const tooEarly = isMoment(minDate) && wanted.isBefore(minDate)
  const tooLate = isMoment(maxDate) && wanted.isAfter(maxDate)
  // the last day is allowed, though its time may be over
  const onLastDay = tooLate && wanted.isSame(maxDate, 'day')
  const allowed = onLastDay ? maxDate : tooEarly || tooLate ? minDate || maxDate : wanted
  return mergeDateTime(allowed, allowed, 'date')
}
