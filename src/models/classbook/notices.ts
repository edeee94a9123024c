import type { NoticeReply } from '@/api/replies/classbook'
import { schoolTime } from '@/core/utils/dateTime'
import { Records } from '@/models/records/records'

/** Remarks in the class book. The people inside stay there as they came: often only some of them are sent. */
export const notices = new Records<NoticeReply>({
  name: 'classbookNotices',
  key: 'id',
  blank: () => ({
    id: 0,
    classbook_id: 0,
    entry_id: 0,
    occurred_at: '',
    message: '',
    category_uuid: null,
    category: null,
    users: [],
    course: null,
    meta: {},
    deleted_at: null,
    can: {},
  }),
  read: { occurred_at: schoolTime },
})
