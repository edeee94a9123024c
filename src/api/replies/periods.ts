/** Timetable files that came together, from which the platform has made a timetable. */
export interface UploadGroup {
  id: number
  name: string
  meta?: { displayname?: string | null; description?: string | null }
}

/** Some weeks of a school year in which one upload holds. */
export interface PeriodReply {
  id: number
  begins_at: string
  ends_at: string
  upload_group?: UploadGroup | null
  /** when the platform last worked out its lessons */
  updated_at?: string | null
  meta: { displayname?: string | null }
}

/** A period as it is sent back. A new one has no id yet. */
export interface Period extends Omit<PeriodReply, 'id'> {
  id?: number
  upload_group_id?: number | null
  /** whoever deletes a period sends it once more, with this */
  deleted_at?: string
}

/** What changes among the records of one kind, such as "lesson" or "teacher". */
export interface KindOfChanges {
  type: string
  total: number
  added: number
  deleted: number
  changed: number
  /** It changes days that have passed. */
  conflicting: boolean
}
export type TimetableChanges = Record<string, KindOfChanges> | KindOfChanges[]

export interface ChangedRecord {
  /** "added", "deleted" or "changed" */
  status: string
  meta: { displayname: string }
}

/** Why the platform doesn't take periods as they are. */
export interface PeriodsRefusal {
  /** what they would change: who wants that can force them */
  getDiff?: TimetableChanges | null
  /** Something is wrong with them, so nobody can force them. */
  invalid?: boolean
}
