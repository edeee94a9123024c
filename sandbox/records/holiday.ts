/*
 * Sets one week of holiday, counted from today, and tells school days from free ones with it.
 * Callers hand the list from holidaysOf to isFreeDay and schoolDays; without a list, schoolDays
 * leaves out weekends only.
 */
import { clock } from '../clock.ts'
import { state } from '../state.ts'
import { day, on } from '../times.ts'

/**
 * January to June; LATER_WEEKS follows with July to December, so a month's number picks the name.
 */
const FREE_WEEKS = ['Winterferien', 'Winterferien', 'Osterferien', 'Osterferien', 'Pfingstferien', 'Pfingstferien']
const LATER_WEEKS = ['Sommerferien', 'Sommerferien', 'Herbstferien', 'Herbstferien', 'Herbstferien', 'Weihnachtsferien']

/** The demo school is never on holiday when somebody looks at it first, but for a week in three weeks' time. */
export const holidaysOf = state(() => {
  const monday = clock.today()
  monday.setHours(0, 0, 0, 0)
  // Back to this week's Monday, then three weeks on: a Wednesday (3) goes back 2 and lands 19 days
  // ahead, a Sunday (0) goes back 6 and lands 15 ahead.
  monday.setDate(monday.getDate() - ((monday.getDay() + 6) % 7) + 21)
  const sunday = new Date(monday)
  sunday.setDate(sunday.getDate() + 6)
  const name = [...FREE_WEEKS, ...LATER_WEEKS][monday.getMonth()]!
  return [{ id: 1, name, from: day(monday), to: day(sunday) }]
})

export const holidayRecord = ({ id, name, from, to }: ReturnType<typeof holidaysOf>[number]) => ({
  id,
  name,
  shortcut: name.slice(0, 3),
  begins_at: on(new Date(`${from} 00:00:00`), 0),
  ends_at: on(new Date(`${to} 00:00:00`), 24 * 60 - 1),
  meta: { displayname: name },
})

export const isFreeDay = (date: string, holidays: ReturnType<typeof holidaysOf>) =>
  holidays.some((free) => free.from <= date && date <= free.to)

/** The school days of a range, both ends included. */
export function* schoolDays(from: string, to: string, holidays: ReturnType<typeof holidaysOf> = []) {
  const date = new Date(`${from} 00:00:00`)
  for (let count = 0; day(date) <= to && count < 400; count++) {
    const today = day(date)
    // Sunday (0) and Saturday (6) both leave 0. A copy is yielded because the loop goes on
    // changing its own date.
    if (date.getDay() % 6 && !isFreeDay(today, holidays)) yield new Date(date)
    date.setDate(date.getDate() + 1)
  }
}
