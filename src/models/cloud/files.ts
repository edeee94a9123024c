import type { FileReply } from '@/api/replies/cloud'
import { Records } from '@/models/records/records'

/** A file or a folder of a cloud, or what was attached to a message. */
export type CloudFile = FileReply

export const files = new Records<CloudFile>({
  name: 'files',
  key: 'uuid',
  blank: () => ({
    id: null,
    uuid: '',
    user_id: null,
    name: null,
    description: '',
    path: '',
    meta: {},
    user: {},
    reserved: null,
    extension: '',
    type: '',
    hash: '',
    size: null,
    duration_in_seconds: null,
    thumbnail: '',
    file_type: '',
    is_protected_folder: null,
    is_collaborative: null,
    upload_limited_at: null,
    parent_id: null,
    expires_at: '',
    created_at: '',
    updated_at: '',
    cloud_id: null,
    can: {},
  }),
  index: ['cloud_id'],
})
