/*
 * Sets up the store of teachers, with the timetable's address for fetching them, and links each to
 * a main room and to two grades. The links follow id columns on the teacher, which are null in a
 * blank one.
 */
import type { TeacherReply } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { one } from '@/models/records/relations'
import { bookables } from './bookables'
import { grades } from './grades'
import { PlannerModel } from './PlannerModel'

export type Teacher = TeacherReply

/** The teachers as the timetable knows them; those with an account are users too. */
export const teachers = new PlannerModel<Teacher>(
  {
    name: 'teachers',
    key: 'id',
    blank: () => ({
      id: '',
      school_id: null,
      shortcut: null,
      firstname: '',
      lastname: '',
      fullname: '',
      title: null,
      no_substitution: false,
      no_supervision: false,
      main_room_id: null,
      teacher_grade_id: null,
      teacher_co_grade_id: null,
      description: null,
      created_at: null,
      updated_at: null,
      meta: {},
    }),
  },
  { fetchUrl: TimetableApi.timetableTeachersUrl },
)

one(teachers, 'main_room', bookables, 'main_room_id')
// Both grade links lead to the same grades but by separate columns, so neither id implies the
// other.
one(teachers, 'teacher_grade', grades, 'teacher_grade_id')
one(teachers, 'teacher_co_grade', grades, 'teacher_co_grade_id')
