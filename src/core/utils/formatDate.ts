import type { ConfigType } from 'dayjs'
import { t } from '@/core/text/texts'
import { dayjs } from './dates'

/** A time as lists show it: the hour of today, the name of a near day, else the date. `today` comes from `useToday()`. */
export function formatDate(value: ConfigType, today: ConfigType): string {
  if (!value) return ''
  const date = dayjs(value)
  const days = date.startOf('day').diff(dayjs(today).startOf('day'), 'day')
  if (days === 0) return date.format('HH:mm')
  if (days === 1) return date.format(t('channels.channel_type.dates.next_day'))
  if (days === -1) return date.format(t('channels.channel_type.dates.last_day'))
  return date.format(Math.abs(days) <= 6 ? 'dddd' : 'DD.MM.YYYY')
}
