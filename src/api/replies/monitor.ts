import type { NewsReply } from './news'
import type { LessonOfDay, TimeReply } from './timetable'

/** What a list of substitutions shows in one place. The first column also groups the rows. */
export interface MonitorColumn {
  /** the field of the row */
  key: string
  title?: string
  /** shows the group */
  group_by?: boolean
  /** the attribute that names teachers, classes and so on; "shortcut" unless set */
  name_type?: string
  css_classes?: string
  style?: string
  /** Rows without a group are left out. */
  hide_empty_headlines?: boolean
}

/** A box of the display. */
export interface Area {
  css_classes: string
  style: string
  design?: 'cards' | 'table'
  /** milliseconds between two slides */
  animation_speed?: number
  animation_direction?: string
  animation_effect?: string
  settings?: { columns?: MonitorColumn[] | null } | null
  /** `date` lists the days to show, as "2027-03-10". */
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
