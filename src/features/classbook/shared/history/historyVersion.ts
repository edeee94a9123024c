import type { Person } from '@/api/replies/people'

/** What all records of the class book say of their earlier states. */
export interface HistoryVersion {
  updated_at: string
  /** who wrote it first */
  user?: Person | null
  /** who made this version of it */
  edited_by?: Person | null
}
