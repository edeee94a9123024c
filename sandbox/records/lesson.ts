import { chance } from '../chance.ts'
import { clock } from '../clock.ts'
import type { Platform } from '../platform.ts'
import {
  endOf,
  periodOf,
  type Course,
  type Lesson,
  type Period,
  type Room,
  type Subject,
  type Timetable,
} from '../school/timetable.ts'
import { state } from '../state.ts'
import { day, DAY, HOUR, MINUTE, now, on } from '../times.ts'
import { gradeRecord } from './grade.ts'
import { holidaysOf, isFreeDay, schoolDays } from './holiday.ts'
import { displayname, shortName, type Person } from './person.ts'

/** Periods have no day of their own: their times are those of the first one that computers count. */
export const periodRecord = ({ id, hour, begins, ends, type }: Period) => ({
  id,
  hour,
  shortcut: hour,
  type,
  name: type === 'BREAK' ? 'Pause' : `${hour}. Stunde`,
  is_hidden: false,
  begins_at: on(new Date(0), begins),
  ends_at: on(new Date(0), ends),
  meta: { displayname: type === 'BREAK' ? 'Pause' : String(hour) },
})

export const roomRecord = ({ id, school_id, name }: Room) => ({
  id,
  name,
  shortcut: name,
  school_id,
  meta: { displayname: name },
})

export const teacherRecord = (person: Person) => ({
  id: person.id,
  firstname: person.firstname,
  lastname: person.lastname,
  fullname: displayname(person),
  shortcut: shortName(person),
  school_id: person.school_id,
  meta: { displayname: displayname(person) },
})

export const subjectRecord = ({ id, name, shortcut, color, school_id }: Subject, user_color: string | null = null) => ({
  id,
  name,
  shortcut,
  color,
  user_color,
  school_id,
  meta: { displayname: name },
})

/** Colours that people chose for their courses and subjects. */
export const colorsOf = state(() => new Map<string, string>())

/** A course as one person sees it, who may have given it another colour. */
export function courseRecord(platform: Platform, course: Course, viewer: Person) {
  const colors = colorsOf(platform)
  const subject = subjectRecord(course.subject, colors.get(`${viewer.id}.subject.${course.subject.id}`))
  const grades = course.grade_ids.flatMap((id) => gradeRecord(platform, id)?.shortcut ?? [])
  const color = colors.get(`${viewer.id}.course.${course.id}`) ?? null
  const name = `${subject.name} ${grades.join(', ')}`
  return {
    id: course.id,
    name,
    shortcut: subject.shortcut,
    color,
    subject_id: subject.id,
    subject,
    teachers_pivot: course.teacher_ids.map((teacher_id) => ({ teacher_id, course_id: course.id })),
    grades_pivot: course.grade_ids.map((grade_id) => ({ grade_id, course_id: course.id })),
    meta: {
      color: color ?? subject.color,
      shortname: subject.shortcut,
      displayname: name,
      name: course.teacher_ids.map((id) => displayname(platform.person(id)!)).join(', '),
    },
  }
}

interface Change {
  kind: 'CANCLED' | 'SUBSTITUTION' | 'MOVED_FROM' | 'MOVED_TO' | 'ADDITIONAL' | 'EVENT' | 'MESSAGE'
  in_words: string
  comment: string | null
  teacher?: Person
  room?: Room
  /** the period to which the lesson moves */
  hour?: number
  /** what the lesson is called on that day */
  name?: [long: string, short: string]
}

/** What became different since the start. */
export const changesOf = state(() => ({
  /** lessons that somebody has cancelled, by the numbers of their days */
  lessons: new Set<number>(),
  changed_at: null as string | null,
  /** how often somebody chose courses */
  choices: 0,
}))
/** When the plan became different. Without a change since the start, that was on the latest morning at 7:05. */
export const changedAt = (platform: Platform): string =>
  changesOf(platform).changed_at ?? `${day(new Date(clock.time() - 7 * HOUR - 5 * MINUTE))} 07:05:00`

const WORDS = {
  CANCLED: 'Entfall',
  SUBSTITUTION: 'Vertretung',
  MOVED_FROM: 'verlegt',
  MOVED_TO: 'verlegt von',
  ADDITIONAL: 'Zusatzstunde',
  EVENT: 'Klassenarbeit',
  MESSAGE: 'Hinweis',
}

const isFree = ({ lessons }: Timetable, { course }: Lesson, weekday: number, hour: number) =>
  !lessons.some(
    (other) =>
      other.weekday === weekday &&
      other.hour === hour &&
      (other.course.grade_ids.some((id) => course.grade_ids.includes(id)) ||
        other.course.teacher_ids.some((id) => course.teacher_ids.includes(id))),
  )

