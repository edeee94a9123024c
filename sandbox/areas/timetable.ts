/*
 * Answers with the lessons of a person, class, room or course over a span of days, and with the
 * base data behind them. lessonsOf checks who may look, then whether the client's copy still
 * holds, and only after that gathers the lessons day by day. entitiesOf supplies the lists as well
 * as the single records. The colours that setColor stores go into the state that lessonsOf
 * compares, so a new colour value can make older copies outdated.
 */
import { createHash } from 'node:crypto'
import { Hono } from 'hono'
import { inCare, owner } from '../access.ts'
import type { Platform } from '../platform.ts'
import { enrolmentOf } from '../records/enrolment.ts'
import { gradeRecord, gradesOf } from '../records/grade.ts'
import { holidayRecord, holidaysOf, schoolDays } from '../records/holiday.ts'
import {
  changedAt,
  changesOf,
  changeOf,
  colorsOf,
  extraRecords,
  lessonRecords,
  periodRecord,
  roomRecord,
  subjectRecord,
  teacherRecord,
} from '../records/lesson.ts'
import { personRow, shortcutOf, userRecord, type Person } from '../records/person.ts'
import type { Lesson } from '../school/timetable.ts'
import {
  caller,
  fieldsOf,
  isUnchanged,
  matches,
  one,
  page,
  refuse,
  reply,
  text,
  type Request,
  type Sandbox,
} from '../requests.ts'
import { DAY, later } from '../times.ts'

type Entity = 'users' | 'teachers' | 'grades' | 'bookables' | 'courses'

/** Pupils see the courses of their class, but for those that they have not chosen. */
function isOfPerson(platform: Platform, { course }: Lesson, person: Person | undefined): boolean {
  if (person?.type === 'TEACHER') return course.teacher_ids.includes(person.id)
  // An unknown person and a pupil without a class have no lessons. Teachers were dealt with above,
  // by the course and not by a class.
  if (!person?.grade_id || !course.grade_ids.includes(person.grade_id)) return false
  return enrolmentOf(platform, course, person).state !== 'DESELECTED'
}

/** Whose lessons they are, by the kind of an address. */
function belongs(platform: Platform, entity: Entity, id: number): (lesson: Lesson) => boolean {
  const person = platform.person(id)
  // The five tests are all built and one is picked; none runs before it gets a lesson. The person
  // was looked up beforehand, so that this does not happen for each lesson.
  return {
    users: (lesson: Lesson) => isOfPerson(platform, lesson, person),
    teachers: ({ course }: Lesson) => course.teacher_ids.includes(id),
    grades: ({ course }: Lesson) => course.grade_ids.includes(id),
    bookables: ({ course }: Lesson) => course.room_id === id,
    courses: ({ course }: Lesson) => course.id === id,
  }[entity]
}

/** The base data of a school's timetable, as lists. */
function entitiesOf(
  platform: Platform,
  school_id: number,
  kind: string,
): { id: number; meta: { displayname: string } }[] {
  const { people, timetable } = platform
  const own = <Item extends { school_id: number }>(items: Item[]) =>
    items.filter((item) => item.school_id === school_id)
  switch (kind) {
    case 'times':
      return own(timetable.periods).map(periodRecord)
    case 'subjects':
      return own(timetable.subjects).map((subject) => subjectRecord(subject))
    case 'grades':
      return gradesOf(platform, school_id).map(({ id }) => gradeRecord(platform, id)!)
    case 'teachers':
      // Teachers who are not active are missing from the list, and so also from the route that
      // looks up a single one.
      return own(people)
        .filter(({ type, state }) => type === 'TEACHER' && state === 'ACTIVE')
        .map(teacherRecord)
    case 'bookables':
      return own(timetable.rooms).map(roomRecord)
    case 'holidays':
      // Unlike the other kinds, holidays are not narrowed to the school.
      return holidaysOf(platform).map(holidayRecord)
    case 'users':
      return own(people)
        .filter(({ state }) => state === 'ACTIVE')
        .map((person) => ({ ...personRow(person), shortcut_id: person.shortcut_id, shortcut: shortcutOf(person) }))
    default:
      return refuse(404, 'Das gibt es im Stundenplan nicht.')
  }
}

/** Parents look after their children's timetables; the lessons of other pupils are nobody's business. */
function demandSight(c: Request, entity: Entity, id: number): void {
  const person = caller(c)
  // Only the address 'users' is restricted. Classes, rooms, courses and the 'teachers' address
  // pass for each caller, and teachers may see everybody.
  if (entity !== 'users' || id === person.id || person.type === 'TEACHER') return
  if (!person.children.some((child) => child.id === id)) refuse(403, 'Diesen Stundenplan dürfen nur andere sehen.')
}

