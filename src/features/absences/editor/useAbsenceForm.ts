import { computed, ref, watch } from 'vue'
import { ClassbookApi, type ClassbookEntityType } from '@/api/ClassbookApi'
import type { AbsenceBody, AbsenceReply } from '@/api/replies/classbook'
import type { Id } from '@/api/replies/timetable'
import { momentOf } from '@/core/http/platformTime'
import { saveChange } from '@/core/http/saveChange'
import { useSendOnce } from '@/core/http/sendOnce'
import { useTask } from '@/core/http/useTask'
import { can, type Permissions } from '@/core/utils/can'
import { d, dayjs } from '@/core/utils/dates'
import { me, mySchool } from '@/models/people/me'
import { getSchoolYearByClassbokId } from '@/models/people/schools'
import { childsOf } from '@/models/people/users'
import { absences, saveAbsence } from '@/models/classbook/absences'
import { outlivePage } from '@/store/outlivePage'
import type { TypeChoice } from '../shared/absenceTypes'
import { useChosenType } from '../types/useChosenType'
import { dateLimits, wholeDay, type Range } from './dateLimits'
import { useOverlap } from './useOverlap'

export interface AbsenceSubject {
  id: Id
  meta?: { displayname?: string | null }
}

export interface AbsenceForm {
  /** One without a uuid is new; its times, if it has any, are those of a lesson. */
  absence: Partial<AbsenceReply>
  classbook: number
  /** what `who` is */
  entity: ClassbookEntityType
  /** the student, class or course that is absent */
  who: AbsenceSubject
  /** what may be done with new absences there */
  rights: { can?: Permissions }
  choice: TypeChoice
  /** of the type that a new absence begins with */
  category: string
}

const minute = (moment?: string) => dayjs(moment).startOf('minute').valueOf()
const keyNames = { grades: 'grade_id', courses: 'course_id', users: 'user_id' } as const

/** An absence that is being written or changed. The stored one stays as it is until the platform has the new one. */
export function useAbsenceForm(form: AbsenceForm, saved: (absence: AbsenceReply) => void) {
  const { absence, classbook, entity, who, rights, choice, category } = form
  const year = mySchool.value && getSchoolYearByClassbokId(mySchool.value, classbook)
  const limits = dateLimits(absence, year, Boolean(me.value && childsOf(me.value).length))
  const { begins_at, ends_at, uuid } = absence
  const start: Range = begins_at && ends_at ? { begins_at, ends_at } : wholeDay(limits)

  const range = ref<Range>(start)
  /** Who is ill from a later day on is so until its end, at least. */
  watch(
    () => range.value.begins_at,
    (begin) => {
      if (dayjs(begin).isAfter(range.value.ends_at))
        range.value = { begins_at: begin, ends_at: d.timestamp(dayjs(begin).endOf('day')) }
    },
  )
  const note = ref(absence.excuse_note ?? '')
  const comment = ref(absence.comment ?? '')
  const part = uuid ?? `${entity}-${who.id}`
  const mayNote = uuid ? can('update-absence-parent-note', absence) : can('create-absences', rights)
  const mayComment = uuid ? can('update-absence-comment', absence) : can('create-absence-comment', rights)
  // what he may not write any more would look as if it were stored
  if (mayNote) outlivePage('absences', `note-${part}`, note, note.value)
  if (mayComment) outlivePage('absences', `comment-${part}`, comment, comment.value)
  const { type: usual, isChoosing, choose } = useChosenType(choice.types, () => category, category)
  const own = absence.type_id ? (choice.types.find(({ id }) => id === absence.type_id) ?? absence.type) : undefined
  const hasChosen = ref(false)
  const type = computed(() => (own && !hasChosen.value ? own : usual.value))

  const hasChanges = computed(
    () =>
      minute(range.value.begins_at) !== minute(start.begins_at) ||
      minute(range.value.ends_at) !== minute(start.ends_at) ||
      (hasChosen.value && type.value?.id !== own?.id) ||
      note.value !== (absence.excuse_note ?? '') ||
      comment.value !== (absence.comment ?? ''),
  )

  /** Without the spaces that keyboards put behind a word: the platform stores none, and what has arrived is found by its text. */
  const body = (): AbsenceBody => ({
    begins_at: d.timestamp(range.value.begins_at),
    ends_at: d.timestamp(range.value.ends_at),
    type_id: type.value!.id,
    // whose list it was opened in does not matter
    ...(uuid ? { user_id: absence.user_id } : { [keyNames[entity]]: who.id }),
    comment: comment.value.trim() || null,
    excuse_note: note.value.trim() || null,
  })
  const report = useSendOnce(
    async (wanted: AbsenceBody) => (await saveAbsence(classbook, '', wanted)).data,
    async (since, { begins_at: from, ends_at: to, type_id, excuse_note }) => {
      const params = { with_deleted: 0, begins_at: from, ends_at: to }
      const { data } = await ClassbookApi.getAbsencesByEntityNameEntityId(classbook, entity, who.id, { params })
      return data.absences
        .map((other) => absences.make(other))
        .find(
          (other) =>
            other.type_id === type_id &&
            other.excuse_note === excuse_note &&
            minute(other.begins_at) === minute(from) &&
            minute(other.ends_at) === minute(to) &&
            momentOf(other.created_at).isAfter(since),
        )
    },
    // a class has an absence for each of its students
    entity === 'users'
      ? async (arrived, wanted) => (await saveAbsence(classbook, arrived.uuid, wanted, true)).data
      : undefined,
  )

  /**
   * As it goes back. Its times belong together: one of them moved by each of two people would make no sense. So they stand in
   * a list, which nobody joins.
   */
  const changeable = ({ begins_at: from, ends_at: to, type_id, user_id, ...notes }: AbsenceReply | AbsenceBody) => ({
    times: [{ begins_at: d.timestamp(from), ends_at: d.timestamp(to) }] as const,
    type_id,
    user_id,
    comment: notes.comment || null,
    excuse_note: notes.excuse_note || null,
  })
  const change = (id: string) =>
    saveChange({
      before: changeable(absence as AbsenceReply),
      written: changeable(body()),
      async read() {
        const data = absences.make((await ClassbookApi.getAbsencesById(classbook, id)).data)
        // whoever opens a deleted one, and may change it, knows that
        if (data.deleted_at && !absence.deleted_at) return undefined
        return {
          data: changeable(data),
          by: (data.edited_by ?? data.author)?.meta?.displayname,
          text: [
            `${d.date_time(data.begins_at)} – ${d.date_time(data.ends_at)}`,
            data.type.meta.name,
            data.excuse_note,
            data.comment,
          ]
            .filter(Boolean)
            .join(', '),
        }
      },
      write: async ({ times: [times], ...fields }) =>
        (await saveAbsence(classbook, id, { ...times, ...fields }, true)).data,
    })

  const isTypeMissing = ref(false)
  const { run: save, isRunning: isSaving } = useTask(async () => {
    isTypeMissing.value = !type.value
    if (!type.value) return
    const data = uuid ? await change(uuid) : await report(body())
    if (!data) return
    absences.insertOrUpdate(data)
    saved(data)
  })

  return {
    limits,
    range,
    note,
    mayNote,
    comment,
    mayComment,
    type,
    isChoosing,
    choose(wanted: Parameters<typeof choose>[0]) {
      hasChosen.value = true
      choose(wanted)
    },
    hasChanges,
    isOverlapping: useOverlap(range, form),
    isTypeMissing,
    save,
    isSaving,
  }
}
