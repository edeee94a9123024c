/*
 * Turns a stored absence into the record that one viewer gets, and works out who was missing from
 * a lesson. The two halves meet in the stored times, which are compared as text, so both sides of
 * a comparison need the same layout. For a record, the type is looked up first, because its key
 * helps to choose the heading, while the viewer's relation to the pupil decides the rights. The
 * functions here read absences without changing them.
 */
import type { Platform } from '../platform.ts'
import { gradeRecord } from './grade.ts'
import { personRow, type Person } from './person.ts'
import { createAbsences } from '../school/absences.ts'
import { state } from '../state.ts'
import { clock } from '../clock.ts'
import { day, DAY, iso, later } from '../times.ts'

/** A time in which a pupil isn't at school. */
export interface Absence {
  uuid: string
  user_id: number
  /**
   * Kept in a layout whose text order is its time order, since touches compares it directly. Only
   * absenceRecord passes it through iso on the way out.
   */
  begins_at: string
  ends_at: string
  type_id: number
  comment: string | null
  excuse_note: string | null
  author_id: number
  /** who changed it last */
  editor_id?: number
  /**
   * As long as this equals updated_at, the absence counts as never changed: parents may still edit
   * it, and last_updated_at stays null in the record.
   */
  created_at: string
  updated_at: string
  read_at: string | null
  /** The parents were told then that a sick note is missing. */
  last_contacted_at?: string | null
  deleted_at: string | null
  /** how it was before each change, oldest first */
  former?: Absence[]
}

/**
 * Both bounds are strict, so periods that merely meet don't touch. An absence from 08:00 to 09:00
 * touches a lesson from 08:45 to 09:30, but not one that begins at 09:00.
 */
export const touches = (absence: Absence, userId: number, from: string, to: string) =>
  absence.user_id === userId && !absence.deleted_at && absence.begins_at < to && absence.ends_at > from

/**
 * What somebody has missed of a lesson, and whether he is absent: not if he only came late. Of several absences the one
 * that lasts to the end counts.
 */
export function missedOf(absences: Absence[], userId: number, from: string, to: string) {
  const missed = absences.filter((absence) => touches(absence, userId, from, to))
  // In a lesson from 08:00 to 08:45, an absence that ends at 08:20 isn't lasting, one that ends at
  // 08:45 is. When it began plays no part, so leaving at 08:30 for the rest of the day counts as
  // absent too.
  const lasting = missed.find(({ ends_at }) => ends_at >= to)
  // Without a lasting one, the last in list order is given, which need not be the latest in time.
  // It is undefined if nothing was missed.
  return { absence: lasting ?? missed.at(-1), isAbsent: !!lasting }
}

interface AbsenceType {
  id: number
  key: string | null
  category: string
  state: string
  name: string
  is_public: boolean
  is_statistical: boolean
  is_choosable_excuser_only: boolean
  meta: { name: string; description: string }
  user?: object
  updated_at?: string
}

const type = (
  id: number,
  key: string | null,
  category: string,
  state: string,
  name: string,
  is_public = false,
): AbsenceType => ({
  id,
  key,
  category,
  state,
  name,
  is_public,
  is_statistical: true,
  is_choosable_excuser_only: state === 'EXCUSED',
  meta: { name, description: '' },
})

const createAbsenceTypes = () => [
  type(1, 'missing', 'missing', 'UNEXCUSED', 'Fehlt'),
  type(2, 'sick', 'sick', 'PENDING', 'Krank gemeldet', true),
  type(3, null, 'sick', 'EXCUSED', 'Krank mit Attest'),
  type(4, 'late', 'late', 'UNEXCUSED', 'Zu spät'),
  type(5, 'leaving', 'leaving', 'EXCUSED', 'Früher gegangen'),
  type(6, 'trip', 'trip', 'EXCUSED', 'Klassenfahrt'),
]

export const absencesOf = state(({ people }) => ({ absences: createAbsences(people), types: createAbsenceTypes() }))

/** Under which heading sick notes stand, in the order of these. */
export const GROUPS = ['MISSING-OPEN', 'MISSING-CONTACTED', 'UNREAD', 'CURRENT', 'PAST'] as const

/**
 * The order of the checks matters: an unexplained absence from the last days goes under a MISSING
 * heading whether it was read or not.
 */
function groupOf(
  { ends_at, read_at, last_contacted_at }: Omit<Absence, 'author_id'>,
  isUnexplained: boolean,
): (typeof GROUPS)[number] {
  const isRecent = ends_at >= day(clock.today())
  // After three days an unexplained absence falls through and is sorted like the others, by
  // read_at and then by its end.
  if (isUnexplained && ends_at >= later(-3 * DAY)) return last_contacted_at ? 'MISSING-CONTACTED' : 'MISSING-OPEN'
  if (!read_at) return 'UNREAD'
  return isRecent ? 'CURRENT' : 'PAST'
}

export function absenceRecord(
  platform: Platform,
  { author_id, editor_id, former: _, ...absence }: Absence,
  viewer: Person,
) {
  // The pupil and the author must still be known to the platform, since both are used without a
  // check.
  const pupil = platform.person(absence.user_id)!
  const author = personRow(platform.person(author_id)!)
  const looksAfter = viewer.type === 'TEACHER' ? 1 : 0
  const isParent = viewer.children.some(({ id }) => id === pupil.id)
  // Teachers may edit at any time, parents only until the first change.
  const edits = looksAfter || (isParent && absence.created_at === absence.updated_at) ? 1 : 0
  // what the school has entered, parents can only explain
  const isOwn = author_id === viewer.id
  // An unknown type_id gives null, and the absence is then grouped as an explained one.
  const type = absencesOf(platform).types.find(({ id }) => id === absence.type_id) ?? null
  return {
    ...absence,
    comment: looksAfter ? absence.comment : null,
    classbook_id: 2,
    user: { ...personRow(pupil), grade: gradeRecord(platform, pupil.grade_id) },
    type,
    begins_at: iso(absence.begins_at),
    ends_at: iso(absence.ends_at),
    author,
    edited_by: editor_id ? personRow(platform.person(editor_id)!) : null,
    last_contacted_at: absence.last_contacted_at ?? null,
    meta: {
      group_key: groupOf(absence, type?.key === 'missing'),
      has_active_parents: platform.people.some(({ children }) => children.some(({ id }) => id === pupil.id)),
      last_updated_at: absence.updated_at === absence.created_at ? null : absence.updated_at,
    },
    can: {
      update: edits,
      delete: looksAfter || (edits && isOwn) ? 1 : 0,
      'view-history': looksAfter,
      'change-past': looksAfter || isOwn ? 1 : 0,
      'notify-parents': looksAfter,
      'view-absence-parent-note': 1,
      'update-absence-parent-note': edits,
      'view-absence-comment': looksAfter,
      'update-absence-comment': looksAfter,
    },
  }
}
