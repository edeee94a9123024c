/** How long somebody belongs to a course; without an end, until that of the school year. */
export interface Membership {
  joined_at: string | null
  left_at: string | null
}
