/** What is told about a user who has agreed to it. */
export interface TrackedUser {
  id: number
  type: string | null
  sex: string | null
  school_id: number | null
  meta: { displayname?: string }
  can: Record<string, unknown>
  analytics_uses_hash?: boolean | null
}

interface People {
  me(): TrackedUser | undefined
  schoolOf(user: TrackedUser): { name: string; slink: string } | undefined
  /** Tells the platform whether the counts know the user by a fingerprint only. */
  setAnalyticsHashStatus(value: boolean): Promise<unknown>
}

/** Handed over when the application starts. */
export const tracked: { people?: People } = {}
