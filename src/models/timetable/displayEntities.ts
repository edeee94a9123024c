import { users } from '@/models/people/users'
import type { BookableReply, GradeReply, Id, LessonOfDay, SubjectReply, TeacherReply } from '@/api/replies/timetable'

/** Whether somebody or something takes part as planned, drops out by a change, or comes in by it. */
export type Part = 'normal' | 'missing' | 'additional'

export interface Participant<Entity> {
  entity: Entity
  class: Part
}

/** What stands in the place of a subject: the subject itself, or the name of an event. */
export type SubjectLike = Pick<SubjectReply, 'shortcut' | 'name'>

type Selectable = Pick<TeacherReply | GradeReply | BookableReply, 'id' | 'shortcut'>

/** What a timetable shows of a lesson. */
export interface LessonDisplay {
  teachers: Participant<TeacherReply>[]
  grades: Participant<GradeReply>[]
  bookables: Participant<BookableReply>[]
  subjects: Participant<SubjectLike>[]
  /** the change in the school's words */
  kind?: string | null
  comment?: string | null
  /** where the lesson moves */
  description?: string | null
  id: Id
  /** The teacher, class or room whose timetable it is drops out. */
  selectedEntityMissing?: Participant<Selectable>
}

/** Whose timetable is shown. */
export interface SelectedEntity {
  entity: string
  id: Id
}

export const CANCELLED = 'CANCLED'
const withoutBase = ['MOVED_TO', 'ADDITIONAL']

function subjectsOf({ meta, course }: LessonOfDay): SubjectLike[] {
  const { displayname, shortname } = meta
  if (displayname) return [{ shortcut: String(shortname || displayname), name: String(displayname) }]
  return course?.subject ? [course.subject] : []
}

/** What stays first, then what is new, and at the end what is gone. */
function withChanges<Entity extends { shortcut: string | null }>(
  planned: readonly Entity[],
  present: readonly Entity[],
  kind: string | null | undefined,
): Participant<Entity>[] {
  const has = (entities: readonly Entity[], { shortcut }: Entity) =>
    entities.some((other) => other.shortcut === shortcut)
  const stays = (entity: Entity) => !kind || has(present, entity)
  const marked = (entities: readonly Entity[], as: Part) => entities.map((entity) => ({ entity, class: as }))
  return [
    ...marked(planned.filter(stays), 'normal'),
    ...marked(
      present.filter((entity) => !has(planned, entity)),
      'additional',
    ),
    ...marked(
      planned.filter((entity) => !stays(entity)),
      'missing',
    ),
  ]
}

/** A teacher's own timetable is that of a user, whom the lessons know as a teacher. */
export function takingPart(owner: SelectedEntity | undefined): SelectedEntity | undefined {
  const teacher = owner?.entity === 'users' && users.find(Number(owner.id))?.shortcut_id
  return teacher ? { entity: 'teachers', id: teacher } : owner
}

/** Holds a lesson against the one that it replaces. One of the two is there. */
export function getFormatDataFromLessons(
  oldLesson: LessonOfDay | undefined,
  newLesson: LessonOfDay | undefined,
  owner?: SelectedEntity,
): LessonDisplay {
  const selected = takingPart(owner)
  const kind = newLesson?.kind
  const isBare = withoutBase.includes(kind ?? '')
  const base = isBare ? undefined : (oldLesson ?? newLesson)
  const display: LessonDisplay = {
    teachers: withChanges(base?.teachers ?? [], newLesson?.teachers ?? [], kind),
    grades: withChanges(base?.grades ?? [], newLesson?.grades ?? [], kind),
    bookables: withChanges(base?.bookables ?? [], newLesson?.bookables ?? [], kind),
    subjects: withChanges(
      base ? subjectsOf(base) : [],
      newLesson && kind !== CANCELLED ? subjectsOf(newLesson) : [],
      kind,
    ),
    kind: newLesson?.meta.displayname_kind,
    comment: newLesson?.comment,
    description: newLesson?.meta.moved_comment,
    id: (newLesson ?? oldLesson)!.id,
  }
  const own =
    selected && ['teachers', 'grades', 'bookables'].includes(selected.entity)
      ? (display[selected.entity as 'teachers' | 'grades' | 'bookables'] as Participant<Selectable>[])
      : []
  const missing = own.find(({ entity, class: part }) => part === 'missing' && entity.id === selected?.id)
  return missing ? { ...display, selectedEntityMissing: missing } : display
}

type Pair = [old: LessonOfDay | undefined, present: LessonOfDay | undefined]

const additions = ['ADDITIONAL', 'EVENT', 'MESSAGE']

/** Where a lesson was before it moved: all that belongs to it has gone. */
const movedAway = (lesson: LessonOfDay): LessonOfDay => ({
  ...lesson,
  kind: 'MOVED_FROM',
  comment: null,
  course: null,
  teachers: [],
  grades: [],
  bookables: [],
  meta: { displayname: null, displayname_kind: 'verschoben von' },
})

function alone(lesson: LessonOfDay): Pair {
  return additions.includes(lesson.kind ?? '') ? [undefined, lesson] : [lesson, undefined]
}

/** @public What a lesson shows for each of the lessons that replace it, and of those that it replaces. Mostly that is one. */
export function getFormattedData(lesson: LessonOfDay | undefined, selected?: SelectedEntity): LessonDisplay[] {
  if (!lesson) return []
  const { substituted_target_lessons: targets = [], substituted_lessons: replaced = [] } = lesson
  const pairs: Pair[] = [
    ...targets.map((target): Pair => (target.kind === 'MOVED_TO' ? [lesson, movedAway(lesson)] : alone(lesson))),
    ...replaced.map((old): Pair => [old, lesson]),
  ]
  return (pairs.length ? pairs : [alone(lesson)]).map(([old, present]) =>
    getFormatDataFromLessons(old, present, selected),
  )
}
