import type { Permissions } from '@/core/utils/can'
import type { Person, UserReply } from './people'
import type { BookableReply, CourseReply, GradeReply, Id } from './timetable'

export interface ClassbookReply {
  id: number
  can: Permissions
}

/** What the class book keeps about one lesson on one day. */
export interface EntryReply {
  id: number
  lesson_id: Id
  classbook_id: number
  course_id: Id | null
  course: CourseReply | null
  begins_at: string
  ends_at: string
  grades: GradeReply[]
  bookables?: BookableReply[]
  /** the teachers, by their ids */
  teacher_shortcuts: Id[]
  topic: { message: string; last_updated_at?: string | null } | null
  homeworks: HomeworkReply[]
  preview_notices: NoticeReply[]
  meta: {
    /** number of the period */
    hour?: number
    label?: string
    is_canceled?: boolean
    is_absence_checked?: boolean
    students_total?: number
    students_present?: number
    students_absent?: number
  }
  can: Permissions
}

/** A lesson, where something names it that was set in it: it lacks what else is in it. */
export type SourceEntry = Omit<EntryReply, 'homeworks' | 'preview_notices'> & Partial<Pick<EntryReply, 'homeworks'>>

interface Version {
  id: number
  updated_at: string
  message: string
  user: Person | null
  edited_by?: Person | null
  deleted_at?: string | null
}

export type TopicVersion = Version

interface Category {
  uuid: string
  name: string
}

export interface NoticeReply {
  id: number
  classbook_id: number
  entry_id: number
  occurred_at: string
  message: string
  category_uuid: string | null
  category: Category | null
  /** who is mentioned, perhaps not all of them */
  users: Person[]
  course: CourseReply | null
  meta: { description?: string; users_count?: number; last_updated_at?: string | null }
  deleted_at: string | null
  can: Permissions
}

export type NoticeVersion = Version & Pick<NoticeReply, 'category' | 'users'>
export type NoticeCategory = Category

export interface NoticeBody {
  entry_id: number
  /** everybody in them, when no users are named */
  grades: Id[]
  users: number[]
  category_uuid: string | null
  occurred_at: string
  message?: string
}

export interface HomeworkReply extends Version {
  entry_id?: number | null
  /** the lesson in which it was set */
  source_entry: SourceEntry | null
  /** in minutes */
  effort: number | null
  expires_at: string
  meta: { last_updated_at?: string | null }
  deleted_at: string | null
  can: Permissions
}

export interface HomeworkBody {
  source_entry_id: number
  effort: number | null
  expires_at: string
  message?: string
  course_id?: Id
}

export type ExcuseState = 'EXCUSED' | 'PENDING' | 'UNEXCUSED'

export interface AbsenceTypeReply {
  id: number
  /** Types that the platform brings have one. */
  key?: string
  name: string
  meta: { name: string; description?: string }
  /** key of its category */
  category: string
  state: ExcuseState
  /** only class teachers and administrators may choose it */
  is_choosable_excuser_only: boolean
  /** parents may choose it */
  is_public: boolean
  /** counts as absence */
  is_statistical: boolean
  user?: Person | null
  updated_at?: string
}

/** By their keys, in their order. */
export type AbsenceCategories = Record<string, { name: string; icon: string; unique: boolean }>

/** What the signed-in user may choose for somebody. */
export interface SelectableAbsenceTypes {
  types: AbsenceTypeReply[]
  meta: { show_groups: boolean }
}

export interface AbsenceReply {
  uuid: string
  classbook_id: number
  user_id: number
  user: Person
  begins_at: string
  ends_at: string
  type_id: number
  type: AbsenceTypeReply
  /** for the staff alone */
  comment: string | null
  /** by the parents */
  excuse_note: string | null
  author: Person | null
  edited_by: Person | null
  created_at: string
  updated_at: string
  deleted_at: string | null
  read_at: string | null
  /** The parents were told then that a sick note is missing. */
  last_contacted_at: string | null
  meta: { group_key?: string; has_active_parents?: boolean; last_updated_at?: string | null }
  can: Permissions
}

export interface AbsenceBody {
  begins_at: string
  ends_at: string
  type_id: number
  grade_id?: Id
  course_id?: Id
  user_id?: number
  comment: string | null
  excuse_note: string | null
}

/** Somebody in a lesson. */
export interface EntryUser {
  user_id: number
  user: UserReply
  is_absent: boolean
  absence?: AbsenceReply | null
  can?: Permissions
}

/** A grade, a course or a user in the lists of a class book. */
export interface ClassbookEntity {
  id: Id
  meta: {
    displayname?: string
    shortname?: string
    subtitle?: string
    name?: string
    color?: string
    /** in words, such as "19 Schüler" */
    users_count?: number | string
    'group-key'?: string
  }
  can: Permissions
}

/** How much of the lessons somebody has missed. */
export interface MissedCounts {
  whole_lessons_missed_count?: number | string
  whole_day_missed_count?: number | string
  partial_day_missed_count?: number | string
  days_missed_count?: number | string
  whole_lessons_missed_on_partly_days_count?: number | string
  partial_lessons_missed_count?: number | string
}

export interface StatisticsReply {
  SUM: MissedCounts
  EXCUSED: MissedCounts
  UNEXCUSED: MissedCounts
  /** the classes to which somebody belonged in the year */
  gradeEnrollments: { id: number; created_at: string; grade: { meta: { displayname?: string } } | null }[]
  whole_day_available: number
  whole_lesson_available: number
}
