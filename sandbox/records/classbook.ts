import { clock } from '../clock.ts'
import { chance } from '../chance.ts'
import type { Platform } from '../platform.ts'
import { createClassbook } from '../school/classbook.ts'
import { CATEGORIES } from '../school/homework.ts'
import { endOf, type Lesson } from '../school/timetable.ts'
import { topicsFor } from '../school/topics.ts'
import { state } from '../state.ts'
import { numbers } from '../requests.ts'
import { day, DAY, iso, moment, SECOND } from '../times.ts'
import { membersOn } from './enrolment.ts'
import { entryId, lessonRecord, occurrenceId, occurrenceOfEntry } from './lesson.ts'
import { absencesOf, missedOf } from './absence.ts'
import { personRow, type Person } from './person.ts'

/** A state of a text of the class book. Nothing is ever lost: a change adds another one. */
export interface Version {
  user_id: number
  updated_at: string
  message: string
  fields: Record<string, unknown>
}

/** A notice or a homework of a lesson. */
export interface Item {
  id: number
  kind: 'notices' | 'homeworks'
  entry_id: number
  deleted_at: string | null
  versions: Version[]
}

export const classbookOf = state(({ timetable, people }) => ({
  /** notices and homework */
  items: createClassbook(timetable, people),
  /** what lessons were about, where somebody wrote it down since the start */
  topics: new Map<number, Version[]>(),
  /** lessons whose attendance was confirmed since the start */
  checked: new Set<number>(),
}))

const time = (seconds: number) => moment(new Date(seconds * SECOND)).slice(0, 19)

export const teaches = ({ course }: Pick<Lesson, 'course'>, { id, can, school_id }: Person) =>
  course.teacher_ids.includes(id) || (can['manage-users'] === 1 && course.school_id === school_id)

/** Whether teachers have done their duty: always after two weeks, mostly before. */
function isWritten({ timetable }: Platform, lesson: Lesson, date: Date, { below }: ReturnType<typeof chance>): boolean {
  const age = clock.time() - endOf(timetable, lesson, date).getTime()
  return age > 14 * DAY || (age > 0 && below(7) > 0)
}

/** Whether a teacher confirmed who was in a lesson. */
export const isChecked = (platform: Platform, lesson: Lesson, date: Date) =>
  classbookOf(platform).checked.has(occurrenceId(lesson, date)) ||
  isWritten(platform, lesson, date, chance(occurrenceId(lesson, date) + 2))

/** The topics that were written down, oldest first. */
export function topicsOf(platform: Platform, lesson: Lesson, date: Date): Version[] {
  const id = occurrenceId(lesson, date)
  const written = classbookOf(platform).topics.get(id)
  if (written) return written
  const luck = chance(id)
  if (!isWritten(platform, lesson, date, luck)) return []
  const message = luck.one(topicsFor(lesson.course.subject.name))
  return [
    {
      user_id: lesson.course.teacher_ids[0]!,
      updated_at: `${moment(date).slice(0, 10)} 14:00:00`,
      message,
      fields: {},
    },
  ]
}

export function topicRecord(platform: Platform, versions: Version[]) {
  const last = versions.at(-1)
  if (!last) return null
  const user = personRow(platform.person(last.user_id)!)
  return { message: last.message, user, last_updated_at: versions.length > 1 ? last.updated_at : null }
}

/** Pupils of a lesson. */
export const pupilsOf = (platform: Platform, { course }: Lesson, date: Date) => membersOn(platform, course, day(date))

/** Whether somebody has children in a class, or is in it himself. */
export const belongsTo = (platform: Platform, { id, children }: Person, { course }: Pick<Lesson, 'course'>) =>
  [id, ...children.map((child) => child.id)].some((one) =>
    course.grade_ids.includes(platform.person(one)?.grade_id ?? 0),
  )

/** Teachers read everything, families the homework of their class and what is about themselves. */
export function mayRead(platform: Platform, { kind, entry_id, versions }: Item, person: Person): boolean {
  if (person.type === 'TEACHER') return true
  if (kind === 'homeworks') return belongsTo(platform, person, occurrenceOfEntry(platform, entry_id)!.lesson)
  const about = numbers(versions.at(-1)!.fields['users'])
  return [person, ...person.children].some(({ id }) => about.includes(id))
}