/** What is different on one day: some lessons are dropped or moved, others are given by somebody else or elsewhere. */
export function changeOf(platform: Platform, lesson: Lesson, date: Date): Change | undefined {
  const { people, timetable } = platform
  const change = (kind: Change['kind'], details: Partial<Change> = {}): Change => ({
    kind,
    in_words: WORDS[kind],
    comment: null,
    ...details,
  })
  if (changesOf(platform).lessons.has(occurrenceId(lesson, date)))
    return change('CANCLED', { comment: 'Gerade eben gemeldet' })
  const days = Math.round((date.getTime() - clock.today().setHours(0, 0, 0, 0)) / DAY)
  const { below, one } = chance(Math.floor(date.getTime() / DAY) * 1000 + lesson.id)
  const isShown = lesson.course.grade_ids[0] === 10 && days >= 0 && days < 5 && lesson.hour === 2 + (lesson.weekday % 4)
  if (!isShown && below(25)) return
  const comment = one(['Aufgaben in der Cloud', 'Bitte Bücher mitbringen', null, null])
  const kind = below(9)
  if (kind < 3) return change('CANCLED', { comment })
  const rooms = timetable.rooms.filter(({ school_id }) => school_id === lesson.course.school_id)
  if (kind === 3) return change('SUBSTITUTION', { in_words: 'Raumänderung', comment, room: one(rooms) })
  if (kind === 4) {
    const { name, shortcut } = lesson.course.subject
    return change('EVENT', { name: [`Klassenarbeit ${name}`, `KA ${shortcut}`] })
  }
  if (kind === 5) return change('MESSAGE', { comment: 'Bitte Taschenrechner mitbringen' })
  const later = [6, 7, 8].find((hour) => isFree(timetable, lesson, lesson.weekday, hour))
  if (kind === 6 && later) return change('MOVED_FROM', { in_words: `verlegt auf die ${later}. Stunde`, hour: later })
  const busy = timetable.lessons
    .filter(({ weekday, hour }) => weekday === lesson.weekday && hour === lesson.hour)
    .flatMap(({ course }) => course.teacher_ids)
  const free = people.filter(
    ({ id, type, school_id }) =>
      type === 'TEACHER' && school_id === lesson.course.school_id && id > 99 && !busy.includes(id),
  )
  return free.length ? change('SUBSTITUTION', { comment, teacher: one(free) }) : change('CANCLED', { comment })
}

const DAYS = 100_000
/** A moved lesson has a second number, at the hour to which it moves. */
const MOVED = 10_000_000
const number = (date: Date) => Math.round(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY)

const ENTRIES = 1e15
/** The class book counts its entries anew: what it has of a lesson has another number than the lesson. */
export const entryId = (occurrence: number) => ENTRIES + occurrence

/** Every lesson of every day has a number of its own. */
export const occurrenceId = (lesson: Lesson, date: Date) => lesson.id * DAYS + number(date)

/** The lesson with such a number, and its day. Timetables call it "901-1741734000-0" too. */
export function occurrence({ timetable }: Platform, named: number | string | undefined) {
  const id = Number(String(named).split('-')[0])
  if (id >= ENTRIES) return undefined
  const lesson = timetable.lessons.find((candidate) => candidate.id === Math.floor(id / DAYS) % MOVED)
  const date = new Date((id % DAYS) * DAY)
  const midnight = new Date(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate())
  const isPlanned = midnight.getDay() === lesson?.weekday || id >= MOVED * DAYS
  return lesson && isPlanned ? { lesson, date: midnight } : undefined
}

/** The lesson of such an entry, and its day. */
export const occurrenceOfEntry = (platform: Platform, id: number | string | undefined) =>
  occurrence(platform, Number(id) - ENTRIES)

/** A lesson as it is planned for one day, in its own period or in another one. */
export function plannedRecord(platform: Platform, lesson: Lesson, date: Date, viewer: Person, hour = lesson.hour) {
  const { course, weekday } = lesson
  const period = periodOf(platform.timetable, { course, hour })
  const begins_at = on(date, period.begins)
  const ends_at = on(date, period.ends)
  const room = platform.timetable.rooms.find(({ id }) => id === course.room_id)
  return {
    id: occurrenceId(lesson, date),
    begins_at,
    ends_at,
    time_begins_at: begins_at,
    time_ends_at: ends_at,
    time_id: period.id,
    hour,
    day: weekday,
    kind: null as string | null,
    comment: null as string | null,
    description: null,
    course_id: course.id,
    course: courseRecord(platform, course, viewer),
    teachers: course.teacher_ids.map((id) => teacherRecord(platform.person(id)!)),
    grades: course.grade_ids.map((id) => gradeRecord(platform, id)),
    bookables: room ? [roomRecord(room)] : [],
    substituted_lessons: [] as object[],
    substituted_target_lessons: [] as object[],
    referenced_target_lessons: [] as object[],
    meta: {
      displayname: null as string | null,
      shortname: null as string | null,
      displayname_kind: null as string | null,
      displayname_hour: `${hour}. Stunde`,
      moved_comment: null as string | null,
    },
  }
}

