/*
 * Lists, finds, recovers and finally deletes accounts, and sends push messages to people picked by
 * a query. Lists filter the platform's people, sort them by name and hand them to page, with rowOf
 * adding the administration's details to each row. Routes that recover or delete go through
 * managed, which ties an id to the caller's school unless he has manage-kivo. An account that left
 * keeps its record and only changes its state, which is why it can come back until its personal
 * data is overwritten.
 */
import { Hono } from 'hono'
import { administered, owner } from '../access.ts'
import { tellPeople } from '../chat.ts'
import { gradeRecord, gradesOf } from '../records/grade.ts'
import { displayname, personRow, userRecord, type Person } from '../records/person.ts'
import { assignedTo, rolesOf } from '../records/role.ts'
import {
  caller,
  fieldsOf,
  matches,
  numbers,
  page,
  refuse,
  reply,
  text,
  type Request,
  type Sandbox,
} from '../requests.ts'
import { clock } from '../clock.ts'
import { DAY, HOUR, moment } from '../times.ts'

/** Deleted accounts can be had back for so long. */
const GRACE = 30 * DAY

/**
 * Pending accounts count as members too. Deleted and archived ones do not, so they appear only
 * under their own filters in listed.
 */
const isMember = ({ state }: Person) => state === 'ACTIVE' || state === 'PENDING'

/**
 * Filters of the list by the name in the query. listUsers falls back to isMember for a missing or
 * unknown name.
 */
const listed: Record<string, (person: Person) => unknown> = {
  deleted: ({ state }) => state === 'DELETED',
  archived: ({ state }) => state === 'ARCHIVED',
  // This returns the moment of the request itself, which the filter reads as true; without a
  // request it is falsy.
  requested: (person) => isMember(person) && person.deletion_requested_at,
}

/**
 * The German collation puts umlauts beside their base letters, where comparing character codes
 * would put them after z. First names decide between equal last names.
 */
const byName = (one: Person, other: Person) =>
  one.lastname.localeCompare(other.lastname, 'de') || one.firstname.localeCompare(other.firstname, 'de')

/**
 * "7,,8" gives 7 and 8 as strings. A missing parameter gives an empty list, which listUsers takes
 * as no restriction.
 */
const choice = (c: Request, name: string) => (c.req.query(name) ?? '').split(',').filter(Boolean)

/** A row of the administration's lists. */
function rowOf(c: Request, person: Person) {
  const { platform } = c.var
  // Zero stands for somebody who has not left, and days_until_deletion is then null.
  const left = person.left_at ? new Date(person.left_at).getTime() : 0
  // the moments of records may run ahead of the clock a little
  const since = Math.max(0, clock.time() - left)
  const approved = person.deletion_approved_at
  // The underscored names only take the relatives and the school out, so that the rest can be
  // spread into the row.
  const { childs: _, parents: __, school: ___, ...record } = userRecord(platform, person)
  // Somebody who left ten and a half days ago has 19.5 days of grace left, which is rounded up to
  // 20. After 30 days the number stays at 0 instead of turning negative. The reversion window ends
  // 48 hours after the approval and stays empty without one.
  return {
    ...record,
    deletion_requested_at: person.deletion_requested_at,
    deletion_approved_at: approved,
    deletion_request_approved: !!approved,
    deletion_reversion_window: approved && moment(new Date(new Date(approved).getTime() + 48 * HOUR)),
    meta: {
      ...record.meta,
      deleted_at: person.state === 'DELETED' ? person.left_at : null,
      archived_at: person.state === 'ARCHIVED' ? person.left_at : null,
      days_until_deletion: left ? Math.max(0, Math.ceil((GRACE - since) / DAY)) : null,
    },
  }
}

function listUsers(c: Request) {
  const { platform, school } = administered(c)
  const [roles, grades, states] = ['departments', 'grades', 'states'].map((name) => choice(c, name)) as [
    string[],
    string[],
    string[],
  ]
  const isWanted = listed[c.req.query('filter') ?? ''] ?? isMember
  // Ids are compared as strings because the query delivers strings. One matching role is enough.
  const hasRole = (person: Person) => assignedTo(platform, person).roles.some((id) => roles.includes(String(id)))
  // Filtering makes a new array, so sorting and reversing it below leave the order of
  // platform.people alone. An empty choice of roles, grades or states lets everybody through.
  const found = platform.people
    .filter(
      (person) =>
        person.school_id === school.id &&
        isWanted(person) &&
        matches(c, displayname(person), `${person.lastname}, ${person.firstname}`, person.username, person.email) &&
        (!roles.length || hasRole(person)) &&
        (!grades.length || grades.includes(String(person.grade_id))) &&
        (!states.length || states.includes(person.state)),
    )
    .sort(byName)
  if (c.req.query('order-dir') === 'desc') found.reverse()
  // The choices come from the whole school and not from the people found, so narrowing the list
  // does not take away the other options.
  const filters = {
    departments: rolesOf(platform)
      .roles.filter(({ school_id }) => school_id === school.id)
      .map(({ id, name }) => ({ id, name })),
    grades: gradesOf(platform, school.id).map(({ id, name }) => ({ id, name })),
    states: ['ACTIVE', 'PENDING'],
  }
  return page(c, found, (person) => rowOf(c, person), 25, filters)
}

