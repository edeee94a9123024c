import { clock } from '../clock.ts'
import { chance } from '../chance.ts'
import type { Platform } from '../platform.ts'
import { SUBJECTS } from '../school/subjects.ts'
import { PERIODS, type Course, type Lesson, type Room } from '../school/timetable.ts'
import { day, DAY, SECOND } from '../times.ts'
import { gradeRecord } from './grade.ts'
import { displayname, type Person } from './person.ts'
import { state } from '../state.ts'

const seconds = (date: Date) => Math.floor(date.getTime() / SECOND)

/** A time of a day, as the timetable writes it. */
function on(date: Date, minutes: number): number {
  const moment = new Date(date)
  moment.setHours(0, minutes, 0, 0)
  return seconds(moment)
}

export const periodRecord = ({ id, hour, begins, ends, type }: (typeof PERIODS)[number]) => ({
  id,
  hour,
  shortcut: hour,
  type,
  name: type === 'BREAK' ? 'Pause' : `${hour}. Stunde`,
  is_hidden: false,
  begins_at: on(clock.today(), begins),
  ends_at: on(clock.today(), ends),
  meta: { displayname: type === 'BREAK' ? 'Pause' : String(hour) },
})

export const roomRecord = ({ id, name }: Room) => ({
  id,
  name,
  shortcut: name,
  school_id: 3,
  meta: { displayname: name },
})

export const teacherRecord = (person: Person) => ({
  id: person.id,
  firstname: person.firstname,
  lastname: person.lastname,
  fullname: displayname(person),
  shortcut: person.lastname.slice(0, 3).toUpperCase(),
  school_id: person.school_id,
  meta: { displayname: displayname(person) },
})

export const subjectRecord = (index: number, user_color: string | null = null) => {
  const { name, shortcut, color } = SUBJECTS[index]!
  return { id: index + 1, name, shortcut, color, user_color, school_id: 3, meta: { displayname: name } }
}

/** Colours that people chose for their courses and subjects. */
export const colorsOf = state(() => new Map<string, string>())

/** A course as one person sees it, who may have given it another colour. */
export function courseRecord(platform: Platform, course: Course, viewer: Person) {
  const colors = colorsOf(platform)
  const subject = subjectRecord(course.subject, colors.get(`${viewer.id}.subject.${course.subject + 1}`))
  const grade = gradeRecord(course.grade_id)!
  const color = colors.get(`${viewer.id}.course.${course.id}`) ?? null
  const name = `${subject.name} ${grade.shortcut}`
  return {
    id: course.id,
    name,
    shortcut: subject.shortcut,
    color,
    subject_id: subject.id,
    subject,
    teachers_pivot: [{ teacher_id: course.teacher_id, course_id: course.id }],
    grades_pivot: [{ grade_id: course.grade_id, course_id: course.id }],
    meta: {
      color: color ?? subject.color,
      shortname: subject.shortcut,
      displayname: name,
      name: displayname(platform.person(course.teacher_id)!),
    },
  }
}

type Change = {
  kind: 'CANCLED' | 'SUBSTITUTION'
  in_words: string
  comment: string | null
  teacher?: Person
  room?: Room
}

/** What is different on one day: some lessons are dropped, and some are given by others or elsewhere. */
function changeOf({ people, timetable }: Platform, lesson: Lesson, date: Date): Change | undefined {
  const days = Math.round((date.getTime() - clock.today().setHours(0, 0, 0, 0)) / DAY)
  const { below, one } = chance(Math.floor(date.getTime() / DAY) * 1000 + lesson.id)
  const isShown = lesson.course.grade_id === 10 && days >= 0 && days < 5 && lesson.hour === 2 + (lesson.weekday % 4)
  if (!isShown && below(25)) return
  const comment = one(['Aufgaben in der Cloud', 'Bitte Bücher mitbringen', null, null])
  if (below(3) === 0) return { kind: 'CANCLED', in_words: 'Entfall', comment }
  if (below(3) === 0) return { kind: 'SUBSTITUTION', in_words: 'Raumänderung', comment, room: one(timetable.rooms) }
  const busy = timetable.lessons
    .filter(({ weekday, hour }) => weekday === lesson.weekday && hour === lesson.hour)
    .map(({ course }) => course.teacher_id)
  const free = people.filter(
    ({ id, type, school_id }) => type === 'TEACHER' && school_id === 3 && id > 99 && !busy.includes(id),
  )
  return { kind: 'SUBSTITUTION', in_words: 'Vertretung', comment, teacher: one(free) }
}

const DAYS = 100_000
const number = (date: Date) => Math.round(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY)

/** Every lesson of every day has a number of its own. */
export const occurrenceId = (lesson: Lesson, date: Date) => lesson.id * DAYS + number(date)

/** The lesson with such a number, and its day. */
export function occurrence({ timetable }: Platform, id: number) {
  const lesson = timetable.lessons.find((candidate) => candidate.id === Math.floor(id / DAYS))
  const date = new Date((id % DAYS) * DAY)
  const midnight = new Date(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate())
  return lesson && midnight.getDay() === lesson.weekday ? { lesson, date: midnight } : undefined
}

/** A lesson as it takes place on one day. */
export function lessonRecord(platform: Platform, lesson: Lesson, date: Date, viewer: Person) {
  const { course, hour, weekday } = lesson
  const period = PERIODS.find((candidate) => candidate.hour === hour)!
  const [begins_at, ends_at] = [on(date, period.begins), on(date, period.ends)]
  const planned = {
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
    teachers: [teacherRecord(platform.person(course.teacher_id)!)],
    grades: [gradeRecord(course.grade_id)],
    bookables: [roomRecord(platform.timetable.rooms.find(({ id }) => id === course.room_id)!)],
    substituted_lessons: [] as object[],
    substituted_target_lessons: [],
    referenced_target_lessons: [] as object[],
    meta: { displayname: null, shortname: null, displayname_kind: null as string | null, moved_comment: null },
  }
  const change = changeOf(platform, lesson, date)
  if (!change) return planned
  return {
    ...planned,
    kind: change.kind,
    comment: change.comment,
    teachers: change.teacher ? [teacherRecord(change.teacher)] : planned.teachers,
    bookables: change.room ? [roomRecord(change.room)] : planned.bookables,
    referenced_target_lessons: [planned],
    substituted_lessons: [planned],
    meta: { ...planned.meta, displayname_kind: change.in_words },
  }
}

/** The days of a range, both ends included. */
export function* schoolDays(from: string, to: string) {
  const date = new Date(`${from} 00:00:00`)
  for (let count = 0; day(date) <= to && count < 400; count++) {
    if (date.getDay() % 6) yield new Date(date)
    date.setDate(date.getDate() + 1)
  }
}
