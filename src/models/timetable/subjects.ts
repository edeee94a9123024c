import type { Id, SubjectReply } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { UsersApi } from '@/api/UsersApi'
import { PlannerModel } from './PlannerModel'

export type Subject = SubjectReply

export const subjects = new PlannerModel<Subject>(
  {
    name: 'subjects',
    key: 'id',
    blank: () => ({
      id: '',
      school_id: null,
      name: '',
      shortcut: '',
      description: '',
      content: '',
      color: 'blue',
      user_color: null,
      intern_id: '',
      created_at: null,
      updated_at: null,
      meta: {},
    }),
  },
  { fetchUrl: TimetableApi.timetableSubjectsUrl },
)

/** The colour shows at once. It holds for the signed-in user alone. */
export function setColor(subjectId: Id, color: string) {
  subjects.update(subjectId, { color, user_color: color })
  return UsersApi.postSelfTimetableSubjectColor({ subject_id: subjectId, color }, { showMessages: false })
}

export async function getUpdatedSubject(subjectId: Id) {
  const reply = await TimetableApi.getTimetableSubject(subjectId)
  subjects.insertOrUpdate(reply.data)
  return reply
}
