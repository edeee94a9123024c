/*
 * Manages who belongs to a course and for how long. Lookups narrow step by step: courseOf finds a
 * course of the caller's own school, ownCourseOf also demands that the caller teaches it, and
 * memberOf or wanted then picks pupils from the candidates of that course. Every change ends in
 * enrol, after the fields have been checked, so a refused request leaves the memberships alone.
 */
import { Hono } from 'hono'
import { teaches } from '../records/classbook.ts'
import {
  candidateRecord,
  candidatesOf,
  enrol,
  enrolmentOf,
  enrolmentRecord,
  firstDay,
  gradeEnrolmentId,
  pendingUsers,
  STATES,
} from '../records/enrolment.ts'
import { courseRecord } from '../records/lesson.ts'
import { displayname } from '../records/person.ts'
import {
  caller,
  fieldsOf,
  matches,
  numbers,
  one,
  page,
  refuse,
  reply,
  text,
  type Request,
  type Sandbox,
} from '../requests.ts'
import type { Course } from '../school/timetable.ts'

/**
 * A course of another school is answered like one that doesn't exist.
 */
const courseOf = (c: Request) => {
  const person = caller(c)
  const isOwn = ({ school_id }: Course) => school_id === person.school_id
  return one(c, c.var.platform.timetable.courses, 'course', 'Diesen Kurs gibt es nicht.', isOwn)
}

/** The course of an address, for those who look after its members. */
function ownCourseOf(c: Request) {
  const course = courseOf(c)
  if (!teaches({ course }, caller(c))) refuse(403, 'Die Mitglieder dieses Kurses sehen nur seine Lehrkräfte.')
  return { course, platform: c.var.platform }
}

/**
 * Hands back the entry of STATES itself, which narrows an unknown value to a valid state for
 * enrol.
 */
const stateFrom = (value: unknown) =>
  STATES.find((state) => state === value) ?? refuse(422, 'Diesen Zustand gibt es nicht.')

/** The members in some states whose names were looked for. */
function wanted(c: Request) {
  const { course, platform } = ownCourseOf(c)
  // Several states are joined by a bar: 'SELECTED|PENDING' looks for both. Without the parameter
  // the list holds just an empty string, not all states.
  const states = (c.req.query('state') ?? '').split('|')
  const pupils = candidatesOf(platform, course).filter(
    (pupil) => states.includes(enrolmentOf(platform, course, pupil).state) && matches(c, displayname(pupil)),
  )
  return { course, platform, pupils }
}

/**
 * Reads the body once and returns the fields along with the period, so that callers can take their
 * other values from it.
 */
async function periodFrom(c: Request) {
  const fields = await fieldsOf(c)
  const joined_at = text(fields['joined_at'])
  // An empty or missing end becomes null, a membership without an end.
  const left_at = text(fields['left_at']) || null
  // Only the start of the text is checked, so a time may follow the date.
  if (!/^\d{4}-\d\d-\d\d/.test(joined_at)) refuse(422, 'Der Beginn der Mitgliedschaft fehlt.')
  // Dates with the year first sort as text in the order of time, so no parsing is needed:
  // '2025-10-01' is less than '2026-02-01'. The same holds for the end below, which may equal the
  // beginning.
  if (joined_at < firstDay()) refuse(422, 'Die Mitgliedschaft beginnt vor dem Schuljahr.')
  if (left_at && left_at < joined_at) refuse(422, 'Die Mitgliedschaft endet, bevor sie beginnt.')
  return { fields, period: { joined_at, left_at } }
}

/** The pupil whose membership an id names. */
function memberOf(c: Request, id: number) {
  const { course, platform } = ownCourseOf(c)
  const pupil = candidatesOf(platform, course).find((candidate) => {
    const enrolment = enrolmentOf(platform, course, candidate)
    // The id alone isn't enough. A pupil who isn't SELECTED at present counts as no member and
    // leads to the 404.
    return enrolment.id === id && enrolment.state === 'SELECTED'
  })
  return { course, platform, pupil: pupil ?? refuse(404, 'Diese Person gehört nicht zum Kurs.') }
}

export default new Hono<Sandbox>()
  .get('/timetables/courses/:course{[0-9]+}', (c) => {
    const course = courseOf(c)
    const person = caller(c)
    const { meta, ...record } = courseRecord(c.var.platform, course, person)
    // Those who don't teach the course get null instead of the pending pupils. The meta of the
    // record is taken apart above so that this can be added to it.
    const pending_users = teaches({ course }, person) ? pendingUsers(c.var.platform, course) : null
    return c.json(reply({ ...record, meta: { ...meta, pending_users } }))
  })
  .get('/timetables/courses/:course/enrollments/enrolled', (c) => {
    const { course, platform, pupils } = wanted(c)
    return page(c, pupils, (pupil) => enrolmentRecord(platform, course, pupil))
  })
  .get('/timetables/courses/:course/enrollments', (c) => {
    const { course, platform, pupils } = wanted(c)
    return page(c, pupils, (pupil) => candidateRecord(platform, course, pupil))
  })
  .put('/timetables/courses/:course/enrollments/update-all', async (c) => {
    const { course, platform } = ownCourseOf(c)
    const fields = await fieldsOf(c)
    const before = stateFrom(fields['old_state'])
    const state = stateFrom(fields['new_state'])
    // Only pupils in the old state are moved; the others keep theirs. When none is in it, the
    // request still succeeds.
    for (const pupil of candidatesOf(platform, course))
      if (enrolmentOf(platform, course, pupil).state === before) enrol(platform, course, pupil, { state })
    return c.json(reply(null))
  })
  .put('/timetables/courses/:course/enrollments/update', async (c) => {
    const { course, platform } = ownCourseOf(c)
    const { fields, period } = await periodFrom(c)
    const state = stateFrom(fields['state'])
    // The set removes repeated ids, which the comparison of sizes below relies on.
    const ids = new Set(numbers(fields['grade_enrollment_ids']))
    const pupils = candidatesOf(platform, course).filter((pupil) => ids.has(gradeEnrolmentId(pupil)))
    // Fewer pupils than ids means that some id is no candidate: 3 ids that match 2 pupils refuse
    // the whole request, before anybody is enrolled.
    if (!ids.size || pupils.length < ids.size) refuse(422, 'Diese Personen können nicht zum Kurs gehören.')
    for (const pupil of pupils) enrol(platform, course, pupil, { state, ...period })
    return c.json(reply(null))
  })
  .put('/timetables/courses/:course/enrollments/updateCourseEnrollment', async (c) => {
    const { fields, period } = await periodFrom(c)
    const { course, platform, pupil } = memberOf(c, Number(fields['course_enrollment_id']))
    // Passes the period without a state, as this route is only for changing dates.
    enrol(platform, course, pupil, period)
    return c.json(reply(enrolmentRecord(platform, course, pupil)))
  })
  .delete('/timetables/courses/:course/enrollments/:enrolment/revoke', (c) => {
    const { course, platform, pupil } = memberOf(c, Number(c.req.param('enrolment')))
    // Resets the dates along with the state, so the period of the ended membership isn't kept.
    enrol(platform, course, pupil, { state: 'DESELECTED', joined_at: firstDay(), left_at: null })
    return c.json(reply(null))
  })
