import type { EntryReply } from '@/api/replies/classbook'
import { TimetableApi } from '@/api/TimetableApi'
import type { Reply } from '@/core/http/http'
import { moment, Records } from '@/models/records/records'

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

/** Sends a request about one lesson, and stores what the platform now has of it. */
export async function askEntry(request: () => Promise<Reply<EntryReply>>): Promise<EntryReply> {
  const asked = moment()
  const { data } = await request()
  entries.insertOrUpdate(data, asked)
  return data
}

/** What the platform now has of a lesson; a stored copy would not do. */
export const fetchEntry = (lessonId: string): Promise<EntryReply> =>
  askEntry(async () => (await TimetableApi.getTimetableLessonsCBEntryByDate(lessonId)).network)
