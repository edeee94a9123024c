import type { Permissions } from '@/core/utils/can'
import type { Person } from './people'

export interface FileReply {
  id: number | null
  uuid: string
  user_id: number | null
  name: string | null
  description: string | null
  path: string | null
  meta: {
    absolute_path?: string
    download_uri?: string
    /** for looking at it */
    uri?: string
    /** of its record */
    details_uri?: string
    subtitle?: string
    thumbnail_uri?: string
    has_thumbnail?: boolean
    has_image?: boolean
    /** An office editor can open it, with this address and token. */
    has_wopi_support?: boolean
    edit_uri?: string
    edit_access_token?: string
    /** the folder around it */
    parent?: { name?: string; meta?: { download_uri?: string } } | null
  }
  user: Partial<Person>
  reserved: unknown
  extension: string | null
  /** media type */
  type: string | null
  hash: string | null
  size: number | null
  duration_in_seconds: number | null
  thumbnail: string | null
  /** "FILE"; anything else is a folder */
  file_type: string | null
  /** a folder to hand things in: only administrators see what others put there */
  is_protected_folder: boolean | null
  /** Several people may edit it at once. */
  is_collaborative: boolean | null
  /** Nothing can be put into the folder after that. */
  upload_limited_at: string | null
  /** the folder around it */
  parent_id: string | null
  expires_at: string | null
  created_at: string | null
  updated_at: string | null
  cloud_id: number | null
  can: Permissions
}

/** The storage of a channel. */
export interface CloudReply {
  id: number
  uuid: string | null
  size: number | null
  thumbnail: string | null
  uploads: unknown
  downloads: unknown
  upstream: unknown
  downstream: unknown
  is_locked: boolean | null
  user_id: number | null
  adapter_id: unknown
  channel_id: number | null
  activity_at: number | string | null
  deleted_at: number | string | null
  created_at: number | string | null
  updated_at: number | string | null
  can: Permissions
  /** How many bytes a file may have, and how many files may come at once. */
  meta: { upload_limit?: number; max_number?: number }

  files?: FileReply[]
}
