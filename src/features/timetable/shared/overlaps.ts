/*
 * Writes the time of a group of lessons into the query, removes it again, and picks the lessons
 * that lie within it. The four keys have to stay the same in all three places.
 */
import type { LocationQuery, LocationQueryRaw } from 'vue-router'
import { minutesOfDay } from '@/core/utils/dateTime'
import type { Group } from '@/kit/time-grid/threads'
import type { ShownLesson } from '@/models/timetable/gridLessons'

/** Names in the address the time of lessons that stand side by side, so that their list opens. */
export function overlapQuery(threads: Group<ShownLesson>) {
  // The group must hold at least one lesson: week and weekday are read from the first and taken to
  // hold for the rest.
  const all = threads.flat()
  const { week, weekday } = all[0]!
  return {
    week,
    weekday,
    time_begins_at: Math.min(...all.map((lesson) => lesson.begins_at || lesson.time_begins_at)),
    time_ends_at: Math.max(...all.map((lesson) => lesson.ends_at || lesson.time_ends_at)),
  }
}

/**
 * The keys after the spread win, and Vue Router leaves undefined values out of the address.
 */
export const withoutOverlap = (query: LocationQuery): LocationQueryRaw => ({
  ...query,
  week: undefined,
  weekday: undefined,
  time_begins_at: undefined,
  time_ends_at: undefined,
})

/**
 * The address counts in seconds, Date in milliseconds: 2700 becomes 2700000.
 */
const minutesOf = (seconds: unknown) => minutesOfDay(new Date(Number(seconds) * 1000))

/** The lessons whose list the address opens. */
export const overlapping = <Lesson extends ShownLesson>(
  lessons: readonly Lesson[],
  { week, weekday, time_begins_at, time_ends_at }: LocationQuery,
): Lesson[] =>
  lessons.filter(
    (lesson) =>
      lesson.minutes_begins_at >= minutesOf(time_begins_at) &&
      lesson.minutes_ends_at <= minutesOf(time_ends_at) &&
      lesson.weekday === Number(weekday) &&
      (lesson.week === undefined || lesson.week === Number(week)),
  )