/** A lesson as it takes place on one day. */
export function lessonRecord(platform: Platform, lesson: Lesson, date: Date, viewer: Person) {
  const planned = plannedRecord(platform, lesson, date, viewer)
  const change = changeOf(platform, lesson, date)
  if (!change) return planned
  const [name, short] = change.name ?? [null, null]
  const replaces = ['EVENT', 'MESSAGE'].includes(change.kind) ? [] : [planned]
  return {
    ...planned,
    kind: change.kind as string,
    comment: change.comment,
    teachers: change.teacher ? [teacherRecord(change.teacher)] : planned.teachers,
    bookables: change.room ? [roomRecord(change.room)] : planned.bookables,
    referenced_target_lessons: replaces,
    substituted_lessons: replaces,
    meta: { ...planned.meta, displayname: name, shortname: short, displayname_kind: change.in_words },
  }
}

/** The same as a list: a moved lesson stands where it was and where it will be. */
export function lessonRecords(platform: Platform, lesson: Lesson, date: Date, viewer: Person) {
  const record = lessonRecord(platform, lesson, date, viewer)
  const change = record.kind === 'MOVED_FROM' ? changeOf(platform, lesson, date) : undefined
  if (!change?.hour) return [record]
  const there = plannedRecord(platform, lesson, date, viewer, change.hour)
  const displayname_kind = `${WORDS.MOVED_TO} der ${lesson.hour}. Stunde`
  return [
    record,
    {
      ...there,
      id: there.id + MOVED * DAYS,
      kind: 'MOVED_TO',
      substituted_lessons: [record.referenced_target_lessons[0]!],
      meta: { ...there.meta, displayname_kind, moved_comment: `${lesson.hour}. Stunde` },
    },
  ]
}

/** What a class has beside its usual lessons: more mathematics on Wednesdays, and a rehearsal on a Saturday. */
export function extraRecords(platform: Platform, course: Course, from: string, to: string, viewer: Person) {
  const lesson = platform.timetable.lessons.find((candidate) => candidate.course === course)
  const [grade = 0] = course.grade_ids
  if (!lesson || course.school_id !== 3) return []
  const extra = (date: Date, hour: number, kind: 'ADDITIONAL' | 'EVENT', details = {}) => {
    const record = plannedRecord(platform, lesson, date, viewer, hour)
    const meta = { ...record.meta, displayname_kind: WORDS[kind], ...details }
    return {
      ...record,
      id: record.id + (2 * MOVED + hour * 1e6) * DAYS,
      kind: kind as string,
      day: date.getDay(),
      meta,
    }
  }
  const rehearsal = { displayname: 'Generalprobe', shortname: 'Probe', displayname_kind: 'Veranstaltung' }
  const { name } = course.subject
  const isOpen = (date: Date) => !isFreeDay(day(date), holidaysOf(platform))
  if (name === 'Mathematik' && grade % 4 === 2)
    return [...days(from, to, 3)].filter(isOpen).map((date) => extra(date, 8, 'ADDITIONAL'))
  if (name !== 'Musik' || grade !== 10) return []
  const saturdays = [...days(from, to, 6)].filter((date) => number(date) % 14 < 7 && isOpen(date))
  return saturdays.flatMap((date) => [3, 4].map((hour) => extra(date, hour, 'EVENT', rehearsal)))
}

/** The days of a range that have the same name, such as 6 for Saturdays. */
function* days(from: string, to: string, weekday: number) {
  const date = new Date(`${from} 00:00:00`)
  for (let count = 0; day(date) <= to && count < 400; count++) {
    if (date.getDay() === weekday) yield new Date(date)
    date.setDate(date.getDate() + 1)
  }
}

/** Cancels the lesson that somebody has now, or his next one. Answers with its number. */
export function cancelNext(platform: Platform, personId: number) {
  const person = platform.person(personId)
  const isOwn = ({ course }: Lesson) =>
    course.teacher_ids.includes(personId) || (!!person?.grade_id && course.grade_ids.includes(person.grade_id))
  const own = platform.timetable.lessons.filter(isOwn).sort((one, other) => one.hour - other.hour)
  const today = day(clock.today())
  const dates = schoolDays(today, day(new Date(clock.time() + 9 * DAY)), holidaysOf(platform))
  for (const date of dates)
    for (const lesson of own) {
      const isOver = endOf(platform.timetable, lesson, date).getTime() < clock.time()
      if (lesson.weekday !== date.getDay() || isOver || changeOf(platform, lesson, date)) continue
      const changes = changesOf(platform)
      changes.lessons.add(occurrenceId(lesson, date))
      changes.changed_at = now()
      return { lesson: occurrenceId(lesson, date) }
    }
  return undefined
}
