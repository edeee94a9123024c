/*
 * Invents at most one absence for each active pupil. `plan` draws a day and a kind, or nothing,
 * and `createAbsences` makes records of that and finds an author for each. Since the uuid comes
 * from the pupil's id alone, a second absence of the same pupil would get the same uuid.
 */
import { clock } from '../clock.ts'
import { chance } from '../chance.ts'
import type { Absence } from '../records/absence.ts'
import type { Person } from '../records/person.ts'
import { uuid } from '../records/uuid.ts'
import { day, DAY } from '../times.ts'
import { PERIODS } from './timetable.ts'

const MISSING = 1
const SICK = 2
const EXCUSED = 3
const LATE = 4
const LEFT = 5

/** Days before today. */
const back = (days: number) => new Date(clock.today().setHours(0, 0, 0, 0) - days * DAY + DAY / 2)
/**
 * Takes minutes since midnight: 525 becomes 08:45:00.
 */
const time = (minutes: number) =>
  `${String(Math.floor(minutes / 60)).padStart(2, '0')}:${String(minutes % 60).padStart(2, '0')}:00`

const BEN = 8

/** When somebody isn't there, of which kind that is, and why. */
function plan(pupil: Person): [from: string, to: string, type: number, note: string | null][] {
  const { below, one } = chance(pupil.id)
  // `getDay() % 6` is 0 on Saturday (6) and Sunday (0). Three days in a row hold at least one
  // weekday, so Ben's search succeeds. Others get one draw, and nothing if it hits a weekend.
  const date = pupil.id === BEN ? [4, 5, 6].map(back).find((day) => day.getDay() % 6)! : back(1 + below(13))
  if (date.getDay() % 6 === 0) return []
  const first = PERIODS[0]!
  const last = PERIODS.at(-1)!
  const on = (begins: number, ends: number, type: number, note: string | null = null) =>
    [`${day(date)} ${time(begins)}`, `${day(date)} ${time(ends)}`, type, note] as [
      string,
      string,
      number,
      string | null,
    ]
  const lesson = one(PERIODS.filter(({ type }) => type === 'LESSON'))
  if (pupil.id === BEN) return [on(first.begins, last.ends, EXCUSED, 'Magen-Darm')]
  // Numbers without a case of their own mean no absence, so most pupils have none.
  switch (below(9)) {
    case 0:
      return [on(first.begins, last.ends, one([SICK, EXCUSED]), one(['Fieber', 'Erkältung', 'Magen-Darm', 'Zahnarzt']))]
    case 1:
      return [on(first.begins, first.begins + 5 + below(15), LATE, one(['Bus verpasst', null]))]
    case 2:
      return [on(lesson.begins, lesson.ends, MISSING)]
    case 3:
      return below(2) ? [on(PERIODS[6]!.begins, last.ends, LEFT, 'Kopfschmerzen')] : []
    default:
      return []
  }
}

/** Who was missing in the last two weeks. Parents report their children ill, teachers the rest. */
export function createAbsences(people: Person[]): Absence[] {
  // If several parents have the same child, the last of them in `people` becomes the author.
  const parents = new Map(people.flatMap(({ id, children }) => children.map((child) => [child.id, id] as const)))
  // Stands in for pupils without a parent in `people`, so their school needs somebody who can
  // manage users.
  const offices = new Map(people.flatMap(({ id, school_id, can }) => (can['manage-users'] ? [[school_id, id]] : [])))
  return people
    .filter(({ type, state }) => type === 'STUDENT' && state === 'ACTIVE')
    .flatMap((pupil) =>
      plan(pupil).map(([begins_at, ends_at, type_id, excuse_note]) => {
        // The minutes run from 10 to 54 and need no padding. Pupil 8 is reported at 07:18:00, and
        // stays unread because 8 is divisible by 4.
        const reportedAt = `${begins_at.slice(0, 10)} 07:${10 + (pupil.id % 45)}:00`
        return {
          uuid: uuid('absence', pupil.id),
          user_id: pupil.id,
          begins_at,
          ends_at,
          type_id,
          comment: null,
          excuse_note,
          author_id: parents.get(pupil.id) ?? offices.get(pupil.school_id)!,
          created_at: reportedAt,
          updated_at: reportedAt,
          read_at: pupil.id % 4 ? reportedAt : null,
          deleted_at: null,
        }
      }),
    )
}