/** A lesson in the class book, without what was noted in it. */
function plainEntry(platform: Platform, lesson: Lesson, date: Date, viewer: Person) {
  const { begins_at, ends_at, course, grades, bookables, kind } = lessonRecord(platform, lesson, date, viewer)
  const pupils = pupilsOf(platform, lesson, date)
  const { absences } = absencesOf(platform)
  const absent = pupils.filter(({ id: pupil }) => missedOf(absences, pupil, time(begins_at), time(ends_at)).isAbsent)
  const edits = teaches(lesson, viewer) ? 1 : 0
  // nobody is missing in a lesson that is still to come
  const marks = edits && begins_at * SECOND <= clock.time() ? 1 : 0
  const looks = viewer.type === 'TEACHER' ? 1 : 0
  return {
    id: entryId(occurrenceId(lesson, date)),
    lesson_id: occurrenceId(lesson, date),
    classbook_id: 2,
    course_id: course.id,
    course,
    grades,
    bookables,
    teacher_shortcuts: lesson.course.teacher_ids,
    begins_at: iso(time(begins_at)),
    ends_at: iso(time(ends_at)),
    topic: topicRecord(platform, topicsOf(platform, lesson, date)),
    meta: {
      hour: lesson.hour,
      label: course.meta.displayname,
      is_canceled: kind === 'CANCLED',
      is_absence_checked: isChecked(platform, lesson, date),
      students_total: pupils.length,
      students_absent: absent.length,
      students_present: pupils.length - absent.length,
    },
    can: {
      'view-topic': 1,
      'update-topic': edits,
      'view-entry-users': edits,
      'update-entry-users': marks,
      'view-topic-history': looks,
      'view-homeworks': 1,
      'update-homeworks': edits,
      'view-notices': 1,
      'update-notices': edits,
    },
  }
}

/** What the class book holds of one lesson, as somebody may see it. */
export function entryRecord(platform: Platform, lesson: Lesson, date: Date, viewer: Person) {
  const id = entryId(occurrenceId(lesson, date))
  const noted = (kind: Item['kind']) =>
    classbookOf(platform)
      .items.filter((item) => item.kind === kind && item.entry_id === id && !item.deleted_at)
      .filter((item) => mayRead(platform, item, viewer))
      .map((item) => itemRecord(platform, item, viewer))
  const entry = plainEntry(platform, lesson, date, viewer)
  return { ...entry, homeworks: noted('homeworks'), preview_notices: noted('notices') }
}

/** One state of a notice or a homework. */
export function itemRecord(platform: Platform, item: Item, viewer: Person, version = item.versions.at(-1)!) {
  const { lesson, date } = occurrenceOfEntry(platform, item.entry_id)!
  const [first] = item.versions as [Version]
  const person = (id: number) => personRow(platform.person(id)!)
  const edits = teaches(lesson, viewer) && !item.deleted_at ? 1 : 0
  const entry = plainEntry(platform, lesson, date, viewer)
  const users = platform.people.filter(({ id }) => (version.fields['users'] as number[] | undefined)?.includes(id))
  return {
    ...version.fields,
    id: item.id,
    classbook_id: 2,
    entry_id: item.entry_id,
    source_entry: entry,
    course: entry.course,
    message: item.deleted_at ? '' : version.message,
    users: users.map(personRow),
    category: CATEGORIES.find(({ uuid }) => uuid === version.fields['category_uuid']) ?? null,
    user: person(first.user_id),
    edited_by: item.versions.length > 1 ? person(version.user_id) : null,
    created_at: first.updated_at,
    updated_at: version.updated_at,
    deleted_at: item.deleted_at,
    can: { update: edits, delete: edits, 'view-history': teaches(lesson, viewer) ? 1 : 0 },
    meta: {
      description: entry.meta.label,
      users_count: users.length,
      last_updated_at: item.versions.length > 1 ? version.updated_at : null,
    },
  }
}
