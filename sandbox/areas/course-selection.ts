/*
 * Lets pupils choose among the optional courses of their class and shows them where two of these
 * collide. Each handler starts from the courses that offeredTo finds for the owner of the address,
 * then reads enrolment states with enrolmentOf or changes them with enrol. A course waits as
 * PENDING until the pupil's choice makes it SELECTED or DESELECTED, and a reset makes it PENDING
 * again. Both writing routes also raise a counter of choices on the platform.
 */
import { Hono } from 'hono'
import { owner } from '../access.ts'
import type { Platform } from '../platform.ts'
import { enrol, enrolmentOf } from '../records/enrolment.ts'
import { changesOf, courseRecord, plannedRecord } from '../records/lesson.ts'
import type { Person } from '../records/person.ts'
import { fieldsOf, objects, refuse, reply, type Request, type Sandbox } from '../requests.ts'
import type { Course, Lesson } from '../school/timetable.ts'
import { clock } from '../clock.ts'

/** The courses of somebody's class that not everybody takes. */
const offeredTo = ({ timetable }: Platform, { type, grade_id }: Person): Course[] =>
  timetable.courses.filter(
    ({ choice, grade_ids }) => choice && type === 'STUDENT' && !!grade_id && grade_ids.includes(grade_id),
  )

/** What somebody may choose from. The header tells whether he still has to. */
function offered(c: Request) {
  const { platform } = c.var
  const person = owner(c)
  const courses = offeredTo(platform, person)
  // One PENDING course is enough to keep the choice open. Somebody to whom nothing is offered gets
  // '0', since some() is false on an empty list.
  const isOpen = courses.some((course) => enrolmentOf(platform, course, person).state === 'PENDING')
  c.header('need-change', isOpen ? '1' : '0')
  // The header is set before this return, so OPTIONS tells whether a choice is due without
  // building any course records.
  if (c.req.method === 'OPTIONS') return c.json(reply(null))
  const records = courses.map((course) => [course.id, courseRecord(platform, course, person)] as const)
  return c.json(reply({ courses: Object.fromEntries(records) }))
}

/** The first lessons at the same time about which somebody has said nothing yet. */
function conflicts(c: Request) {
  const { platform } = c.var
  const person = owner(c)
  // The answers come from the query and not from the stored enrolments, so a client can go from
  // conflict to conflict before it saves anything. A missing or empty parameter counts as no
  // answers.
  const answered = objects(JSON.parse(c.req.query('courses_states') || '[]')).map(({ id }) => Number(id))
  const open = offeredTo(platform, person).filter(({ id }) => !answered.includes(id))
  const lessons = platform.timetable.lessons.filter(({ course }) => open.includes(course))
  // Equal weekdays give 0, and the hour then decides: weekday 1 hour 5 comes before weekday 2 hour
  // 1.
  const inOrder = [...lessons].sort((one, other) => one.weekday - other.weekday || one.hour - other.hour)
  const parallel = ({ weekday, hour }: Lesson) =>
    lessons.filter((other) => other.weekday === weekday && other.hour === hour)
  // A slot with a single lesson is no conflict. When no slot has two, the empty list tells that
  // nothing is left to decide.
  const next = inOrder.map(parallel).find(({ length }) => length > 1) ?? []
  return c.json(reply({ lessons: next.map((lesson) => plannedRecord(platform, lesson, nextDay(lesson), person)) }))
}

function nextDay({ weekday }: Lesson): Date {
  const date = clock.today()
  date.setHours(0, 0, 0, 0)
  // Adding 7 keeps the difference from going negative: for a lesson on weekday 1 and today on
  // weekday 3, (1 - 3 + 7) % 7 moves the date on by 5 days. A lesson on today's weekday gives 0
  // and stays today.
  date.setDate(date.getDate() + ((weekday - date.getDay() + 7) % 7))
  return date
}

async function choose(c: Request) {
  const { platform } = c.var
  const person = owner(c)
  const answers = objects((await fieldsOf(c))['courses'])
  // When a course is named twice, the later answer wins.
  const states = new Map(answers.map(({ course_id, id, state }) => [Number(course_id ?? id), state]))
  const courses = offeredTo(platform, person).filter(({ id }) => states.has(id))
  const taken = courses.filter(({ id }) => states.get(id) === 'SELECTED')
  // Two taken courses with the same choice value shrink the set to 1 against a length of 2. This
  // check has to come before the loop, so that a refused request changes no enrolment.
  if (new Set(taken.map(({ choice }) => choice)).size < taken.length)
    refuse(422, 'Zwei dieser Kurse sind zur selben Zeit.')
  // Any state other than SELECTED counts as a refusal. Offered courses that the request doesn't
  // name keep their state.
  for (const course of courses)
    enrol(platform, course, person, { state: taken.includes(course) ? 'SELECTED' : 'DESELECTED' })
  changesOf(platform).choices++
  return c.json(reply(null, [], ['Ihre Kurse sind gespeichert.']))
}

/** Which courses pupils take. */
export default new Hono<Sandbox>()
  .get('/timetables/users/:user/available', offered)
  .on('OPTIONS', '/timetables/users/:user/available', offered)
  .get('/timetables/users/:user/courses/conflicts', conflicts)
  .put('/users/:user/timetable/courses', choose)
  .post('/users/:user/timetable/courses/reset', (c) => {
    const { platform } = c.var
    const person = owner(c)
    for (const course of offeredTo(platform, person)) enrol(platform, course, person, { state: 'PENDING' })
    changesOf(platform).choices++
    return c.json(reply(null))
  })
