import { t } from '@/core/text/texts'

/** Words for the first and the last minute of a day. */
export function timeCaption(time: string, isEnd?: boolean): string | undefined {
  if (time !== '00:00' && time !== '23:59') return undefined
  return t(`ui.date_time_picker.${isEnd || time === '23:59' ? 'end_of_day' : 'start_of_day'}`)
}
