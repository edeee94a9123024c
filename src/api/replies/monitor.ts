import type { NewsReply } from './news'
import type { LessonOfDay, TimeReply } from './timetable'

interface Area {
  css_classes: string
  style: string
  design?: 'cards' | 'table'
  /** milliseconds between two slides */
  animation_speed?: number
  animation_direction?: string
  animation_effect?: string
  settings?: unknown
  /** `date` lists the days to show. */
  options?: { date?: string[]; last_change?: string | null }
}

/** Substitutions by teacher or by grade. */
export interface SubstitutionPart extends Area {
  type: 'TEACHERS' | 'GRADES' | 'substitution'
  data: { times?: TimeReply[]; lessons: LessonOfDay[] } | null
}

export interface NewsPart extends Area {
  type: 'CHANNELS' | 'news'
  data: NewsReply[] | null
}

export interface HeaderPart extends Area {
  type: 'HEADER'
  data: { daily_comments?: { comment: string }[] } | null
}

/** One area of a school's display. */
export type MonitorPart = SubstitutionPart | NewsPart | HeaderPart

export interface MonitorReply {
  layout: { css_classes: string; style: string }
  parts: MonitorPart[]
}
