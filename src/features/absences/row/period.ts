import type { AbsenceReply } from '@/api/replies/classbook'
import { t } from '@/core/text/texts'
import { d, dayjs } from '@/core/utils/dates'
import { timeCaption } from '@/kit/dates/timeCaption'

type Period = Pick<AbsenceReply, 'begins_at' | 'ends_at'>

/** When an absence begins and ends. Whole days need no times, and a single one no end. */
export function periodOf({ begins_at, ends_at }: Period): [from: string, to?: string] {
  const from = d.hour_minute(begins_at)
  const to = d.hour_minute(ends_at)
  if (from === '00:00' && to === '23:59')
    return dayjs(begins_at).isSame(ends_at, 'day') ? [d.date(begins_at)] : [d.date(begins_at), d.date(ends_at)]
  const timed = (moment: string, time: string) => `${d.date(moment)} ${timeCaption(time) ?? time}`
  return [timed(begins_at, from), timed(ends_at, to)]
}

const ofDay = (moment: string, words: string) => `${d.date(moment)} ${words}`

/** How the history tells when an absence began. */
export const beginText = (moment: string) =>
  dayjs(moment).isSame(dayjs(moment).startOf('day'))
    ? ofDay(moment, t('classbook.absences.begin_of_day'))
    : d.date_time(moment)

/** How the history tells when an absence ended. */
export const endText = (moment: string) =>
  dayjs(moment).hour() === 23 ? ofDay(moment, t('classbook.absences.end_of_day')) : d.date_time(moment)
