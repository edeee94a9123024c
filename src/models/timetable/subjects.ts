/*
 * Sets up the store of school subjects and ties it to teachers and to rooms. Each tie runs through
 * records of id pairs, so one subject can have several teachers or rooms, and each of these
 * several subjects.
 */
import type { SubjectReply } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { paired, pairs, many } from '@/models/records/relations'
import { bookables } from './bookables'
import { PlannerModel } from './PlannerModel'
import { teachers } from './teachers'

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

/** Who teaches what. */
export const teacherSubject = pairs('teacherSubject', 'teacher_id', 'subject_id')
paired(teachers, 'subjects', subjects, teacherSubject, 'teacher_id', 'subject_id')

/** What is taught in which rooms. */
export const subjectBookable = pairs('subjectBookable', 'subject_id', 'bookable_id')
// Gives a room the bare pair records; the relation after it follows the same pairs on to the
// subjects themselves.
many(bookables, 'subject_pivot', subjectBookable, 'bookable_id')
paired(bookables, 'subjects', subjects, subjectBookable, 'bookable_id', 'subject_id')
