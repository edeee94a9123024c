import { ClassbookApi } from '@/api/ClassbookApi'
import type { AbsenceBody } from '@/api/replies/classbook'
import type { Id } from '@/api/replies/timetable'
import { one } from '@/models/records/relations'
import { Records, tableOf } from '@/models/records/records'
import { bookables, type Bookable } from './bookables'
import { courses, type Course } from './courses'
import { grades, type Grade } from './grades'
import { PlannerModel } from './PlannerModel'
import { teachers, type Teacher } from './teachers'

/** Why somebody is away. */
export interface AbsenceType {
  id: Id
  name: string
  description: string
  type: string
  is_countable: boolean
}

export const absenceTypes = new Records<AbsenceType>({
  name: 'absenceTypes',
  key: 'id',
  blank: () => ({ id: '', name: '', description: '', type: '', is_countable: false }),
})

/** A teacher, a grade, a room or a course that the timetable must do without. */
export interface Absence {
  id: Id
  school_id: number | null
  begins_at: string | null
  ends_at: string | null
  /** its first period, */
  begins_time_id: number | null
  /** and its last one */
  ends_time_id: number | null
  comment: string
  absence_reason_id: number
  target_id: Id
  /** name of the table that has the target */
  target_type: string | null
  days: unknown[]
}

export const absences = new PlannerModel<Absence>({
  name: 'absences',
  key: 'id',
  blank: () => ({
    id: '',
    school_id: null,
    begins_at: null,
    ends_at: null,
    begins_time_id: null,
    ends_time_id: null,
    comment: '',
    absence_reason_id: -1,
    target_id: -1,
    target_type: null,
    days: [],
  }),
})

export const reasonOf = one(absences, 'absence_reason', absenceTypes, 'absence_reason_id')

const targets = { teachers, grades, bookables, courses }

export const targetOf = ({ target_id, target_type }: Absence) =>
  Object.values(targets)
    .find(({ name }) => name === target_type)
    ?.find(target_id)

/** When a teacher, a grade, a room or a course is absent. */
export const absencesOf = (target: Teacher | Grade | Bookable | Course) =>
  absences.where('target_id', target.id).filter(({ target_type }) => target_type === tableOf(target))

/** Into the class book, where a new one gets its uuid. */
export const saveAbsence = (classbookId: Id, uuid: string, absence: AbsenceBody, update = false) =>
  update ? ClassbookApi.putAbsencesById(classbookId, uuid, absence) : ClassbookApi.postAbsences(classbookId, absence)
