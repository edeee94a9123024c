/*
 * Stores clouds by id and ties them to their files in both directions through the files'
 * `cloud_id`.
 */
import type { CloudReply } from '@/api/replies/cloud'
import { Records } from '@/models/records/records'
import { many, one } from '@/models/records/relations'
import { files } from './files'

export type Cloud = Omit<CloudReply, 'files'>

/**
 * Counts down, so that blank clouds get -1, -2 and so on, and collide neither with each other nor
 * with positive ids.
 */
let latestId = 0

export const cloud = new Records<Cloud>({
  name: 'cloud',
  key: 'id',
  blank: () => ({
    id: --latestId,
    uuid: null,
    size: null,
    thumbnail: null,
    uploads: '',
    downloads: '',
    upstream: '',
    downstream: '',
    is_locked: null,
    user_id: null,
    adapter_id: '',
    channel_id: null,
    activity_at: 0,
    deleted_at: 0,
    created_at: 0,
    updated_at: 0,
    can: {},
    meta: {},
  }),
})

many(cloud, 'files', files, 'cloud_id')
one(files, 'cloud', cloud, 'cloud_id')
