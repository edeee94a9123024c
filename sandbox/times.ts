import { clock } from './clock.ts'

/** Moments and days as the platform writes them, in the time zone of the school. */
const two = (number: number) => String(number).padStart(2, '0')

export const day = (date: Date) => `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`

export const moment = (date: Date) =>
  `${day(date)} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}` +
  `.${String(date.getMilliseconds()).padStart(3, '0')}`

export const now = () => moment(new Date(clock.tick()))
/** A moment after this one, or before it. */
export const later = (milliseconds: number) => moment(new Date(clock.time() + milliseconds))

/** The same moment with its distance from UTC, as the class book writes it. */
export function iso(written: string): string {
  const offset = -new Date(written).getTimezoneOffset()
  const distance = `${two(Math.floor(Math.abs(offset) / 60))}:${two(Math.abs(offset) % 60)}`
  return `${written.slice(0, 19).replace(' ', 'T')}${offset < 0 ? '-' : '+'}${distance}`
}
/** Turns both ways of writing a moment into the shorter one. */
export const local = (written: string) =>
  /T.*([+-]\d\d:?\d\d|Z)$/.test(written) ? moment(new Date(written)).slice(0, 19) : written

export const SECOND = 1000
export const MINUTE = 60 * SECOND
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

const AWAKE = 15 * HOUR

/** A time in the past at which people are awake, from 7 to 22 o'clock. Nights don't count. */
export function ago(time: number, start = clock.today()): Date {
  const evening = new Date(start)
  if (evening.getHours() < 7) evening.setHours(-2, 0)
  if (evening.getHours() >= 22) evening.setHours(22, 0)
  const today = (evening.getHours() - 7) * HOUR + evening.getMinutes() * MINUTE
  const nights = Math.max(0, Math.ceil((time - today) / AWAKE))
  return new Date(evening.getTime() - time - nights * (DAY - AWAKE))
}

export const seconds = (date: Date) => Math.floor(date.getTime() / SECOND)

/** A time of a day, as the timetable writes it. */
export function on(date: Date, minutes: number): number {
  const moment = new Date(date)
  moment.setHours(0, minutes, 0, 0)
  return seconds(moment)
}
