import type { Permissions } from '@/core/utils/can'

/** What is told about a user who has agreed to it. */
export interface TrackedUser {
  id: number
  type: string
  sex: string
  school_id: number | null
  meta: { displayname?: string }
  can: Permissions
  /** The counts know him by a fingerprint only. */
  analytics_uses_hash?: boolean
}

interface People {
  me(): TrackedUser | undefined
  /** What is known when `me` is missing. */
  ids(): { signedIn: number | null; stored: number[] }
  schoolOf(user: TrackedUser): { name: string; slink: string } | undefined
  setAnalyticsHashStatus(value: boolean): Promise<unknown>
}

/** Handed over when the application starts. */
export const tracked: { people?: People } = {}
