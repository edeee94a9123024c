import { computed } from 'vue'
import { minutesOfDay } from '@/core/utils/dateTime'
import { times, type Time } from './times'

/** A period or a break beside the grid. */
export interface PeriodLabel extends Time {
  minutes_begins_at: number
  minutes_ends_at: number
}

/** The minutes after midnight that the grid spans, and those between the first lesson and the last. */
export interface LessonFrame {
  week_minutes_begins_at: number
  week_minutes_ends_at: number
  lesson_minutes_begins_at: number
  lesson_minutes_ends_at: number
}

type Span = Pick<PeriodLabel, 'minutes_begins_at' | 'minutes_ends_at'>

const usual: LessonFrame = {
  week_minutes_begins_at: 480,
  week_minutes_ends_at: 960,
  lesson_minutes_begins_at: 480,
  lesson_minutes_ends_at: 960,
}

const minutesOf = (date: Time['begins_at']) => (date ? minutesOfDay(date.toDate()) : 0)

/** The periods of the school in their order. */
export const periodLabels = computed<PeriodLabel[]>(() =>
  times
    .all()
    .filter(({ is_hidden }) => !is_hidden)
    .map((time) => ({
      ...time,
      minutes_begins_at: minutesOf(time.begins_at),
      minutes_ends_at: minutesOf(time.ends_at),
    }))
    .sort((one, other) => one.minutes_begins_at - other.minutes_begins_at),
)

/** Where the day begins: with its first period, not with a break before it. */
const firstBegin = ([first, second]: readonly PeriodLabel[]) =>
  (first?.type === 'BREAK' ? (second ?? first) : first)?.minutes_begins_at ?? usual.week_minutes_begins_at

/**
 * Room for all periods, and for lessons before and after them. With `isPlanned`, lessons may come to stand at all
 * periods, not only between the first and the last of now.
 */
export function timeFrameOf(
  lessons: readonly Span[],
  labels: readonly PeriodLabel[],
  { isPlanned = false } = {},
): LessonFrame {
  if (!lessons.length && !labels.length) return usual
  const begins = lessons.length ? Math.min(...lessons.map((lesson) => lesson.minutes_begins_at)) : 0
  const ends = Math.max(0, ...lessons.map((lesson) => lesson.minutes_ends_at))
  const first = firstBegin(labels)
  const last = Math.max(0, ...labels.map((label) => label.minutes_ends_at))
  return {
    week_minutes_begins_at: begins > 0 && begins < first ? begins : first,
    week_minutes_ends_at: Math.max(ends, last),
    lesson_minutes_begins_at: isPlanned ? first : begins,
    lesson_minutes_ends_at: isPlanned ? last : ends,
  }
}

const hoursOfEverySchool = [1, 2, 3, 4, 5, 6]

/** Whether a period lies between the first lesson and the last. The first six do always. */
export const isInsideLessonFrame = ({ minutes_begins_at, hour }: PeriodLabel, frame: LessonFrame) =>
  (minutes_begins_at >= frame.lesson_minutes_begins_at && minutes_begins_at < frame.lesson_minutes_ends_at) ||
  hoursOfEverySchool.includes(hour)

/** The periods that stand beside these lessons: without a break before them or after them. */
export function labelsBeside(labels: readonly PeriodLabel[], frame: LessonFrame): readonly PeriodLabel[] {
  const isAtEnd = (index: number) => index === 0 || index === labels.length - 1
  return labels.filter(
    (label, index) => !(isAtEnd(index) && label.type === 'BREAK' && !isInsideLessonFrame(label, frame)),
  )
}
