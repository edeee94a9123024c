import type { Permissions } from '@/core/utils/can'
import type { CloudReply, FileReply } from './cloud'
import type { Person } from './people'

export interface ChannelReply {
  id: number
  uuid: string | null
  activity_at: string | null
  avatar: string | null
  /** "CHAT" for a conversation of two */
  type: string | null
  /** school year, by its `key` */
  group: string | null
  /** Whoever knows it can join. */
  code: string | null
  color: string | null
  courses: unknown
  content_moved_at: string | null
  created_at: string | null
  deleted_at: string | null
  admins: Person[] | null
  description: string | null
  expires_at: string | null
  grades: unknown
  icon: string | null
  chat: { id?: number; can?: Permissions }
  chat_id: number | null
  cloud_id: number | null
  is_outdated: boolean
  is_public: boolean
  is_leavable: boolean
  is_disabled: boolean
  is_unread: boolean
  name: string
  /** Otherwise members may only knock. */
  is_twoway: boolean
  twoway_expires_at: string | null
  is_hidden_memberlist: boolean
  school_id: number | null
  target_roles: unknown
  target_types: unknown
  description_members: string | null
  /** whom it is for: "parents", "students", "global" and so on */
  target: string | null
  updated_at: string | null
  meta: ChannelMeta
  user_ids: number[]
  admin_ids: number[]
  users_count: number | null
  user_id: number | null
  users: Person[] | null
  can: Permissions

  cloud?: CloudReply | null
}

/** How the signed-in user sees a channel. */
export interface ChannelMeta {
  displayname?: string
  /** who wrote the last message */
  subtitle?: string
  /** the last message, as markup */
  description?: string
  /** messages of others that the user has not read */
  last_unread_count?: number
  /** marked as unread by hand */
  is_unread?: boolean
  is_pinned?: boolean
  is_muted?: boolean
  is_paused?: boolean
  is_archived?: boolean
  is_official?: boolean
  is_movable?: boolean
  read_at?: string | null
  last_knocked_at?: string | null
  next_possible_knock_at?: string | null
  shortcut?: string | null
  /** the other person of a conversation */
  user_id?: number | null
  user_type?: string | null
}

export interface Conference {
  id?: number
  uuid: string
  name: string
  expires_at: string | null
  ended_at: string | null
  participants_count: number
  /** who started it */
  moderator_id: number
  can: Permissions
  /** one's own way in; comes with the answer to joining */
  conference_link?: string
}

export interface SurveyOption {
  id: number
  uuid: string
  name: string
  count: number
  percentage: number
  is_chosen: boolean
}

export interface SurveyQuestion {
  id: number
  uuid: string
  question: string
  type: string
  has_user_option: boolean
  options: SurveyOption[]
}

/** Surveys have several questions, or, where `questions` is missing, a single one. */
export interface Survey {
  id: number
  uuid: string
  user_id?: number
  user?: Person
  questions?: SurveyQuestion[]
  question?: string
  is_multi_answerable?: boolean
  has_user_option?: boolean
  results_visibility: 'none' | 'before' | 'after'
  is_anonymous: boolean
  has_translations?: boolean
  expires_at: string | null
  is_over?: boolean
  is_user_voted?: boolean
  /** address of the results as a sheet */
  xlsx?: string
  can: Permissions
  meta?: { options?: SurveyOption[]; is_user_voted?: boolean; is_over?: boolean; csv?: string; xls?: string }
}

/** What a message carries; `target_type` says which kind it is. */
export interface MessageTarget {
  id?: number
  uuid?: string
}

export interface MessageReply {
  id: number | null
  uuid: string
  chat_id: number | null
  user_id: number | null
  file_uuid: string | null
  reply_uuid: string | null
  original_id: number | null
  /** "MESSAGE", "VOICE", "KNOCK", "HINT", or "NC_EVENT" in the notification centre */
  type: string | null
  label: string
  content_rendered: string
  content: string
  is_unset: boolean | null
  /** withdrawn then */
  unset_at: string | null
  created_at: string | null
  updated_at: string | null
  deleted_at: string | null
  user?: Partial<Person>
  /** the message that this one answers */
  reply: MessageReply | null
  can: Permissions
  meta: object
  target: MessageTarget | null
  /** what a calendar event was when the message was written */
  target_snapshot: { id?: number; name?: string; begins_at?: string | null; user?: Person | null } | null
  preview: { link?: string; title?: string; description?: string } | null
  /** "surveyForm" or "surveys" (with a single question), "conferences", "event", "news" */
  target_type: string
  survey_form_id: number | null
  survey_uuid: string | null
  survey: unknown
  /** `request` is what somebody who knocks wants to talk about */
  payload: { request?: string }
  actions: unknown
  is_read: boolean | null
  /** what the translation service took the text for */
  source_language: string

  file?: FileReply | null
  /** sent with pushed messages */
  channel_id?: number
  /** sent with a knock */
  next_possible_knock_at?: string | null
}
