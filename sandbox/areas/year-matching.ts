import { Hono } from 'hono'
import { administered } from '../access.ts'
import type { Platform } from '../platform.ts'
import { gradeRecord, gradesOf } from '../records/grade.ts'
import { displayname, parentsOf, personRow, type Person } from '../records/person.ts'
import { schoolYearsOf, type School } from '../records/school.ts'
import { fieldsOf, matches, one, page, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { state } from '../state.ts'
import { now } from '../times.ts'
import { keep, linesFrom, newcomer, parentOf, refused } from './new-accounts.ts'

/** A line of the list for the new year. */
interface Entry {
  uuid: string
  type: 'STUDENT' | 'TEACHER'
  firstname: string
  lastname: string
  grade: string
}

interface Matching {
  file_name: string
  year_id: number
  entries: Entry[]
  /** the entries of accounts, by the ids of these */
  linked: Map<number, { entry: Entry; by: 'AUTO' | 'MERGE' }>
  suggested: Map<number, Entry>
  kept: Set<number>
}

const matchingsOf = state(() => new Map<number, Matching>())

const isListed = ({ type, state: current }: Person) => type !== 'PARENT' && ['ACTIVE', 'PENDING'].includes(current)
const accountsOf = ({ people }: Platform, { id }: School) =>
  people.filter((person) => person.school_id === id && isListed(person))

const named = (one: { firstname: string; lastname: string }) => `${one.firstname} ${one.lastname}`.toLowerCase()

/** Who is the only one of his name on both sides is the same person. */
function match(entries: Entry[], accounts: Person[]): Pick<Matching, 'linked' | 'suggested'> {
  const linked: Matching['linked'] = new Map()
  const suggested: Matching['suggested'] = new Map()
  for (const account of accounts) {
    const same = entries.filter((entry) => entry.type === account.type && named(entry) === named(account))
    const twins = accounts.filter((other) => other.type === account.type && named(other) === named(account))
    if (same.length === 1 && twins.length === 1) linked.set(account.id, { entry: same[0]!, by: 'AUTO' })
    const alike = entries.find(
      ({ type, lastname, firstname }) =>
        type === account.type && lastname === account.lastname && firstname[0] === account.firstname[0],
    )
    if (!linked.has(account.id) && (same[0] ?? alike)) suggested.set(account.id, same[0] ?? alike!)
  }
  const taken = new Set([...linked.values()].map(({ entry }) => entry))
  for (const [id, entry] of suggested) if (taken.has(entry)) suggested.delete(id)
  return { linked, suggested }
}

function matchingOf(c: Request) {
  const { platform, school } = administered(c)
  const matching = matchingsOf(platform).get(school.id) ?? refuse(404, 'Es ist keine Nutzerliste hochgeladen.')
  return { platform, school, matching }
}

const isLeaving = ({ linked, kept }: Matching, { id }: Person) => !linked.has(id) && !kept.has(id)

const entryRecord = (platform: Platform, { linked }: Matching, entry: Entry) => {
  const owner = [...linked].find(([, link]) => link.entry === entry)?.[0]
  const account = owner === undefined ? undefined : platform.person(owner)
  return {
    ...entry,
    grade: entry.grade ? { shortcut: entry.grade } : null,
    user: account ? personRow(account) : null,
    meta: { displayname: `${entry.firstname} ${entry.lastname}` },
  }
}

function rowOf(platform: Platform, matching: Matching, person: Person) {
  const { linked, suggested, kept } = matching
  const entry = linked.get(person.id)?.entry ?? suggested.get(person.id)
  const waiting = suggested.has(person.id) ? 'SUGGEST' : 'DELETE'
  return {
    user: { ...personRow(person), grade: gradeRecord(platform, person.grade_id) },
    action: linked.has(person.id) ? 'MERGE' : kept.has(person.id) ? 'KEEP' : waiting,
    csv_user: entry ? entryRecord(platform, matching, entry) : null,
  }
}

const count = (people: { type: string }[]) => ({
  total: people.length,
  teacher: people.filter(({ type }) => type === 'TEACHER').length,
  student: people.filter(({ type }) => type === 'STUDENT').length,
  parent: people.filter(({ type }) => type === 'PARENT').length,
})

/** Parents all of whose children leave, and who were not kept. */
const leavingParents = (platform: Platform, matching: Matching, leaving: Person[]) =>
  platform.people.filter(
    ({ type, children, state: current }) =>
      type === 'PARENT' &&
      current !== 'DELETED' &&
      children.length > 0 &&
      children.every(({ id }) => leaving.some((child) => child.id === id)),
  )

function status(c: Request) {
  const { platform, school } = administered(c)
  const matching = matchingsOf(platform).get(school.id)
  if (!matching) return c.json(reply({ meta: { file_name: null, download_deleted_users: null } }))
  const leaving = accountsOf(platform, school).filter((person) => isLeaving(matching, person))
  const parents = leavingParents(platform, matching, leaving).filter(({ id }) => !matching.kept.has(id))
  const linked = [...matching.linked.values()]
  return c.json(
    reply({
      created: count(matching.entries.filter((entry) => !linked.some((link) => link.entry === entry))),
      deleted: count([...leaving, ...parents]),
      automatic_matched: { total: linked.filter(({ by }) => by === 'AUTO').length },
      suggested: { total: matching.suggested.size },
      meta: { file_name: matching.file_name, download_deleted_users: null },
    }),
  )
}

/** Carries out what was decided: the old accounts move up or go, the new ones are made. */
function save(c: Request) {
  const { platform, school, matching } = matchingOf(c)
  const accounts = accountsOf(platform, school)
  const grades = gradesOf(platform, school.id, matching.year_id)
  const gradeNamed = (name: string) =>
    grades.find((grade) => grade.name.toLowerCase() === name.toLowerCase())?.id ?? null
  const leaving = accounts.filter((person) => isLeaving(matching, person))
  const parents = leavingParents(platform, matching, leaving).filter(({ id }) => !matching.kept.has(id))
  for (const person of [...leaving, ...parents]) Object.assign(person, { state: 'DELETED', left_at: now() })
  for (const [id, { entry }] of matching.linked)
    if (entry.type === 'STUDENT') platform.person(id)!.grade_id = gradeNamed(entry.grade)
  const linked = [...matching.linked.values()].map(({ entry }) => entry)
  const people = matching.entries
    .filter((entry) => !linked.includes(entry))
    .flatMap(({ type, firstname, lastname, grade }) => {
      const grade_id = type === 'STUDENT' ? gradeNamed(grade) : null
      const person = newcomer(platform, school, type, { firstname, lastname, grade_id })
      return type === 'STUDENT' ? [person, parentOf(platform, school, person)] : [person]
    })
  matchingsOf(platform).delete(school.id)
  return c.json(reply(people.length ? keep(platform, school, matching.file_name, people) : null))
}

const decide =
  (change: (matching: Matching, person: Person, fields: Record<string, unknown>) => void) => async (c: Request) => {
    const { platform, matching } = matchingOf(c)
    const person = one(c, platform.people, 'user', 'Diesen Account gibt es nicht.')
    change(matching, person, await fieldsOf(c))
    return c.json(reply(rowOf(platform, matching, person)))
  }

function forget({ linked, suggested, kept }: Matching, { id }: Person): void {
  linked.delete(id)
  suggested.delete(id)
  kept.delete(id)
}

/** Accounts of the same name, which may belong to one person. */
function duplicates(c: Request) {
  const { platform, school } = administered(c)
  const groups = new Map<string, Person[]>()
  for (const person of accountsOf(platform, school)) {
    const key = `${person.type} ${named(person)}`
    groups.set(key, [...(groups.get(key) ?? []), person])
  }
  const found = [...groups.values()].filter((group) => group.length > 1 && matches(c, displayname(group[0]!)))
  return page(c, found, (group) =>
    group.map((person) => ({
      ...personRow(person),
      grade: gradeRecord(platform, person.grade_id),
      created_at: '2025-08-04 10:00:00',
      last_seen_at: person.id % 2 ? now() : null,
      parents: parentsOf(platform, person),
    })),
  )
}

/** The change of the school year with a new list of users. */
export default new Hono<Sandbox>()
  .get('/management/schools/:school/duplicated-users', duplicates)
  .get('/management/schools/:school/csv-import/status', status)
  .post('/management/schools/:school/csv-import/import-users', async (c) => {
    const { platform, school } = administered(c)
    const { lines, errors, name } = await linesFrom(c)
    if (errors.length) return refused(c, errors)
    const fields = await fieldsOf(c)
    const year = schoolYearsOf(school).find(({ id }) => id === Number(fields['new_schoolyear_id']))
    const entries = lines.map(({ type, acr, firstname, lastname }): Entry => {
      const isPupil = type === 'student'
      const kind = isPupil ? 'STUDENT' : 'TEACHER'
      return { uuid: crypto.randomUUID(), type: kind, firstname, lastname, grade: isPupil ? acr : '' }
    })
    const year_id = year?.id ?? school.active_year_id
    const matched = match(entries, accountsOf(platform, school))
    matchingsOf(platform).set(school.id, { file_name: name, year_id, entries, ...matched, kept: new Set() })
    return status(c)
  })
  .delete('/management/schools/:school/csv-import', (c) => {
    const { platform, school } = administered(c)
    matchingsOf(platform).delete(school.id)
    return c.json(reply(null))
  })
  .get('/management/schools/:school/csv-import/matching-users', (c) => {
    const { platform, school, matching } = matchingOf(c)
    const { automatched } = c.req.query()
    const isAuto = ({ id }: Person) => matching.linked.get(id)?.by === 'AUTO'
    const wanted = accountsOf(platform, school).filter(
      (person) =>
        matches(c, displayname(person)) &&
        (automatched === undefined || isAuto(person) === ['1', 'true'].includes(automatched)),
    )
    return page(c, wanted, (person) => rowOf(platform, matching, person), 20)
  })
  .get('/management/schools/:school/csv-import/csv-users', (c) => {
    const { platform, matching } = matchingOf(c)
    const linked = [...matching.linked.values()].map(({ entry }) => entry)
    const wanted = matching.entries.filter(
      (entry) =>
        matches(c, `${entry.firstname} ${entry.lastname}`) && !(c.req.query('unmatched') && linked.includes(entry)),
    )
    return page(c, wanted, (entry) => entryRecord(platform, matching, entry), 20)
  })
  .get('/management/schools/:school/csv-import/parents', (c) => {
    const { platform, school, matching } = matchingOf(c)
    const leaving = accountsOf(platform, school).filter((person) => isLeaving(matching, person))
    const parents = leavingParents(platform, matching, leaving).filter((person) => matches(c, displayname(person)))
    return page(c, parents, (person) => {
      const action = matching.kept.has(person.id) ? 'KEEP' : 'DELETE'
      return { user: personRow(person), action, csv_user: null }
    })
  })
  .post(
    '/management/schools/:school/csv-import/parents/keep/:user',
    decide((matching, { id }, { is_kept }) => (is_kept ? matching.kept.add(id) : matching.kept.delete(id))),
  )
  .post(
    '/management/schools/:school/csv-import/keep/:user',
    decide((matching, person) => {
      forget(matching, person)
      matching.kept.add(person.id)
    }),
  )
  .delete('/management/schools/:school/csv-import/delete/:user', decide(forget))
  .post(
    '/management/schools/:school/csv-import/merge/:user',
    decide((matching, person, { csv_uuid }) => {
      const entry = matching.entries.find(({ uuid }) => uuid === text(csv_uuid))
      if (!entry) refuse(422, 'Diesen Eintrag gibt es in der Liste nicht.')
      for (const [id, link] of matching.linked) if (link.entry === entry) matching.linked.delete(id)
      forget(matching, person)
      matching.linked.set(person.id, { entry, by: 'MERGE' })
    }),
  )
  .put('/management/schools/:school/csv-import/save', save)
