import { Hono } from 'hono'
import { owner } from '../access.ts'
import type { Platform } from '../platform.ts'
import { GRADES, gradeRecord } from '../records/grade.ts'
import {
  colorsOf,
  lessonRecord,
  periodRecord,
  roomRecord,
  schoolDays,
  subjectRecord,
  teacherRecord,
} from '../records/lesson.ts'
import { personRow, userRecord, type Person } from '../records/person.ts'
import { schoolRecord } from '../records/school.ts'
import { SUBJECTS } from '../school/subjects.ts'
import { PERIODS, type Lesson } from '../school/timetable.ts'
import { caller, fieldsOf, matches, one, page, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { DAY, later } from '../times.ts'
import { timetableFilesOf } from '../records/timetable-source.ts'

const isTeacher = ({ type, school_id, state }: Person) => type === 'TEACHER' && school_id === 3 && state === 'ACTIVE'

/** Whose lessons they are, by the kind of an address. */
const belongs = {
  users: ({ course }: Lesson, person: Person | undefined) =>
    person?.type === 'TEACHER' ? course.teacher_id === person.id : course.grade_id === person?.grade_id,
  teachers: ({ course }: Lesson, _: unknown, id: number) => course.teacher_id === id,
  grades: ({ course }: Lesson, _: unknown, id: number) => course.grade_id === id,
  bookables: ({ course }: Lesson, _: unknown, id: number) => course.room_id === id,
  courses: ({ course }: Lesson, _: unknown, id: number) => course.id === id,
}
type Entity = keyof typeof belongs

/** The base data of the timetable, as lists. */
function entitiesOf({ people, timetable }: Platform, kind: string): { id: number; meta: { displayname: string } }[] {
  switch (kind) {
    case 'times':
      return PERIODS.map(periodRecord)
    case 'subjects':
      return SUBJECTS.map((_, index) => subjectRecord(index))
    case 'grades':
      return GRADES.map((_, index) => gradeRecord(index + 1)!)
    case 'teachers':
      return people.filter(isTeacher).map(teacherRecord)
    case 'bookables':
      return timetable.rooms.map(roomRecord)
    case 'users':
      return people.filter(({ state, school_id }) => state === 'ACTIVE' && school_id === 3).map(personRow)
    default:
      return kind === 'holidays' ? [] : refuse(404, 'Das gibt es im Stundenplan nicht.')
  }
}

/** Parents look after their children's timetables; the lessons of other pupils are nobody's business. */
function demandSight(c: Request, entity: Entity, id: number): void {
  const person = caller(c)
  if (entity !== 'users' || id === person.id || person.type === 'TEACHER') return
  if (!person.children.some((child) => child.id === id)) refuse(403, 'Diesen Stundenplan dürfen nur andere sehen.')
}

function lessonsOf(c: Request, entity: Entity, id: number) {
  const { platform } = c.var
  const person = caller(c)
  demandSight(c, entity, id)
  const week = (offset: number) => later(offset * DAY).slice(0, 10)
  const { begins_at = week(-21), ends_at = week(21) } = c.req.query()
  const own = platform.timetable.lessons.filter((lesson) => belongs[entity](lesson, platform.person(id), id))
  const lessons = [...schoolDays(begins_at, ends_at)].flatMap((date) =>
    own
      .filter(({ weekday }) => weekday === date.getDay())
      .map((lesson) => lessonRecord(platform, lesson, date, person)),
  )
  const last_updated_at = `${week(0)} 07:05:00`
  c.header(
    'etag',
    `"${entity}.${id}.${begins_at}.${ends_at}.${last_updated_at}.${colorsOf(platform).size}"`.replaceAll(' ', 'T'),
  )
  return c.json(reply({ lessons, last_updated_at }))
}

const setColor = (kind: 'course' | 'subject') => async (c: Request) => {
  const fields = await fieldsOf(c)
  const color = text(fields['color'])
  if (!color) refuse(422, 'Die Farbe fehlt.')
  colorsOf(c.var.platform).set(`${caller(c).id}.${kind}.${Number(fields[`${kind}_id`])}`, color)
  return c.json(reply(null))
}

const offered = (c: Request) => {
  owner(c)
  c.header('need-change', '0')
  return c.json(reply({ courses: {} }))
}

/** The timetable of a school and how it reaches the platform. A school has the same number as its timetable. */
function timetableOf(c: Request) {
  const { can, school_id } = caller(c)
  const id = Number(c.req.param('timetable'))
  if (!can['manage-users'] || (school_id !== id && !can['manage-kivo']))
    refuse(403, 'Das sieht nur, wer die Schule verwaltet.')
  const { schools } = c.var.platform
  const source = timetableFilesOf(c.var.platform).sources.find((candidate) => candidate.school_id === id)
  const school = schools.find((candidate) => candidate.id === id)
  if (!source || !school) refuse(404, 'Diesen Stundenplan gibt es nicht.')
  const { code, provider, processed_at } = source
  const { can: _, ...plan } = schoolRecord(school).timetable
  return { ...plan, code, provider, processed_at, last_updated_at: processed_at, meta: { state: 'DONE' } }
}

export default new Hono<Sandbox>()
  .get('/timetables/:timetable{[0-9]+}', (c) => c.json(reply(timetableOf(c))))
  .get('/timetables/users/:user/available', offered)
  .on('OPTIONS', '/timetables/users/:user/available', offered)
  .get('/timetables/users/:user/courses/conflicts', (c) => {
    owner(c)
    return c.json(reply({ lessons: [] }))
  })
  .get('/timetables/:entity{users|teachers|grades|bookables|courses}/:id/timetable', (c) =>
    lessonsOf(c, c.req.param('entity') as Entity, Number(c.req.param('id'))),
  )
  .get('/users/:user/timetable', (c) => lessonsOf(c, 'users', owner(c).id))
  .get('/timetables/:entity{[a-z]+}/:id{[0-9]+}', (c) => {
    const { platform } = c.var
    caller(c)
    const entities = entitiesOf(platform, c.req.param('entity'))
    return c.json(reply(one(c, entities, 'id', 'Das gibt es im Stundenplan nicht.')))
  })
  .get('/timetables/:entity{[a-z]+}', listEntities)
  .get('/timetables/:entity{[a-z]+}/', listEntities)
  .post('/users/:user/timetable/course-colors', setColor('course'))
  .post('/users/self/timetable/subject-colors', setColor('subject'))
  .put('/users/:user/timetable/courses', offered)
  .post('/users/:user/timetable/courses/reset', offered)
  .put('/users/:user/timetable/grade', async (c) => {
    const person = owner(c)
    const grade = Number((await fieldsOf(c))['grade'])
    person.grade_id = gradeRecord(grade) ? grade : refuse(422, 'Diese Klasse gibt es nicht.')
    return c.json(reply(userRecord(c.var.platform, person)))
  })

function listEntities(c: Request) {
  caller(c)
  const types = (c.req.query('types') ?? '').toUpperCase()
  const entities = entitiesOf(c.var.platform, c.req.param('entity') ?? '').filter(
    (entity) =>
      matches(c, entity.meta.displayname) && (!types || !('type' in entity) || types.includes(String(entity.type))),
  )
  c.header('etag', `"${c.req.param('entity')}.${entities.length}"`)
  return c.req.query('is_paginated') === '1' ? page(c, entities, (entity) => entity) : c.json(reply(entities))
}
