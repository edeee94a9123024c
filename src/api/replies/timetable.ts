import type { Person, SchoolYearDetails } from './people'

/** Records that the planner makes are called by a uuid, older ones by a number. */
export type Id = string | number

interface Stamps {
  created_at: string | null
  updated_at: string | null
}

interface Names {
  displayname?: string | null
  shortname?: string | null
}

/** A room, or something else that can be booked. */
export interface BookableReply {
  id: Id
  school_id: number | null
  name: string
  shortcut: string
  description: string | null
  is_confirmable: boolean
  is_custom: boolean
  is_public: boolean
  meta: Names
}

export interface GradeReply extends Stamps {
  id: Id
  school_id: number | null
  /** its chat */
  channel_id: number | null
  shortcut: string
  name: string
  description: string
  migrate_at: string | null
  range: unknown
  order: number | null
  category: string | null
  /** name and data in the program that the timetable comes from */
  intern_id: unknown
  intern_data: unknown
  /** the number of its people comes with the classes of a school year */
  meta: Names & { users_count?: number }
}

export interface TeacherReply extends Stamps {
  id: Id
  school_id: number | null
  shortcut: string | null
  firstname: string
  lastname: string
  fullname: string
  title: string | null
  no_substitution: boolean
  no_supervision: boolean
  main_room_id: Id | null
  /** the grade that he leads */
  teacher_grade_id: Id | null
  /** the grade that he helps to lead */
  teacher_co_grade_id: Id | null
  description: string | null
  meta: Names
}

export interface SubjectReply extends Stamps {
  id: Id
  school_id: number | null
  name: string
  shortcut: string
  description: string
  content: string
  color: string
  /** the colour that the signed-in user has chosen */
  user_color: string | null
  intern_id: string
  meta: Names
}

/** A subject that some teachers teach to some grades. */
export interface CourseReply extends Stamps {
  id: Id
  school_id: number | null
  subject_id: Id | null
  season_id: Id | null
  shortcut: string | null
  name: string | null
  description: string | null
  content: string | null
  is_temp: boolean | null
  is_custom: boolean | null
  is_required: boolean | null
  type: string | null
  intern_id: unknown
  intern_data: unknown
  init_at: string | null
  meta: Names & {
    color?: string | null
    name?: string | null
    /** those who are free at its time, in words */
    pending_users?: string | number | null
  }
  color: string
  user_color: string | null
  /** A new course goes out without its id here. */
  grades_pivot: { grade_id: Id; course_id?: Id; shortcut?: string | null }[]
  teachers_pivot: { teacher_id: Id; course_id?: Id; shortcut?: string | null }[]

  subject?: SubjectReply | null
}

/** A lesson period or a break. Times are Unix seconds. */
export interface TimeReply {
  id: Id
  begins_at: number | string | null
  ends_at: number | string | null
  hour: number
  shortcut: number | string | null
  name: string | null
  /** "LESSON" or "BREAK" */
  type: string
  is_hidden: boolean
  time_begins_at: number
  time_ends_at: number
  meta: Names
}

/** Times are Unix seconds. */
export interface HolidayReply {
  id: Id
  name: string
  shortcut: string
  begins_at: number
  ends_at: number
  meta: Names
}

/** Weeks that alternate. */
export interface PatternReply extends Stamps {
  id: Id
  school_id: number | null
  name: string
  shortcut: string
  begins_at: string | null
  ends_at: string | null
  patterns: unknown[]
  description: string
  meta: Names
}

/** Times are Unix seconds. */
export interface LessonReply {
  id: Id
  lesson_id: Id | null
  school_id: number | null
  period_id: unknown
  name: string | null
  description: string | null
  intern_id: unknown
  intern_data: unknown
  created_at: unknown
  updated_at: unknown
  course_id: Id | null
  /** number of the period */
  hour: number | null
  /** of the week */
  day: number | null
  /** when it takes place, if it is planned week by week */
  dates: number[] | null
  time_begins_at: number
  time_ends_at: number
  time_id: Id | null
  date: number | null
  pattern_id: Id | null
  /** What a substitution does to it: "CANCLED", "MOVED_TO", "ADDITIONAL" and so on; null for a regular lesson. */
  kind: string | null
  comment: string | null
  subject_id: Id | null
  meta: Names & {
    displayname_kind?: string | null
    moved_comment?: string | null
    /** the name of its period */
    displayname_hour?: string | null
  }

  course?: CourseReply | null
  subject?: SubjectReply | null
  teachers?: TeacherReply[]
  grades?: GradeReply[]
  bookables?: BookableReply[]
}

/** A lesson on one day, as timetables list it. */
export interface LessonOfDay extends Omit<LessonReply, 'teachers' | 'grades' | 'bookables'> {
  begins_at: number
  ends_at: number
  teachers: TeacherReply[]
  grades: GradeReply[]
  bookables: BookableReply[]
  /** those that it replaces */
  referenced_target_lessons?: LessonOfDay[]
  substituted_lessons?: LessonOfDay[]
  substituted_target_lessons?: LessonOfDay[]
}

/** Some weeks of a timetable. */
export interface LessonsReply {
  lessons: LessonOfDay[]
  /** when the school last published changes */
  last_updated_at?: string | null
}

/** A version of a school's timetable that the planner can open. */
export interface VersionReply {
  id: string
  /** "2024 / 2025"; the oldest have none */
  name: string | null
}

export interface TimetableMetaReply {
  id: string
  school_id: number | null
  begins_at: string | null
  ends_at: string | null
  /** Lessons are planned week by week. */
  calendar_view: boolean
  days_to_show: number
  name: string | null
}

/** All that the planner needs of the open version, one list for each kind. */
export interface PlannerReply {
  subjects?: SubjectReply[]
  bookables?: BookableReply[]
  teachers?: TeacherReply[]
  grades?: GradeReply[]
  times?: TimeReply[]
  courses?: CourseReply[]
  lessons?: LessonReply[]
  holidays?: HolidayReply[]
  timetable_meta?: TimetableMetaReply[]
}

/** The timetable of a school, as its administration sees it. */
export interface SchoolTimetable {
  id: number
  /** signs in at the service that takes timetable files */
  code: string
  /** the program that it comes from */
  provider: string | null
  last_updated_at?: string | null
  /** when an upload was last taken over */
  processed_at?: string | null
  active_schoolyear_id?: number | null
  schoolyears?: SchoolYearDetails[]
  /** "PROCESSING" while an upload is taken over, then "DONE" */
  meta?: { state?: string }
}

/** Somebody's membership in a course. */
export interface Enrolment {
  id: number
  course_id: number
  user: Person
  /** "SELECTED", "DESELECTED" or "PENDING" */
  state: string
  joined_at: string | null
  /** null for the end of the school year */
  left_at: string | null
}

/** Somebody of a grade who may join a course. */
export interface Candidate {
  state: string
  grade_enrollment: { id: number; user: Person }
}
