import { batch } from '@/models/records/SortedList'
import { bookablesOf, gradesOf, lessons, teachersOf, type Lesson, type PlannedLesson } from '@/models/timetable/lessons'
import type { PlannedItem } from './plannedItems'

/** Where a lesson is to take place. */
export type Place = Pick<Lesson, 'day' | 'time_id' | 'time_begins_at' | 'time_ends_at' | 'hour' | 'date'>

export const withParticipants = (lesson: Lesson): PlannedLesson => ({
  ...lesson,
  teachers: teachersOf(lesson),
  grades: gradesOf(lesson),
  bookables: bookablesOf(lesson),
})

/** A lesson on its other dates, if it has any. Each week has a plan of its own: what becomes of one date leaves them alone. */
export function onOtherDates(lesson: PlannedLesson, occurs: PlannedItem['occurs']): PlannedLesson | undefined {
  const dates = (lesson.dates ?? []).filter((date) => date !== occurs)
  return occurs !== null && dates.length ? { ...lesson, dates, date: dates[0]! } : undefined
}

export function moveLesson({ lesson_id, occurs }: PlannedItem, place: Place, { isCopy = false } = {}): void {
  const stored = lessons.find(lesson_id)
  if (!stored) return
  const lesson = withParticipants(stored)
  const moved = { ...lesson, ...place, lesson_id: null, dates: place.date === null ? [] : [place.date] }
  const others = isCopy ? undefined : onOtherDates(lesson, occurs)
  batch(() => {
    if (others) void lessons.updateAndPush(others)
    if (others || isCopy) void lessons.createAndPush({ ...moved, id: '' })
    else void lessons.updateAndPush(moved)
  })
}
