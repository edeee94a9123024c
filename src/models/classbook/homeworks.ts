/*
 * Stores homework by id, apart from the copies inside the lesson entries; a blank one belongs to
 * no entry yet.
 */
import type { HomeworkReply } from '@/api/replies/classbook'
import { Records } from '@/models/records/records'

export const homeworks = new Records<HomeworkReply>({
  name: 'classbookHomeworks',
  key: 'id',
  blank: () => ({
    id: 0,
    updated_at: '',
    message: '',
    user: null,
    edited_by: null,
    entry_id: null,
    source_entry: null,
    effort: null,
    expires_at: '',
    meta: {},
    deleted_at: null,
    can: {},
  }),
})
