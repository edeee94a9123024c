import type { Permissions } from '@/core/utils/can'
import type { ChannelReply } from './chat'
import type { Person } from './people'

export interface EventReply {
  id: number | null
  name: string
  is_all_day: boolean
  /** local time, "2024-11-14 15:00:17" */
  begins_at: string | null
  ends_at: string | null
  location: string | null
  /** "MEETING", "TRIP" or "EXAM" */
  category: string | null
  can: Permissions
  participants: unknown
  participants_visible: unknown
  participants_status: unknown
  participants_status_visible: unknown
  is_notifiable: boolean
  description: string | null
  description_rendered: string | null
  files: unknown
  channels: ChannelReply[]
  users: Person[]
  /** who made it */
  user: Person | null

  /** in lists, where they are asked for */
  organizer?: Person | null
  participating_calendars?: Partial<ChannelReply>[]
}
