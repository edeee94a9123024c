// What the platform is told of a school that it is to make. Records refer to each other by keys that count only in here.

/** "1970-01-01 07:50:00", or the seconds since midnight. */
export type SeedTime = string | number

export interface SeedSlot {
  /** of a lesson its number, of a break "-" */
  name: number | '-'
  begins_at: SeedTime
  ends_at: SeedTime
  type?: 'LESSON' | 'BREAK'
  schoolyear_id?: string
  hour?: number
}

/** A lesson of every week has a day; a single one, or what changes one, has a date. */
export interface SeedLesson {
  /** from 1 for Monday to 7 for Sunday */
  day?: number
  time_begins_at: SeedTime
  time_ends_at: SeedTime
  date?: string
  kind?: 'SUBSTITUTION' | 'CANCLED' | 'CANCELED' | 'MOVED_TO' | 'ADDITIONAL' | 'TEACHER_MISSING'
  comment?: string
  meta?: { displayname_kind: string }
  /** key of the lesson whose place it takes */
  old_lesson?: string
  old_date?: string
}

export interface SeedCourse {
  grades: string[]
  teachers: string[]
  bookables: string[]
  subject?: string
  name?: string
  color?: string
  lessons: SeedLesson[] | Record<string, SeedLesson>
}

export interface SeedSubject {
  shortcut: string
  name: string
  color: string
  schoolyear?: string
}

export interface SeedSchoolYear {
  begins_at: string
  ends_at: string
  name?: string
  is_active?: true
}

export interface SeedGrade {
  shortcut: string
  schoolyear_id?: string
  grade_teachers?: string[]
}

export interface SeedTeacher {
  shortcut: string
  name?: string
  schoolyear_id?: string
}

export interface TimetableSeed {
  times?: SeedSlot[]
  subjects?: Record<string, SeedSubject>
  schoolyears?: Record<string, SeedSchoolYear>
  grades?: Record<string, SeedGrade>
  /** rooms */
  bookables?: Record<string, { shortcut: string }>
  teachers?: Record<string, SeedTeacher>
  courses?: Record<string, SeedCourse>
  /** by kind, then by key */
  classbook?: Record<string, Record<string, object>>
  empty_timetable?: true
  /** The platform makes up a timetable with everything that is rare. */
  edge_cases?: true
}

export interface SeedUser {
  type?: 'TEACHER' | 'PARENT' | 'STUDENT'
  departments?: string[]
  shortcut?: string
  grade?: string
  firstname?: string
  lastname?: string
  /** not registered yet */
  state?: 'PENDING'
  /** what kind of account waits for its owner, such as "signed.student" */
  code?: string
  childs?: Record<string, SeedUser>
  external_source_id?: string
  external_id?: string
}

/** The first one administers the school. */
export type UserSet = Record<string, SeedUser> | SeedUser[]

export interface SeedEvent {
  /** keys of the users that are invited */
  users: string[]
  /** names of the channels that are */
  channels: string[]
  details: {
    name: string
    is_all_day: boolean
    description: string
    category: 'MEETING' | 'TRIP' | 'EXAM'
    begins_at: string
    ends_at: string
  }
}

export type SeedProperties = Record<string, boolean | number | string | null | undefined>

export interface SchoolDescription {
  users: UserSet
  timetable: TimetableSeed
  /** where its timetable comes from */
  provider: string
  type_key?: string
  app_branding?: string
  properties?: SeedProperties
  state?: 'ONBOARDING' | null
  locale?: string
  menuType?: string
  lead?: string | null
  idm_provider_name?: string | null
  calendar_events?: SeedEvent[]
  'course-selection'?: { user: string; grade: string; course: string }[]
}
