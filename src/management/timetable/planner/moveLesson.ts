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

/** Of a lesson that takes place on several dates, only the one that was dragged moves. */
export function moveLesson({ lesson_id, occurs }: PlannedItem, place: Place, { isCopy = false } = {}): void {
  const stored = lessons.find(lesson_id)
  if (!stored) return
  const lesson = withParticipants(stored)
  const moved = { ...lesson, ...place, lesson_id: null, dates: place.date === null ? [] : [place.date] }
  const otherDates = (lesson.dates ?? []).filter((date) => date !== occurs)
  const isAlone = occurs === null || !otherDates.length
  batch(() => {
    if (!isCopy && isAlone) return void lessons.updateAndPush(moved)
    if (!isCopy) void lessons.updateAndPush({ ...lesson, dates: otherDates, date: otherDates[0]! })
    void lessons.createAndPush({ ...moved, id: '' })
  })
}
