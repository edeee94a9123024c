/*
 * Puts the times of an event into words: two lines for one within a single day, three for one over
 * several days, with the word for "until" in the middle.
 */
import type { EventReply } from '@/api/replies/calendar'
import { t } from '@/core/text/texts'
import { d } from '@/core/utils/dates'
import { getDateTime } from '@/core/utils/dateTime'

type Times = Pick<EventReply, 'begins_at' | 'ends_at' | 'is_all_day'>

/** The lines that say when an event is. */
export function getFormattedDateCaptions({ begins_at, ends_at, is_all_day }: Times): string[] {
  const begin = getDateTime(begins_at)
  const end = getDateTime(ends_at)
  const [beginDate, endDate] = [begins_at, ends_at].map((moment) => d.date_daylong_dayshort_monthlong_yearlong(moment))
  const beginTime = begin.time === '00:00:00' ? t('calendar.list.event.start_of_day') : d.hour_minute(begins_at)
  const endTime = end.time === '23:59:59' ? t('calendar.list.event.end_of_day') : d.hour_minute(ends_at)

  if (begin.date === end.date)
    return [beginDate!, is_all_day ? t('calendar.list.event.is_fullday') : `${beginTime} - ${endTime}`]
  // Equal clock times add nothing over several days, so Wednesday 10:00 to Friday 10:00 is told by
  // its days alone, as a whole-day event is.
  const withTimes = !is_all_day && begin.time !== end.time
  return [
    withTimes ? `${beginDate} ${beginTime}` : beginDate!,
    t('calendar.event_details.until'),
    withTimes ? `${endDate} ${endTime}` : endDate!,
  ]
}
