import type { Platform } from '../platform.ts'
import { now } from '../times.ts'
import { uuid } from './uuid.ts'

export interface StoredFile {
  id: number
  uuid: string
  cloud_id: number
  user_id: number
  name: string
  type: string
  created_at: string
  duration_in_seconds: number | null
  content: Uint8Array<ArrayBuffer>
  /** Who has it may read the content without signing in, as images and players do. */
  key: string
}

export const createFile = (id: number, details: Omit<StoredFile, 'id' | 'uuid' | 'key'>): StoredFile => ({
  id,
  uuid: uuid('file', id),
  key: crypto.randomUUID(),
  ...details,
})

export function fileRecord({ content, key, ...file }: StoredFile, origin: string) {
  const uri = `${origin}/v1/content/${key}/${encodeURIComponent(file.name)}`
  const isImage = file.type.startsWith('image/')
  return {
    ...file,
    file_type: 'FILE',
    extension: /\.(\w+)$/.exec(file.name)?.[1]?.toLowerCase() ?? '',
    size: content.byteLength,
    updated_at: file.created_at,
    meta: { has_thumbnail: isImage, uri, thumbnail_uri: isImage ? uri : null, download_uri: `${uri}?download` },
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
    duration_in_seconds: null,
    content: new Uint8Array(await file.arrayBuffer()),
    ...details,
  })
  platform.files.push(stored)
  return stored
}
