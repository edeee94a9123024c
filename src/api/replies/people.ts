import type { Permissions } from '@/core/utils/can'
import type { UploadGroup } from './periods'
import type { GradeReply, Id } from './timetable'

/** Of institution. */
export interface SchoolType {
  id?: number
  /** GYMNASIUM, KITA and others; texts are worded by it */
  key?: string
  name?: string
  /** "KINDERGARDEN" and "COMPANY" are no schools */
  level?: string
}

export interface SchoolYear {
  id: number
  /** channels name their year by it, in `group` */
  key: string
  name?: string
  begins_at: string
  ends_at: string
  classbook: { id: number; can?: Permissions } | null
  meta: { shortname?: string }
}

/** A school year as the administration sees it. */
export interface SchoolYearDetails extends SchoolYear {
  timetable_id?: number
  created_at?: string
  updated_at?: string
  /** the uploaded timetables that wait for a decision */
  pending_upload_group_id?: number | null
  pending_upload_group?: UploadGroup | null
  files?: { id: number; meta: { displayname?: string } }[]
  meta: SchoolYear['meta'] & {
    displayname?: string
    is_active?: boolean
    grades_count?: number
    courses_count?: number
  }
}

/** A way into the school's accounts from outside the platform. */
export interface IdentityProvider {
  description_name: string
  /** an address that has a query already */
  uri: string
  provider_icon?: string | null
}

export interface SchoolReply {
  id: number
  uuid: string
  name: string
  city?: string
  street: string
  /** short link, used in sign-in addresses */
  slink: string
  /** of at most six characters */
  shortcut?: string | null
  /** another name by which it is found */
  name_alias?: string | null
  /** its own website */
  url?: string | null
  type: SchoolType | null
  timetable: {
    id?: number
    /** the program that it comes from; "kivo-planner" is the platform's own */
    provider?: string | null
    can?: Permissions
    schoolyears: SchoolYear[]
    active_schoolyear_id: number | null
  } | null
  is_locked: boolean
  is_beta: boolean
  is_partner: boolean
  user_count: number
  teacher_count: number
  contact_person: string
  contact_phone: string
  contact_email: string
  contact_role: string
  auth_driver: { method: string } | null
  /** name of the edition */
  app_branding: string | null
  can: Permissions
  /** `news_channel_types` are the kinds of recipients that the school wants to choose from */
  meta: {
    footer_menu?: string[]
    news_channel_types?: string[] | null
    external_identity_providers?: IdentityProvider[]
  }
  /** "ONBOARDING" while the school is being set up */
  state: string
  color: string
  locale: string
  installed_at: string | null
  /** Feature switches: "1", "0" and their like, but for `menu_type`. */
  properties: Readonly<Record<string, unknown>> | null
}

export interface ShortName {
  id: number
  shortcut: string
  meta?: { displayname?: string | null }
}

export interface UserReply {
  id: number
  uuid: string | null
  firstname: string
  lastname: string
  email: string | null
  phone: string | null
  displayname: string
  subtitle: string
  salutation: string
  sex: string
  /** academic */
  title: string | null
  username: string | null
  /** language code */
  locale: string
  /** activates the account; later the code with which a parent links a child */
  code: string | null
  password_changed_at: string | null
  loggedin_at: string | null
  is_trackable: boolean
  /** channel of the second factor */
  tfa_mode: string | null
  deletion_email: string | null
  roles: { id: number; key?: string; name: string }[]
  permissions: { name: string }[]
  /** "PARENT", "STUDENT", "TEACHER" and so on */
  type: string
  primary_role: { translated_description?: string } | null
  grade_id: Id | null
  shortcut_id: number | null
  /** a teacher's short name, mostly as a record */
  shortcut: ShortName | string | null
  school_id: number | null
  is_locked: boolean
  is_admin: boolean
  can: Permissions
  meta: UserMeta
  /** The user's settings. */
  properties: Readonly<Record<string, unknown>> | null
  /** "PENDING" until the account is activated, then "ACTIVE" */
  state: string
  /** how the user joined a channel, in lists of members */
  method: string
  created_at: string | null
  code_chunk: unknown
  last_seen_at: string | null
  /** The account ends then. */
  expire_at: string | null

  school?: SchoolReply | null
  grade?: GradeReply | null
  childs?: UserReply[]
  parents?: UserReply[]
  /** Usage statistics know this user by a hash. */
  analytics_uses_hash?: boolean
}

export interface UserMeta {
  /** Push messages wait. */
  is_paused?: boolean
  displayname?: string
  subtitle?: string
  /** what the user is at school */
  type?: string
  deletion_request_submitted?: unknown
  deletion_request_approved?: unknown
}

/** Somebody as other records name him. */
export type Person = Pick<UserReply, 'id'> & Partial<UserReply>
