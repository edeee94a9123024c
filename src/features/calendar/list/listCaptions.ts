import { t } from '@/core/text/texts'
import { d } from '@/core/utils/dates'
import { getDateTime } from '@/core/utils/dateTime'
import type { CalendarItem } from '../items/calendarItems'

/** Begin and end of an event in the list, as short as they can be. One that fills its day has one line. */
export function listCaptions({ event, isAllDay, isMultiDay }: CalendarItem): string[] {
  if (isAllDay && !isMultiDay) return [t('calendar.list.event.is_fullday')]
  const { begins_at, ends_at, is_all_day } = event
  const begin = getDateTime(begins_at).time
  const end = getDateTime(ends_at).time
  const times = [
    begin === '00:00:00' ? t('calendar.list.event.start_of_day') : d.hour_minute(begins_at),
    end === '23:59:59' ? t('calendar.list.event.end_of_day') : d.hour_minute(ends_at),
  ]
  if (!isMultiDay) return times
  const withTimes = begin !== end && !is_all_day && !isAllDay
  return [begins_at, ends_at].map(
    (moment, index) => d.date_dayshort_monthshort(moment) + (withTimes ? ` ${times[index]}` : ''),
  )
}
