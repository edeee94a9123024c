import type { Permissions } from '@/core/utils/can'
import type { ChannelReply, Survey } from './chat'
import type { FileReply } from './cloud'
import type { Person } from './people'

/** How many have read an item, and confirmed it. */
export interface NewsStatistics {
  confirmed?: { total: number; current: number }
}

export type NewsFile = Partial<FileReply> & {
  uuid: string
  meta: FileReply['meta'] & { medium_uri?: string }
}

export interface NewsReply {
  id: number
  title: string | null
  content: string
  /** the text as clean markup */
  content_rendered: string
  updated_at: string
  /** A planned item appears then. */
  publish_at: string | null
  attachments: NewsFile[]
  preview_image: number
  is_public: boolean
  /** Readers are asked to confirm that they have read it. */
  is_confirmable: boolean
  is_notifiable: boolean
  is_official: boolean
  has_translations: boolean
  has_emergency_sms: boolean
  is_pinned: boolean
  meta: {
    statistics?: NewsStatistics
    /** stored items have one */
    uri?: string
    is_confirmed?: boolean
    csv?: string
    xls?: string
    /** those that the item can be read in */
    languages?: { code: string }[]
  }
  user_id: number | null
  /** the title image */
  preview: NewsFile | string | null
  files: NewsFile[]
  user_ids: number[]
  can: Permissions
  survey_form_id: number | null
  survey_uuid: string | null
  survey: Survey | null
  /** for whom it is */
  channels: ChannelReply[]
  users: Person[]
  user: Person | null
}

export interface LinkReply {
  uuid: string
  school_id: number | null
  /** of the partner whose offer it leads to */
  partner_uuid: string | null
  /** who sees it: "TEACHER", "PARENT", "STUDENT"; nothing means everybody */
  filters: string[] | null
  name: string | null
  description: string | null
  link: string | null
  order: number
  clicks: number
  type: string | null
  color: string | null
  deleted_at: number
  created_at: number
  updated_at: number
}
