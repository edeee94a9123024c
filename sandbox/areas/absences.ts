/*
 * Keeps the absences of pupils, both as the attendance of a single lesson and as reports that can
 * be listed, changed and deleted. Both sides work on the one list in
 * absencesOf(platform).absences, so what is marked in a lesson also turns up in the lists. A
 * request is first tied to its caller and to a lesson or an absence, and refused where the rights
 * are lacking. Only then is the list changed, and the answer is built from the changed state.
 * Times are compared as strings, so all of them have to be in the same format.
 */
import { clock } from '../clock.ts'
import { Hono } from 'hono'
import { absenceRecord, absencesOf, GROUPS, missedOf, touches, type Absence } from '../records/absence.ts'
import { pupilsOf, teaches } from '../records/classbook.ts'
import { membersOn } from '../records/enrolment.ts'
import { lessonRecord, occurrenceOfEntry } from '../records/lesson.ts'
import { displayname, personRow, type Person } from '../records/person.ts'
import { caller, fieldsOf, matches, one, page, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { day, DAY, later, local, moment, now, SECOND } from '../times.ts'

/** Parents see and report the absences of their children, teachers those of their school. Pupils see their own. */
const mayReport = (person: Person, pupil: Person | undefined) =>
  !!pupil &&
  (person.type === 'TEACHER' ? person.school_id === pupil.school_id : person.children.some(({ id }) => id === pupil.id))

/**
 * Adds the pupil himself to those who may report. The comparison is by identity, so both have to
 * be the same object among the platform's people, not copies with the same id.
 */
const maySee = (person: Person, pupil: Person | undefined) => pupil === person || mayReport(person, pupil)

/**
 * Turns the entry in the path into what the attendance routes need: the pupils of that lesson on
 * its date, and its beginning and end. Anyone who does not give the lesson is refused here, so the
 * routes that call this need no check of their own.
 */
function lessonOf(c: Request) {
  const { platform } = c.var
  const person = caller(c)
  const { lesson, date } =
    occurrenceOfEntry(platform, c.req.param('entry')) ?? refuse(404, 'Diese Stunde gibt es nicht.')
  if (!teaches(lesson, person)) refuse(403, 'Wer fehlt, trägt ein, wer die Stunde gibt.')
  const { begins_at, ends_at } = lessonRecord(platform, lesson, date, person)
  // The lesson has its times in seconds, while Date counts milliseconds. Cutting at 19 characters
  // leaves ten for the date, one between and eight for the time, so the strings can be compared
  // with those of the absences.
  const [from, to] = [begins_at, ends_at].map((time) => moment(new Date(time * SECOND)).slice(0, 19)) as [
    string,
    string,
  ]
  return { platform, person, pupils: pupilsOf(platform, lesson, date), from, to }
}

/**
 * Taken from the return value, so that attendance and the changes given to mark follow when
 * lessonOf yields something else.
 */
type InLesson = ReturnType<typeof lessonOf>

/**
 * Builds one row of the lesson by looking for an absence between its beginning and end. It reads
 * the list anew on each call, so mark has to make its change first.
 */
function attendance({ platform, person, from, to }: InLesson, pupil: Person) {
  const { absence, isAbsent } = missedOf(absencesOf(platform).absences, pupil.id, from, to)
  // These rights replace any that personRow brings along, because they are spread after it. They
  // can be fixed, since lessonOf has let only those through who give the lesson.
  const can = { 'view-notices': 1, 'view-absences': 1, 'create-absences': 1 }
  return {
    user_id: pupil.id,
    user: { ...personRow(pupil), can },
    is_absent: isAbsent,
    absence: absence ? absenceRecord(platform, absence, person) : null,
  }
}

/**
 * Makes a new absence but does not store it; that is up to the caller. The details come last and
 * win over the defaults. Without times in them, the absence would begin and end at the moment of
 * its creation. The clock is read once, so that created_at and updated_at of a new absence are
 * equal.
 */
const report = (author: Person, user_id: number, details: Partial<Absence>): Absence => {
  const created_at = now()
  return {
    uuid: crypto.randomUUID(),
    user_id,
    author_id: author.id,
    begins_at: created_at,
    ends_at: created_at,
    type_id: 1,
    comment: null,
    excuse_note: null,
    created_at,
    updated_at: created_at,
    read_at: null,
    deleted_at: null,
    ...details,
  }
}

/** What remains of an absence when somebody was there for a while. */
const without = (absence: Absence, from: string, to: string): Absence[] =>
  [
    { ...absence, ends_at: from },
    { ...absence, uuid: crypto.randomUUID(), begins_at: to },
  ].filter(({ begins_at, ends_at }) => begins_at < ends_at)

/** Changes whether a pupil was there, and answers with his row of the lesson. */
const mark =
  (change: (lesson: InLesson, fields: Record<string, unknown>) => Partial<Absence> | null) => async (c: Request) => {
    const lesson = lessonOf(c)
    const { platform, person, pupils, from, to } = lesson
    // Looks only among the pupils of this lesson, so nobody else can be marked through it.
    const pupil = one(c, pupils, 'user', 'Diese Person hat hier keinen Unterricht.')
    const kept = absencesOf(platform)
    // Null means that the pupil was there, and then nothing is added below. Otherwise these are
    // the values in which the new absence differs from one that spans the whole lesson.
    const details = change(lesson, await fieldsOf(c))
    // who leaves early may have come late, too
    const since = details?.begins_at && details.begins_at > from ? details.begins_at : from
    // Cuts the time out of what was known before, so that the new mark does not overlap it. With
    // an absence from 08:00 to 13:00 and a lesson from 09:00 to 10:00, 08:00 to 09:00 and 10:00 to
    // 13:00 remain. The first part keeps its uuid and the second gets a new one. An absence that
    // lies within the lesson leaves no part and disappears.
    kept.absences = kept.absences.flatMap((absence) =>
      touches(absence, pupil.id, since, to) ? without(absence, since, to) : absence,
    )
    // Whoever arrives at 09:15 for a lesson from 09:00 to 10:00 brings only an ends_at, so the
    // absence runs from 09:00 to 09:15. Whoever leaves at 09:40 brings a begins_at and is absent
    // from 09:40 to 10:00.
    if (details) kept.absences.push(report(person, pupil.id, { begins_at: from, ends_at: to, ...details }))
    return c.json(reply(attendance(lesson, pupil)))
  }

/**
 * Reads and checks the fields for both a new report and a change. The absence being changed is
 * passed as present; without it, families can choose public types only.
 */
async function detailsFrom(c: Request, present?: Absence): Promise<Partial<Absence>> {
  const fields = await fieldsOf(c)
  const isTeacher = caller(c).type === 'TEACHER'
  const begins_at = local(text(fields['begins_at']))
  const ends_at = local(text(fields['ends_at']))
  // An end equal to the beginning is accepted. An empty end sorts before every beginning and is
  // therefore refused as well.
  if (!begins_at || ends_at < begins_at) refuse(422, 'Die Abwesenheit endet, bevor sie beginnt.')
  const type = absencesOf(c.var.platform).types.find(({ id }) => id === Number(fields['type_id']))
  // families keep the one that the school has chosen
  if (!type || (!isTeacher && !type.is_public && type.id !== present?.type_id)) refuse(422, 'Der Grund fehlt.')
  // For families the key comment is missing altogether, as spreading false adds nothing: report
  // then keeps its null, and amend leaves the old text alone. Texts of nothing but spaces become
  // null.
  return {
    begins_at,
    ends_at,
    type_id: type.id,
    // families do not see it, and so cannot change it
    ...(isTeacher && { comment: text(fields['comment']).trim() || null }),
    excuse_note: text(fields['excuse_note']).trim() || null,
  }
}

/**
 * Finds the absence in the path among those whose pupil the caller may see. Nothing here looks at
 * deleted_at, so the history of a deleted absence can still be read.
 */
function absenceOf(c: Request) {
  const { platform } = c.var
  const person = caller(c)
  const { absences } = absencesOf(platform)
  const absence = one(c, absences, 'absence', 'Diese Abwesenheit gibt es nicht.', ({ user_id }) =>
    maySee(person, platform.person(user_id)),
  )
  return { platform, person, absence }
}

/** Changes an absence, and remembers how it was. */
function amend(absence: Absence, editor: Person, details: Partial<Absence>): void {
  // The earlier states are taken out of the copy, as each state would otherwise carry all those
  // before it. After two changes former holds two flat states, the oldest first, and the absence
  // itself is the third. The copy has to be made before Object.assign overwrites the values.
  const { former = [], ...before } = absence
  Object.assign(absence, details, { editor_id: editor.id, updated_at: now(), former: [...former, before] })
}

/**
 * Finds the absences that the caller may see and that fit the query, for a pupil, a grade, a
 * course or without such a limit. The records are left to the caller of this function, who may
 * still want to sort them.
 */
function listAbsences(c: Request) {
  const { platform } = c.var
  const person = caller(c)
  const { begins_at = '', ends_at = '9', with_deleted, filter, absence_type, absence_type_state } = c.req.query()
  const first = local(begins_at)
  const last = local(ends_at)
  // Several values are joined by a bar. Empty parts are dropped, so "2||5" gives 2 and 5, and a
  // list without values does not narrow anything.
  const types = absence_type?.split('|').filter(Boolean)
  const states = absence_type_state?.split('|').filter(Boolean)
  const stateOf = ({ type_id }: Absence) => absencesOf(platform).types.find(({ id }) => id === type_id)?.state ?? ''
  const kind = c.req.param('kind')
  // Without an id in the path this is NaN, which equals no id. That does no harm, because the id
  // counts only together with a kind.
  const id = Number(c.req.param('id'))
  const course = platform.timetable.courses.find((candidate) => candidate.id === id)
  // The members are those of today, even if the dates asked for lie in another term.
  const members = kind === 'courses' && course ? membersOn(platform, course, day(clock.today())) : []
  // An absence fits if it overlaps the span: one from Monday to Wednesday is found when Tuesday to
  // Friday is asked for. With the filter "current" the span begins 14 days ago, whatever begins_at
  // says. Deleted absences come only on request, and "0" counts as no request.
  const wanted = absencesOf(platform).absences.filter((absence) => {
    const pupil = platform.person(absence.user_id)!
    return (
      maySee(person, pupil) &&
      (!absence.deleted_at || (with_deleted && with_deleted !== '0')) &&
      (kind !== 'users' || pupil.id === id) &&
      (kind !== 'grades' || pupil.grade_id === id) &&
      (kind !== 'courses' || members.includes(pupil)) &&
      absence.begins_at <= last &&
      absence.ends_at >= (filter === 'current' ? later(-14 * DAY) : first) &&
      (!types?.length || types.includes(String(absence.type_id))) &&
      (!states?.length || states.includes(stateOf(absence))) &&
      matches(c, displayname(pupil))
    )
  })
  // Puts the latest beginning first. The filter has made a new array, so the stored order stays as
  // it is.
  wanted.sort((one, other) => other.begins_at.localeCompare(one.begins_at))
  return { wanted, record: (absence: Absence) => absenceRecord(platform, absence, person) }
}

/** Answers with a page of absences, or with all of them where no page is asked for. */
function answer(c: Request, absences: ReturnType<typeof absenceRecord>[]) {
  const number = Number(c.req.query('page')) || 0
  // A limit in the query wins. Without one, a page has 10 entries, and without a page number
  // everything fits on one.
  const size = Number(c.req.query('limit')) || (number ? 10 : absences.length)
  // Page 3 with 10 entries starts at index 20. Without a page number the difference is negative
  // and is raised to 0.
  const first = Math.max(0, number - 1) * size
  const { meta, ...envelope } = reply({ absences: absences.slice(first, first + size) })
  return c.json({ ...envelope, meta: { ...meta, total: absences.length, current_page: number || 1, per_page: size } })
}

const listAll = (c: Request) => {
  const { wanted, record } = listAbsences(c)
  return answer(c, wanted.map(record))
}

/**
 * Hono takes the matching route that was registered first. Fixed paths such as absences/types,
 * absences/sick and absences/users therefore have to stay above absences/:absence, which would
 * take "sick" for the uuid of an absence.
 */
export default new Hono<Sandbox>()
  .get('/classbooks/entries/:entry/users', (c) => {
    const lesson = lessonOf(c)
    return page(
      c,
      lesson.pupils.filter((pupil) => matches(c, displayname(pupil))),
      (pupil) => attendance(lesson, pupil),
    )
  })
  .get('/classbooks/entries/:entry/users/:user', (c) => {
    const lesson = lessonOf(c)
    const pupil = one(c, lesson.pupils, 'user', 'Diese Person hat hier keinen Unterricht.')
    return c.json(reply(attendance(lesson, pupil)))
  })
  .post(
    '/classbooks/entries/:entry/users/:user/absent',
    mark(({ from }, { begins_at, type_id }) => ({
      begins_at: local(text(begins_at)) || from,
      type_id: Number(type_id) || 1,
    })),
  )
  .put(
    '/classbooks/entries/:entry/users/:user/absent/too-late',
    mark(({ to }, { ends_at, type_id }) => ({ ends_at: local(text(ends_at)) || to, type_id: Number(type_id) || 4 })),
  )
  .put(
    '/classbooks/entries/:entry/users/:user/absent/remove',
    mark(() => null),
  )
  .get('/classbooks/:classbook/absences/types', (c) => c.json(reply(absencesOf(c.var.platform).types)))
  .get('/classbooks/:classbook/absences/types/groups', (c) =>
    c.json(
      reply({
        missing: { name: 'Fehlend', icon: 'help', unique: true },
        sick: { name: 'Krank', icon: 'user-remove-o', unique: false },
        late: { name: 'Zu spät', icon: 'clock-o', unique: false },
        leaving: { name: 'Früher gegangen', icon: 'forward-o', unique: false },
        trip: { name: 'Schulisch unterwegs', icon: 'school-o', unique: true },
      }),
    ),
  )
  .get('/classbooks/:classbook/absences/:kind{users|grades|courses}/:id/absences/types', (c) => {
    const isTeacher = caller(c).type === 'TEACHER'
    // Offers families the same public types that detailsFrom accepts from them.
    const types = absencesOf(c.var.platform).types.filter(({ is_public }) => isTeacher || is_public)
    return c.json(reply({ types, meta: { show_groups: isTeacher } }))
  })
  .get('/classbooks/:classbook/absences/sick', (c) => {
    const { wanted, record } = listAbsences(c)
    const notes = wanted.map(record)
    const place = ({ meta }: (typeof notes)[number]) => GROUPS.indexOf(meta.group_key)
    // The sort is stable, so within a group the latest absences stay first, as listAbsences left
    // them. It has to happen before answer cuts out the page.
    if (c.req.query('order_by') === 'priority') notes.sort((one, other) => place(one) - place(other))
    return answer(c, notes)
  })
  .get('/classbooks/:classbook/absences', listAll)
  .get('/classbooks/:classbook/absences/:kind{users|grades|courses}/:id', listAll)
  .get('/classbooks/:classbook/absences/users', (c) => {
    const person = caller(c)
    // The school is compared here in addition to mayReport, which for parents looks only at
    // whether the pupil is their child.
    const pupils = c.var.platform.people.filter(
      (pupil) =>
        pupil.type === 'STUDENT' &&
        pupil.state === 'ACTIVE' &&
        pupil.school_id === person.school_id &&
        mayReport(person, pupil) &&
        matches(c, displayname(pupil)),
    )
    return page(c, pupils, personRow)
  })
  .post('/classbooks/:classbook/absences', async (c) => {
    const { platform } = c.var
    const person = caller(c)
    const { user_id, grade_id, course_id } = await fieldsOf(c)
    const course = platform.timetable.courses.find(({ id }) => id === Number(course_id))
    const members = course ? membersOn(platform, course, day(clock.today())) : []
    const details = await detailsFrom(c)
    // The most specific target wins: a user_id hides the course and the grade, and a course_id
    // hides the grade. A course that does not exist has no members and so ends in the refusal
    // below.
    const pupils = platform.people.filter((pupil) => {
      if (user_id) return pupil.id === Number(user_id)
      if (course_id) return members.includes(pupil)
      return pupil.type === 'STUDENT' && pupil.grade_id === Number(grade_id)
    })
    // One pupil whom the caller may not report is enough to refuse the whole request, so nothing
    // is stored in part. The length needs its own check, because every is true for an empty list.
    if (!pupils.length || !pupils.every((pupil) => mayReport(person, pupil)))
      refuse(403, 'Das dürfen nur andere melden.')
    const reported = pupils.map(({ id }) => report(person, id, details))
    absencesOf(platform).absences.push(...reported)
    // Every pupil gets an absence with a uuid of its own, but the answer shows only the first. The
    // check above ensures that there is one.
    return c.json(reply(absenceRecord(platform, reported[0]!, person)))
  })
  .put('/classbooks/:classbook/absences', async (c) => {
    const { unread_ids } = await fieldsOf(c)
    const read = Array.isArray(unread_ids) ? unread_ids : []
    if (caller(c).type !== 'TEACHER') refuse(403, 'Krankmeldungen liest die Schule.')
    // An absence that was read before keeps its first time, as ??= fills only an empty read_at.
    for (const absence of absencesOf(c.var.platform).absences)
      if (read.includes(absence.uuid)) absence.read_at ??= now()
    return c.json(reply(null))
  })
  .post('/classbooks/:classbook/absences/notify-users', async (c) => {
    const { absences_uuids } = await fieldsOf(c)
    const missing = Array.isArray(absences_uuids) ? absences_uuids : []
    if (caller(c).type !== 'TEACHER') refuse(403, 'Eltern benachrichtigt die Schule.')
    // Unlike read_at, this time is overwritten whenever the parents are contacted again.
    for (const absence of absencesOf(c.var.platform).absences)
      if (missing.includes(absence.uuid)) absence.last_contacted_at = now()
    return c.json(reply(null))
  })
  .get('/classbooks/:classbook/absences/:absence/history', (c) => {
    const { platform, person, absence } = absenceOf(c)
    // Former states are stored with the oldest first and the present one is put behind them, so
    // reversing shows the newest first. It reverses a new array and leaves the stored history
    // alone.
    const states = [...(absence.former ?? []), absence].map((state) => absenceRecord(platform, state, person))
    return c.json(reply(states.reverse()))
  })
  .get('/classbooks/:classbook/absences/:absence', (c) => {
    const { platform, person, absence } = absenceOf(c)
    return c.json(reply(absenceRecord(platform, absence, person)))
  })
  .put('/classbooks/:classbook/absences/:absence', async (c) => {
    const { platform, person, absence } = absenceOf(c)
    // The details are read and checked before amend runs, so a refused request leaves neither a
    // change nor a former state.
    amend(absence, person, await detailsFrom(c, absence))
    return c.json(reply(absenceRecord(platform, absence, person)))
  })
  .delete('/classbooks/:classbook/absences/:absence', (c) => {
    const { platform, person, absence } = absenceOf(c)
    // The absence stays in the list with a time of deletion. It is recorded like any other change,
    // so the history shows the state before it.
    amend(absence, person, { deleted_at: now() })
    return c.json(reply(absenceRecord(platform, absence, person)))
  })
