import type { Person, UserReply } from './people'
import type { Id } from './timetable'

/** Accounts that were made together, and the files that tell people how to get into theirs. */
export interface Bulk {
  uuid: string
  name?: string
  created_at?: string
  /** Its accounts are deleted again. */
  is_reverted?: boolean
  /** of a file with the accounts */
  signed_url?: string
  meta: {
    pdf?: string
    xls?: string
    csv?: string
    /** for printing letters */
    indesign?: string
    /** how many accounts were made */
    user_created?: number
  }
}

/** Of a school: how many of each kind have activated their accounts, such as "120/480", and what they have made. */
export interface SchoolStatistics {
  teacher_activation_rate: string
  student_activation_rate: string
  parent_activation_rate: string
  news: number
  messages: number
  channels: number
  files: number
}

/** Somebody who helps a school. */
export interface ContactPerson {
  id?: number
  userId?: number
  uuid?: string
  firstname?: string
  lastname?: string
  email?: string
  phone?: string
  /** where to book an appointment */
  hubspot_link?: string
  /** where to ask for a call */
  help_hubspot_link?: string
  meta?: { displayname?: string; avatar_uri?: string }
}

export interface SchoolRole {
  id: number
  /** The platform's own roles have one. They cannot be deleted. */
  key?: string | null
  name: string
  description: string
  /** records in answers, keys in what is sent */
  permissions: ({ key: string } | string)[]
  users?: number[]
  /** how many have it */
  users_count?: number
  /** who made it */
  user?: { meta?: { displayname?: string }; [field: string]: unknown } | null
  created_at?: string
  updated_at?: string
}

/** What one kind of people may do in the class book. */
export interface PolicyPermission {
  /** for whom it holds */
  validation_name: string
  policy_name: string
  configuration_name: string
  enabled: boolean
}

/** A class book as files. */
export interface ClassbookExport {
  id: number
  created_at: string
  meta: { xlsx: string; csv?: string | null }
}

interface Accounts {
  total: number
  teacher: number
  student: number
  parent: number
}

/** How far a new list of users has been matched with the accounts of a school. */
export interface ImportStatus {
  created?: Accounts
  deleted?: Accounts
  automatic_matched?: { total: number }
  suggested?: { total: number }
  /** The platform holds a list while there is a name. */
  meta?: { file_name?: string | null; download_deleted_users?: string | null }
}

/** A line of an uploaded list of users. */
export interface CsvUser {
  uuid: string
  firstname: string
  lastname: string
  type?: string
  grade?: { shortcut: string } | null
  /** the account that it belongs to */
  user?: Person | null
  meta?: { displayname?: string }
}

/** An account beside the line of the list that may belong to it. */
export interface CsvMatch {
  user: Person | null
  csv_user?: CsvUser | null
  action?: 'DELETE' | 'SUGGEST' | 'MERGE' | 'KEEP' | 'NEW'
}

/** What a list names and the timetable does not have yet. */
export interface NewEntities {
  /** by short name, with the number of students */
  grades: Record<string, number>
  /** by short name */
  teachers: Record<string, { firstname: string; lastname: string }>
}

/** A place outside from which schools take their accounts. */
export interface SourceDriver {
  uuid: string
  school_name: string
  client_id?: string
  secret?: string
  host?: string
  password?: string
  tenant_id?: string
  updated_at?: string
}

/** How a school signs in; the method says which other fields there are. */
export type AuthDriver = { method: string } & Record<string, unknown>

/** The program that uploads timetables from a school's own computers. */
export interface TimetableUploader {
  /** on its download server */
  path: string
  /** The size is in bytes. */
  files: { url: string; size: number }[]
}

/** What became of the accounts when grades moved up. */
export interface GradeUpgradeResult {
  amount_upgraded: number
  /** spelt as the platform sends it */
  amount_cancled: number
}

export interface GradeUpgrade {
  /** by the id of the old grade; "delete" ends it */
  grades: Record<string, { new_grade: Id; users: Record<string, Id> }>
  source_year: number
  target_year: number
}

/** An account as the lists of the administration show it. */
export interface AccountRow extends Pick<
  UserReply,
  'id' | 'type' | 'firstname' | 'lastname' | 'username' | 'email' | 'state' | 'expire_at' | 'roles'
> {
  grade?: { name: string } | null
  /** a teacher's */
  shortcut?: { name: string } | null
  deletion_requested_at?: string | null
  deletion_request_approved?: boolean
  /** when an approved deletion takes effect */
  deletion_reversion_window?: string | null
  meta: { deleted_at?: string | null; days_until_deletion?: number | null; archived_at?: string | null }
}

/** What a list of accounts can be narrowed to. */
export interface AccountFilters {
  /** the roles of the school */
  departments: { id: number; name: string }[]
  grades: { id: number; name: string }[]
  states: string[]
}
