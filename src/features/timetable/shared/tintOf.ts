import type { LessonOfDay } from '@/api/replies/timetable'
import { colorOf } from '@/models/timetable/gridLessons'

/** The colours of a lesson, for the styles of what shows it. */
export function tintOf(lesson: Pick<LessonOfDay, 'course'>): Record<`--${string}`, string> {
  const color = colorOf(lesson)
  return {
    '--tint': `var(--kv-${color}, var(--kv-blue))`,
    '--tint-dark': `var(--kv-${color}-dark, var(--kv-blue-dark))`,
    '--tint-light': `var(--kv-${color}-light, var(--kv-blue-light))`,
  }
}