function lessonsOf(c: Request, entity: Entity, id: number) {
  const { platform } = c.var
  const person = caller(c)
  demandSight(c, entity, id)
  // Without dates the span runs from 21 days back to 21 days ahead, cut to the ten characters of a
  // date.
  const { begins_at = later(-21 * DAY).slice(0, 10), ends_at = later(21 * DAY).slice(0, 10) } = c.req.query()
  const last_updated_at = changedAt(platform)
  const { choices } = changesOf(platform)
  const colors = [...colorsOf(platform).values()]
  // These are the things by which a client's copy is judged. Whatever else comes to influence the
  // lessons has to be added here, or clients go on showing an old answer.
  const state = [entity, id, person.id, begins_at, ends_at, last_updated_at, colors, choices]
  const unchanged = isUnchanged(c, state.join('.').replaceAll(' ', 'T'))
  // A result here is already the finished answer, and the costly part below is skipped.
  if (unchanged) return unchanged

  const isOwn = belongs(platform, entity, id)
  // A teacher can be asked for under both addresses, and substitutions have to show up in either
  // case.
  const isTeacher = entity === 'teachers' || (entity === 'users' && platform.person(id)?.type === 'TEACHER')
  // who steps in for a colleague has that lesson too
  const stepsIn = (lesson: Lesson, date: Date) =>
    isTeacher
      ? changeOf(platform, lesson, date)?.teacher?.id === id
      : entity === 'bookables' && changeOf(platform, lesson, date)?.room?.id === id
  // A person's own school decides, which may differ from the caller's. For classes, rooms and
  // courses, and for an unknown person, it is the caller's school.
  const named = ['users', 'teachers'].includes(entity) ? platform.person(id) : undefined
  const { school_id } = named ?? person
  const all = platform.timetable.lessons.filter(({ course }) => course.school_id === school_id)
  // A lesson is stored once with its weekday and repeated for each fitting school day. getDay
  // gives 1 for Monday, as weekday does. Whether somebody steps in can change from date to date,
  // so it is asked for each day.
  const lessons = [...schoolDays(begins_at, ends_at, holidaysOf(platform))].flatMap((date) =>
    all
      .filter((lesson) => lesson.weekday === date.getDay() && (isOwn(lesson) || stepsIn(lesson, date)))
      .flatMap((lesson) => lessonRecords(platform, lesson, date, person)),
  )
  // The Set holds each course once: with four lessons a week its extra records still appear a
  // single time. Courses in which somebody merely steps in add none.
  const courses = new Set(all.filter(isOwn).map(({ course }) => course))
  const extra = [...courses].flatMap((course) => extraRecords(platform, course, begins_at, ends_at, person))
  return c.json(reply({ lessons: [...lessons, ...extra], last_updated_at }))
}

const setColor = (kind: 'course' | 'subject') => async (c: Request) => {
  const fields = await fieldsOf(c)
  const color = text(fields['color'])
  if (!color) refuse(422, 'Die Farbe fehlt.')
  // The key joins caller, kind and id: caller 12 with course 34 writes '12.course.34', and a later
  // colour replaces the earlier one. The kind keeps a course and a subject with the same id apart.
  colorsOf(c.var.platform).set(`${caller(c).id}.${kind}.${Number(fields[`${kind}_id`])}`, color)
  return c.json(reply(null))
}

export default new Hono<Sandbox>()
  .get('/timetables/:entity{users|teachers|grades|bookables|courses}/:id/timetable', (c) =>
    lessonsOf(c, c.req.param('entity') as Entity, Number(c.req.param('id'))),
  )
  .get('/users/:user/timetable', (c) => lessonsOf(c, 'users', owner(c).id))
  .get('/timetables/:entity{[a-z]+}/:id{[0-9]+}', (c) => {
    // The record is searched in the same list that the list route shows, so both agree on what
    // exists for this school.
    const entities = entitiesOf(c.var.platform, caller(c).school_id, c.req.param('entity'))
    return c.json(reply(one(c, entities, 'id', 'Das gibt es im Stundenplan nicht.')))
  })
  .get('/timetables/:entity{[a-z]+}', listEntities)
  .get('/timetables/:entity{[a-z]+}/', listEntities)
  .post('/users/:user/timetable/course-colors', setColor('course'))
  .post('/users/self/timetable/subject-colors', setColor('subject'))
  .put('/users/:user/timetable/grade', async (c) => {
    const { platform } = c.var
    const person = inCare(c)
    const grade = Number((await fieldsOf(c))['grade'])
    // Null, 0 or something that is no number skips this check and takes the pupil out of his class
    // below; another number has to be a known class.
    if (grade && !gradeRecord(platform, grade)) refuse(422, 'Diese Klasse gibt es nicht.')
    person.grade_id = grade || null
    return c.json(reply(userRecord(platform, person, caller(c))))
  })

/**
 * The routes above already use this function while the module loads. That works because a function
 * declaration is hoisted; a const would not be ready yet.
 */
function listEntities(c: Request) {
  // The wanted types stay one string, such as 'STUDENT,TEACHER', in which each type is searched.
  // Lists whose records have no type ignore this filter.
  const types = (c.req.query('types') ?? '').toUpperCase()
  const entities = entitiesOf(c.var.platform, caller(c).school_id, c.req.param('entity') ?? '').filter(
    (entity) =>
      matches(c, entity.meta.displayname) && (!types || !('type' in entity) || types.includes(String(entity.type))),
  )
  // The tag is made from the whole filtered list before a page is cut out, so the pages of one
  // search share it.
  c.header('etag', `"${createHash('sha1').update(JSON.stringify(entities)).digest('base64url')}"`)
  return c.req.query('is_paginated') === '1' ? page(c, entities, (entity) => entity) : c.json(reply(entities))
}
