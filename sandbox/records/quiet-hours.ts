import { clock } from '../clock.ts'

export interface Span {
  start_time: string
  end_time: string
}

export const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday']

/** As the settings show it. */
export const spanRecord = (span: Span) => {
  const { start_time, end_time } = span
  const isWhole = start_time === '00:00' && end_time === '00:00'
  return { ...span, meta: { description: isWhole ? 'Ganzer Tag' : `${start_time} bis ${end_time} Uhr` } }
}

/** Whether notifications are silent at this moment. A span that ends before it begins goes on into the next day. */
export function isQuiet(pauses: Record<string, Span>): boolean {
  const today = clock.today()
  const time = today.toTimeString().slice(0, 5)
  const own = pauses[WEEKDAYS[today.getDay()]!]
  const former = pauses[WEEKDAYS[(today.getDay() + 6) % 7]!]
  const isOver = ({ start_time, end_time }: Span) => start_time >= end_time
  return Boolean(
    (own && time >= own.start_time && (isOver(own) || time < own.end_time)) ||
    (former && isOver(former) && time < former.end_time),
  )
}
