import type { LessonOfDay } from '@/api/replies/timetable'
import { dayjs } from '@/core/utils/dates'
import { minutesOfDay } from '@/core/utils/dateTime'
import { CANCELLED, getFormatDataFromLessons, type LessonDisplay, type SelectedEntity } from './displayEntities'
import { deviceZone, getLessonDates } from './lessonDates'

/** A lesson with its place in the time grid. */
export interface GridLesson extends Omit<LessonOfDay, 'id' | 'lesson_id' | 'day'> {
  /** its number, the day, and a zero: that is how addresses name it */
  id: string
  /** its number alone */
  lesson_id: LessonOfDay['id']
  /** 1 is Monday, 7 is Sunday */
  weekday: number
  /** 1 is Monday, Sunday is 0 */
  day: number
  /** ISO week */
  week: number
  minutes_begins_at: number
  minutes_ends_at: number
  displayEntities: LessonDisplay
}

/** What is drawn of a lesson. Without a week it stands in each. */
export type ShownLesson = Omit<GridLesson, 'week' | 'day'> & { week?: number }

/** Gives lessons their places in the grid of the timetable that is shown. */
export function gridLessons(lessons: readonly LessonOfDay[], selected?: SelectedEntity): readonly GridLesson[] {
  const zone = deviceZone()
  const weeks = new Map<string, number>()
  const weekOf = (date: Date) => {
    const key = date.toDateString()
    const week = weeks.get(key) ?? dayjs(date).isoWeek()
    weeks.set(key, week)
    return week
  }
  return lessons.map((lesson) => {
    const { lessonDateBegins, lessonDateEnds } = getLessonDates(lesson, zone)
    const midnight = new Date(lesson.begins_at * 1000).setHours(0, 0, 0, 0) / 1000
    return {
      ...lesson,
      id: `${lesson.id}-${midnight}-0`,
      lesson_id: lesson.id,
      begins_at: lessonDateBegins.getTime() / 1000,
      ends_at: lessonDateEnds.getTime() / 1000,
      weekday: lessonDateBegins.getDay() || 7,
      day: lessonDateBegins.getDay(),
      week: weekOf(lessonDateBegins),
      minutes_begins_at: minutesOfDay(lessonDateBegins),
      minutes_ends_at: minutesOfDay(lessonDateEnds),
      displayEntities: getFormatDataFromLessons(lesson.referenced_target_lessons?.[0], lesson, selected),
    }
  })
}

/** Whether it does not take place, at least not here. */
export const isCancelled = ({ kind }: Pick<LessonOfDay, 'kind'>) => kind === CANCELLED || kind === 'MOVED_FROM'

/** One of the twelve colours of lessons. */
export function colorOf({ course }: Pick<LessonOfDay, 'course'>): string {
  if (!course) return 'green'
  return course.color || course.meta.color || course.subject?.user_color || course.subject?.color || 'blue'
}
