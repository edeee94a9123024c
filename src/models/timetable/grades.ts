/*
 * Sets up the planner model for grades, keyed by id and given the address to fetch them from.
 */
import type { GradeReply } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { PlannerModel } from './PlannerModel'

export type Grade = GradeReply

/** The classes of a school. */
export const grades = new PlannerModel<Grade>(
  {
    name: 'grades',
    key: 'id',
    // A function, so that migrate_at holds the time of the call and no two blanks share a meta
    // object.
    blank: () => ({
      id: '',
      school_id: null,
      channel_id: null,
      shortcut: '',
      name: '',
      description: '',
      migrate_at: new Date().toISOString(),
      range: null,
      order: null,
      category: null,
      intern_id: null,
      intern_data: null,
      created_at: null,
      updated_at: null,
      meta: {},
    }),
  },
  { fetchUrl: TimetableApi.timetableGradesUrl },
)
