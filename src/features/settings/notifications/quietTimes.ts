export const weekdays = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'] as const
export type Weekday = (typeof weekdays)[number]

export interface QuietTimes {
  start_time: string
  end_time: string
}

/** The whole day, as the platform writes it. */
export const wholeDay: QuietTimes = { start_time: '00:00', end_time: '00:00' }
export const isWholeDay = ({ start_time, end_time }: QuietTimes) => start_time === '00:00' && end_time === '00:00'

const two = (number: number) => String(number).padStart(2, '0')
/** Every half hour, from the morning on. */
export const timeOptions = Array.from({ length: 48 }, (_, index) => {
  const half = (index + 14) % 48
  return { time: `${two(Math.floor(half / 2))}:${half % 2 ? '30' : '00'}` }
})