/** Somebody of the school that the caller administers. */
function managed(c: Request, id: number): Person {
  // The right is checked before the person's existence. A school's administrator who asks for an
  // unknown id gets 403, just as for somebody of another school; only with manage-kivo does he
  // learn by a 404 that there is nobody.
  const administrator = caller(c)
  const person = c.var.platform.person(id)
  const mayManage = administrator.can['manage-users'] && person?.school_id === administrator.school_id
  if (!mayManage && !administrator.can['manage-kivo']) refuse(403, 'Das darf nur die Schulverwaltung.')
  return person ?? refuse(404, 'Diese Person gibt es nicht.')
}

/** Finds people of the caller's school, by name, kind or class. */
function findUsers(c: Request) {
  const { platform } = c.var
  const person = caller(c)
  if (person.type !== 'TEACHER') refuse(403, 'Die Personen der Schule sieht nur, wer dort arbeitet.')
  const { types, grade_id } = c.req.query()
  // Both separators work and case does not matter: "student|teacher" and "STUDENT,TEACHER" ask for
  // the same. Nothing left after splitting means every kind.
  const kinds = types?.toUpperCase().split(/[|,]/).filter(Boolean)
  // Asking for a class leaves only its pupils, even if other kinds were asked for. Only a missing
  // grade_id switches this filter off.
  const found = platform.people.filter(
    (other) =>
      other.school_id === person.school_id &&
      isMember(other) &&
      (!kinds?.length || kinds.includes(other.type)) &&
      (grade_id === undefined || (other.type === 'STUDENT' && String(other.grade_id) === grade_id)) &&
      matches(c, displayname(other)),
  )
  const record = (other: Person) => ({ ...personRow(other), grade: gradeRecord(platform, other.grade_id) })
  return page(c, found.sort(byName), record)
}

/** The accounts of a school as its administration sees them. */
export default new Hono<Sandbox>()
  .get('/schools/:school/users', listUsers)
  .get('/users', findUsers)
  .get('/users/', findUsers)
  .put('/users/recover', async (c) => {
    // Every id passes managed before the first account changes, so one forbidden or unknown id
    // stops the whole request.
    const people = numbers((await fieldsOf(c))['users']).map((id) => managed(c, id))
    if (!people.length) refuse(422, 'Es fehlt, wer wiederhergestellt wird.')
    // An account that still has its code returns as PENDING, the state in which newcomer creates
    // accounts with a code. Clearing left_at also ends the countdown in rowOf.
    for (const person of people)
      Object.assign(person, { state: person.code ? 'PENDING' : 'ACTIVE', left_at: null, expire_at: null })
    return c.json(reply(people.map(personRow), [], ['Der Account ist wieder da.']))
  })
  .delete('/users/hard-delete', (c) => {
    const person = managed(c, Number(c.req.query('user_id')))
    // Managing the school is not enough here; the caller needs one of these two rights as well.
    if (!caller(c).can['hard-delete'] && !caller(c).can['manage-kivo'])
      refuse(403, 'Endgültig löschen dürfen hier nur andere.')
    if (person.state !== 'DELETED') refuse(422, 'Dieser Account ist noch nicht gelöscht.')
    // what he wrote keeps its author, of whom nothing else is left
    const gone = { firstname: 'Gelöschter', lastname: 'Account', username: '', email: '', phone: '', school_id: 0 }
    // The person stays in platform.people under the same id, so that records which point to him
    // still find somebody. School 0 takes him out of the lists, which compare the school's id.
    Object.assign(person, gone)
    return c.json(reply(null, [], ['Der Account ist endgültig gelöscht.']))
  })
  // a query such as "type:STUDENT grade:7b keller"; until it is confirmed it only counts
  .post('/users/send-push', async (c) => {
    const { platform } = c.var
    if (!caller(c).can['manage-kivo']) refuse(403, 'Das darf nur das Team von Kivo.')
    const fields = await fieldsOf(c)
    // Trimming comes before the test, so a title or query made of blanks counts as missing.
    const [title, query, body] = ['title', 'query', 'body'].map((name) => text(fields[name]).trim())
    if (!title || !query || !body) refuse(422, 'Titel, Abfrage oder Text fehlen.')
    // Each word of the query has to occur somewhere in the person's line, in any order and case. A
    // pupil of 7b has "type:student grade:7b" in hers, so "grade:7b" finds her and "grade:7" finds
    // her too. Without a class the part after "grade:" is empty.
    const found = platform.people.filter((person) => {
      const grade = gradeRecord(platform, person.grade_id)?.name ?? ''
      const words = `${displayname(person)} type:${person.type} grade:${grade} school:${person.school_id}`.toLowerCase()
      return (
        isMember(person) &&
        query
          .toLowerCase()
          .split(/\s+/)
          .every((word) => words.includes(word))
      )
    })
    const notification = { name: 'push', title, body, uri: '/' }
    if (fields['is_confirmed']) tellPeople(platform, found, 'notification', () => ({ notification }))
    return c.json(reply(null, [], [`${fields['is_confirmed'] ? 'Gesendet an' : 'Gefunden'}: ${found.length}`]))
  })
  .post('/users/:user/referral', async (c) => {
    const { mails } = c.var.platform
    const { email } = owner(c)
    const { referrals } = await fieldsOf(c)
    mails.push({ to: 'team@kivo.example', subject: `Empfehlungen von ${email}` })
    return c.json(reply({ referrals }, [], ['Danke für Ihre Empfehlung!']))
  })
