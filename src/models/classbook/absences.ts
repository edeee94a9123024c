/*
 * Keeps the absences of students by uuid and sends new or changed ones to the class book. The two
 * are separate: `saveAbsence` returns the request's result without putting it into `absences`.
 */
import { ClassbookApi } from '@/api/ClassbookApi'
import type { AbsenceBody, AbsenceReply, AbsenceTypeReply } from '@/api/replies/classbook'
import type { Id } from '@/api/replies/timetable'
import { schoolTime } from '@/core/utils/dateTime'
import { Records } from '@/models/records/records'

/**
 * An empty object behind a cast, so its fields read as undefined although the type promises them.
 * Each call of `blank` hands out this same object, so it must not be written to.
 */
const type = {} as AbsenceTypeReply

/** When students are not at school. */
export const absences = new Records<AbsenceReply>({
  name: 'classbookAbsences',
  key: 'uuid',
  blank: () => ({
    uuid: '',
    classbook_id: 0,
    user_id: 0,
    user: { id: 0 } as AbsenceReply['user'],
    begins_at: '',
    ends_at: '',
    type_id: 0,
    type,
    comment: null,
    excuse_note: null,
    author: null,
    edited_by: null,
    created_at: '',
    updated_at: '',
    deleted_at: null,
    read_at: null,
    last_contacted_at: null,
    meta: {},
    can: {},
  }),
  read: { begins_at: schoolTime, ends_at: schoolTime },
})

/** Into the class book, where a new one gets its uuid. */
export const saveAbsence = (classbookId: Id, uuid: string, absence: AbsenceBody, update = false) =>
  update ? ClassbookApi.putAbsencesById(classbookId, uuid, absence) : ClassbookApi.postAbsences(classbookId, absence)
