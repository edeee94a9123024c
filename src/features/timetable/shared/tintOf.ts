import type { LessonOfDay } from '@/api/replies/timetable'
import { colorOf } from '@/models/timetable/gridLessons'
import './tints.scss'

/** The classes that give something the colours of a lesson. */
export const tintOf = (lesson: Pick<LessonOfDay, 'course'>) => `tint tint-${colorOf(lesson)}`
