import { dayjs } from '@/core/utils/dates'
import { tableOf } from '@/models/records/records'
import { subjectOf, type Course } from '@/models/timetable/courses'
import { getFormatDataFromLessons } from '@/models/timetable/displayEntities'
import type { ShownLesson } from '@/models/timetable/gridLessons'
import { bookablesOf, courseOf, gradesOf, teachersOf, type Lesson } from '@/models/timetable/lessons'
import { lessonsOfPlan, type Planned } from './plans'

/** A lesson in the planner's grid. Where each week is planned by itself, there is one for each date. */
export interface PlannedItem extends ShownLesson {
  /** midnight of its day, or null for what repeats every week */
  occurs: number | null
}

export const withSubject = (course: Course | undefined) => course && { ...course, subject: subjectOf(course) }

/** Times of day are moments of 1 January 1970. */
const minutesOf = (seconds: number) => seconds / 60 + 60 * Math.trunc(-new Date(0).getTimezoneOffset() / 60)

const dateOf = (occurs: number | null, weekday: number, minutes: number) =>
  occurs === null ? new Date(2024, 0, weekday, 0, minutes) : new Date(occurs * 1000 + minutes * 60_000)

function itemOf(lesson: Lesson, planned: Planned, occurs: number | null): PlannedItem {
  const weekday = lesson.day ?? 1
  const minutes_begins_at = minutesOf(lesson.time_begins_at)
  const minutes_ends_at = minutesOf(lesson.time_ends_at)
  const whole = {
    ...lesson,
    course: withSubject(courseOf(lesson)),
    teachers: teachersOf(lesson),
    grades: gradesOf(lesson),
    bookables: bookablesOf(lesson),
    begins_at: dateOf(occurs, weekday, minutes_begins_at).getTime() / 1000,
    ends_at: dateOf(occurs, weekday, minutes_ends_at).getTime() / 1000,
  }
  return {
    ...whole,
    id: occurs === null ? String(lesson.id) : `${lesson.id}-${occurs}`,
    lesson_id: lesson.id,
    weekday,
    minutes_begins_at,
    minutes_ends_at,
    ...(occurs !== null && { week: dayjs.unix(occurs).isoWeek() }),
    occurs,
    displayEntities: getFormatDataFromLessons(undefined, whole, { entity: tableOf(planned)!, id: planned.id }),
  }
}

/** The lessons of somebody's plan that repeat every week. */
export const weeklyItems = (planned: Planned): PlannedItem[] =>
  lessonsOfPlan(planned)
    .filter(({ kind, date }) => kind === null && date === null)
    .map((lesson) => itemOf(lesson, planned, null))

/** Those of the week that begins with this Monday, and of its neighbours. */
export function datedItems(planned: Planned, monday: string): PlannedItem[] {
  const first = dayjs(monday).subtract(1, 'week').unix()
  const end = dayjs(monday).add(2, 'weeks').unix()
  return lessonsOfPlan(planned)
    .filter(({ kind }) => kind === null)
    .flatMap((lesson) =>
      (lesson.dates ?? []).filter((date) => first <= date && date < end).map((date) => itemOf(lesson, planned, date)),
    )
}
