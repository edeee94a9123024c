import type { Platform } from '../platform.ts'
import { now } from '../times.ts'
import { membershipOf } from './channel.ts'
import type { Person } from './person.ts'
import { uuid } from './uuid.ts'

/** A file or a folder. */
export interface StoredFile {
  id: number
  uuid: string
  cloud_id: number
  /** the folder that holds it */
  parent_id: string | null
  file_type: 'FILE' | 'DIR'
  user_id: number
  name: string
  type: string
  created_at: string
  updated_at: string
  duration_in_seconds: number | null
  /** a folder to hand things in: only admins see what others put there */
  is_protected_folder: boolean
  upload_limited_at: string | null
  is_collaborative: boolean
  content: Uint8Array<ArrayBuffer>
  /** A picture that was sent just now has none yet. */
  has_thumbnail: boolean
  /** Who has it may read the content without signing in, as images and players do. */
  key: string
}

const nothing = new Uint8Array()

export const createFile = (
  id: number,
  details: Pick<StoredFile, 'cloud_id' | 'user_id' | 'name' | 'created_at'> & Partial<StoredFile>,
): StoredFile => ({
  id,
  uuid: uuid('file', id),
  parent_id: null,
  file_type: 'FILE',
  type: '',
  updated_at: details.created_at,
  duration_in_seconds: null,
  is_protected_folder: false,
  upload_limited_at: null,
  is_collaborative: false,
  content: nothing,
  has_thumbnail: details.type?.startsWith('image/') ?? false,
  key: crypto.randomUUID(),
  ...details,
})

const OFFICE = ['docx', 'xlsx', 'pptx', 'odt', 'ods', 'odp']

/** Where a file lies in its cloud, such as "/Fotos/Wandertag.jpg". */
export function pathOf(platform: Platform, file: StoredFile): string {
  const parent = platform.files.find(({ uuid }) => uuid === file.parent_id)
  return `${parent ? pathOf(platform, parent) : ''}/${file.name}`
}

export function fileRecord(platform: Platform, file: StoredFile, viewer?: Person) {
  const { content, key, has_thumbnail, ...fields } = file
  const { origin } = platform
  const uri = `${origin}/v1/content/${key}/${encodeURIComponent(file.name)}`
  const isImage = file.type.startsWith('image/')
  const extension = /\.(\w+)$/.exec(file.name)?.[1]?.toLowerCase() ?? ''
  const channel = platform.channels.find(({ cloud_id }) => cloud_id === file.cloud_id)
  const edits = viewer && (viewer.id === file.user_id || (channel && membershipOf(channel, viewer)?.is_admin)) ? 1 : 0
  const isOffice = OFFICE.includes(extension)
  return {
    ...fields,
    extension,
    size: content.byteLength,
    can: {
      download: 1,
      rename: edits,
      move: edits,
      delete: edits,
      upload: file.file_type === 'DIR' ? 1 : 0,
      collaborate: isOffice && (edits || file.is_collaborative) ? 1 : 0,
      'change-collaboration': isOffice ? edits : 0,
    },
    meta: {
      has_thumbnail,
      has_image: isImage,
      has_wopi_support: isOffice,
      uri,
      thumbnail_uri: has_thumbnail ? uri : null,
      download_uri: `${uri}?download`,
      details_uri: `${origin}/v1/channels/cloud/${file.cloud_id}/files/${file.uuid}`,
      absolute_path: pathOf(platform, file),
      subtitle: '',
      edit_uri: isOffice ? `${origin}/sandbox/office` : null,
      edit_access_token: isOffice ? key : null,
    },
  }
}

/** Keeps what somebody sent. */
export async function storeFile(
  platform: Platform,
  file: File,
  details: Pick<StoredFile, 'cloud_id' | 'user_id'> & Partial<StoredFile>,
): Promise<StoredFile> {
  const stored = createFile(platform.nextId(), {
    name: file.name,
    type: file.type || 'application/octet-stream',
    created_at: now(),
    content: new Uint8Array(await file.arrayBuffer()),
    ...details,
  })
  platform.files.push(stored)
  return stored
}
