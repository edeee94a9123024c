/*
 * Keeps who is absent from which lesson, with one row for each pair of entry and person, since
 * neither id alone tells the rows apart.
 */
import type { EntryUser } from '@/api/replies/classbook'
import type { UserReply } from '@/api/replies/people'
import { Records } from '@/models/records/records'

/** Whether somebody is in a lesson. */
export interface Attendance extends EntryUser {
  entry_id: number
}

export const attendances = new Records<Attendance>({
  name: 'classbookAttendances',
  key: ['entry_id', 'user_id'],
  // Somebody counts as present until `is_absent` says otherwise.
  blank: () => ({
    entry_id: 0,
    user_id: 0,
    user: { id: 0 } as UserReply,
    is_absent: false,
    absence: null,
  }),
})
