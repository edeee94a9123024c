import type { EntryReply, NoticeReply } from '@/api/replies/classbook'
import type { User } from '@/models/people/users'

/** What somebody has changed in a notice, or written into a new one, and not saved. */
export interface NoticeDraft {
  /** how the notice was when he began */
  before?: Pick<NoticeReply, 'message' | 'category_uuid'>
  message?: string
  category?: string | null
  /** as "YYYY-MM-DD HH:mm:ss" */
  date?: string
  users?: readonly User[]
}

/** Under which name the draft of a notice waits at its lesson: one about a single person is another one. */
export const draftPart = ({ id, users = [] }: Partial<NoticeReply>): string =>
  id ? `notice-${id}` : ['notice', ...users.map((user) => user.id)].join(':')

export const entryIdOf = (notice: Partial<NoticeReply>, entry?: Partial<EntryReply>): number =>
  notice.entry_id ?? entry?.id ?? 0
