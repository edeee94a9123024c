/*
 * Makes up entries for the time grid, counted from the day on which the module loads, so that the
 * samples lie around the present. Both lists place an item by ISO week and weekday, and by minutes
 * within the day. One is a regular timetable, the other has overlapping meetings and a trip that
 * appears once for each of its days under the same id.
 */
import { d, dayjs } from '@/core/utils/dates'
import type { GridItem } from '../../time-grid/item'

export interface SampleItem extends GridItem {
  name: string
  color: string
}

/**
 * A subject and its colour share an index, so both lists need the same length.
 */
const subjects = ['M', 'D', 'BIO', 'E', 'SP', 'GE', 'KU']
const colors = ['blue', 'red', 'teal', 'orange', 'green', 'brown', 'pink']
const dayOf = (date: dayjs.Dayjs) => ({ week: date.isoWeek(), weekday: date.isoWeekday() })

/** Lessons of some weeks: on Mondays two at a time, on Fridays six. */
export const lessons: SampleItem[] = Array.from({ length: 60 }, (_, day) => dayjs().subtract(4, 'week').add(day, 'day'))
  .filter((date) => date.isoWeekday() < 6)
  .flatMap((date) =>
    Array.from({ length: 6 }, (_, hour) => {
      // Hours count from 0, so only the second lesson of a day can have others beside it.
      const parallel = hour === 1 ? ({ 1: 2, 5: 6 }[date.isoWeekday()] ?? 1) : 1
      return Array.from({ length: parallel }, (__, thread) => {
        // On a Monday, hour 1 and thread 1 give (1 + 1 + 1) % 7 = 3, which is E in orange, from
        // minute 535 to 580.
        const subject = (hour + thread + date.isoWeekday()) % subjects.length
        return {
          ...dayOf(date),
          id: `${d.yearlong_month_date(date)} ${hour} ${thread}`,
          minutes_begins_at: 480 + hour * 55,
          minutes_ends_at: 525 + hour * 55,
          name: subjects[subject]!,
          color: colors[subject]!,
        }
      })
    }).flat(),
  )

/** Appointments of this month, one of them over a weekend and some more. */
export const appointments: SampleItem[] = [
  ...Array.from({ length: 10 }, (_, day) => ({
    ...dayOf(
      dayjs()
        .startOf('isoWeek')
        .add(4 + day, 'day'),
    ),
    id: 'trip',
    name: 'Class trip',
    color: 'blue',
    isAllDay: true,
    daysDuration: 10 - day,
    minutes_begins_at: 0,
    minutes_ends_at: 1440,
  })),
  ...Array.from({ length: 7 }, (_, index) => ({
    ...dayOf(dayjs().startOf('isoWeek').add(2, 'day')),
    id: index,
    name: `Meeting ${index + 1}`,
    color: 'blue',
    minutes_begins_at: 540 + index * 20,
    minutes_ends_at: 600 + index * 20,
  })),
]
