/*
 * Stores files and folders in one flat list and builds the tree from it: each entry names its
 * folder by uuid in parent_id, and paths, contents and upload rights follow these links. The
 * cloud_id ties an entry to its channel, whose members and state decide about rights. fileRecord
 * gathers all of this for one viewer, who may be absent. storeFile adds what was sent to the same
 * list.
 */
import { clock } from '../clock.ts'
import type { Platform } from '../platform.ts'
import { DAY, now } from '../times.ts'
import { isOpen, membershipOf, type Channel } from './channel.ts'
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

/**
 * Shared by all entries created without content, folders among them, so sizes can be summed
 * without a check for null.
 */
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

/**
 * Lower case and without the dot, as fileRecord cuts the extension.
 */
const OFFICE = ['docx', 'xlsx', 'pptx', 'odt', 'ods', 'odp']

/** Where a file lies in its cloud, such as "/Fotos/Wandertag.jpg". */
export function pathOf(platform: Platform, file: StoredFile): string {
  const parent = platform.files.find(({ uuid }) => uuid === file.parent_id)
  // Climbs until no parent is found, and each level puts its name behind that of its folder. A
  // folder must never end up inside itself, or this would not end.
  return `${parent ? pathOf(platform, parent) : ''}/${file.name}`
}

/** All that lies in a folder, however deep. */
export const within = (files: readonly StoredFile[], folder: StoredFile): StoredFile[] =>
  files.filter(({ parent_id }) => parent_id === folder.uuid).flatMap((file) => [file, ...within(files, file)])

/** What was handed in sees who did it, and the admins. */
export function maySee(platform: Platform, file: StoredFile, viewer: number): boolean {
  const channel = platform.channels.find(({ cloud_id }) => cloud_id === file.cloud_id)
  const isAdmin = channel?.members.some(({ user_id, is_admin }) => user_id === viewer && is_admin)
  const parent = platform.files.find(({ uuid }) => uuid === file.parent_id)
  // Everything outside a folder for handing in passes by the last condition, also when no parent
  // is found.
  return isAdmin || file.user_id === viewer || !parent?.is_protected_folder
}

/** Who may put something into a cloud, or into one of its folders. Everybody hands in. */
export function mayUpload(platform: Platform, channel: Channel, person: Person, folder?: StoredFile): boolean {
  const membership = membershipOf(channel, person)
  // Comes before the look at folders, so even handing in is refused to strangers, in a disabled
  // channel, and to ordinary members while the channel waits for its move.
  if (!membership || channel.is_disabled || (channel.is_movable && !membership.is_admin)) return false
  const above = platform.files.find(({ uuid }) => uuid === folder?.parent_id)
  // Asks the folders above in turn, so a subfolder of one for handing in takes files as well,
  // however deep it lies.
  const isHandIn = folder?.is_protected_folder || (above && mayUpload(platform, channel, person, above))
  return Boolean(membership.is_admin || isOpen(channel) || isHandIn)
}

const two = (number: number) => String(number).padStart(2, '0')
const shortDay = (written: string) => {
  const date = new Date(written)
  // Uses the local time zone, so the day can differ from the one in a text written in UTC. The
  // fifth of March 2024 becomes "05.03.24"; months count from 0, hence the 1.
  return `${two(date.getDate())}.${two(date.getMonth() + 1)}.${String(date.getFullYear()).slice(2)}`
}
/**
 * Small files never show as nothing: 300 bytes give "0.01MB", and 1572864 bytes give "1.50MB".
 */
const megabytes = (bytes: number) => `${Math.max(bytes / 1024 / 1024, 0.01).toFixed(2)}MB`

/** A day, and how much it is. */
const subtitle = ({ file_type, updated_at, content }: StoredFile, { length }: StoredFile[]) => {
  const files = length === 1 ? '1 Datei' : `${length} Dateien`
  return `${shortDay(updated_at)} • ${file_type === 'DIR' ? files : megabytes(content.byteLength)}`
}

/** An address of a file ends after a day. */
const addressOf = ({ origin }: Platform, { key, name }: StoredFile, viewer?: Person) =>
  `${origin}/v1/content/${key}/${encodeURIComponent(name)}?until=${clock.time() + DAY}&viewer=${viewer?.id ?? ''}`

export function fileRecord(platform: Platform, file: StoredFile, viewer?: Person) {
  // Content, key and has_thumbnail don't go out as plain fields. The key still reaches the client
  // within the addresses, and as the token for office files.
  const { content, key, has_thumbnail, ...fields } = file
  const { origin } = platform
  const uri = addressOf(platform, file, viewer)
  const isImage = file.type.startsWith('image/')
  // Takes what follows the last dot, so "Plan.alt.DOCX" gives "docx". A name without such an
  // ending is never an office file.
  const extension = /\.(\w+)$/.exec(file.name)?.[1]?.toLowerCase() ?? ''
  const channel = platform.channels.find(({ cloud_id }) => cloud_id === file.cloud_id)
  // The one who uploaded it and the channel's admins may change it. Without a viewer nobody may.
  const edits = viewer && (viewer.id === file.user_id || (channel && membershipOf(channel, viewer)?.is_admin)) ? 1 : 0
  const isOffice = OFFICE.includes(extension)
  const isFolder = file.file_type === 'DIR'
  // Folders inside are walked through but not counted, so a folder with 2 files and a subfolder
  // with 3 more shows 5 files and the sum of their sizes.
  const inside = isFolder ? within(platform.files, file).filter(({ file_type }) => file_type === 'FILE') : []
  const parent = platform.files.find(({ uuid }) => uuid === file.parent_id)
  return {
    ...fields,
    extension,
    size: inside.reduce((sum, one) => sum + one.content.byteLength, content.byteLength),
    can: {
      download: 1,
      rename: edits,
      move: edits,
      delete: edits,
      upload: isFolder && viewer && channel && mayUpload(platform, channel, viewer, file) ? 1 : 0,
      collaborate: isOffice && (edits || file.is_collaborative) ? 1 : 0,
      'change-collaboration': isOffice ? edits : 0,
    },
    meta: {
      has_thumbnail,
      has_image: isImage,
      has_wopi_support: isOffice,
      uri,
      thumbnail_uri: has_thumbnail ? uri : null,
      download_uri: `${uri}&download`,
      parent: parent && {
        name: parent.name,
        meta: { download_uri: `${addressOf(platform, parent, viewer)}&download` },
      },
      details_uri: `${origin}/v1/channels/cloud/${file.cloud_id}/files/${file.uuid}`,
      absolute_path: pathOf(platform, file),
      subtitle: subtitle(file, inside),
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
  // The details come last and win over what the sent file says, such as its name. A file without a
  // type is stored as plain bytes, and therefore gets no thumbnail.
  const stored = createFile(platform.nextId(), {
    name: file.name,
    type: file.type || 'application/octet-stream',
    created_at: now(),
    content: new Uint8Array(await file.arrayBuffer()),
    ...details,
  })
  // Reached only once the content has been read completely; if reading fails, the list stays as it
  // was.
  platform.files.push(stored)
  return stored
}
