import type { EntryReply } from '@/api/replies/classbook'
import { Records } from '@/models/records/records'

/**
 * What the class book keeps about lessons. Homework and notices inside stay there as they came: a lesson shows fewer of
 * them than their own lists do.
 */
export const entries = new Records<EntryReply>({
  name: 'classbookEntries',
  key: 'id',
  blank: () => ({
    id: 0,
    lesson_id: 0,
    classbook_id: 0,
    course_id: null,
    course: null,
    begins_at: '',
    ends_at: '',
    grades: [],
    bookables: [],
    teacher_shortcuts: [],
    topic: null,
    homeworks: [],
    preview_notices: [],
    meta: {},
    can: {},
  }),
})
