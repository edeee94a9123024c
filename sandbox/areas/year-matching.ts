/*
 * Takes a school into a new year by comparing an uploaded list of users with the accounts it has.
 * The upload creates one Matching for the school, which pairs accounts and entries by name; the
 * routes after it change just these decisions and leave the accounts alone. An account that is
 * neither linked to an entry nor kept will leave. save carries everything out: it retires, moves
 * pupils to their classes, creates accounts for entries without a link, and passes on a function
 * that takes the change back.
 */
import { Hono } from 'hono'
import { administered } from '../access.ts'
import type { Platform } from '../platform.ts'
import { gradeRecord } from '../records/grade.ts'
import { childrenOf, displayname, parentsOf, personRow, retire, type Person } from '../records/person.ts'
import { schoolYearsOf, type School } from '../records/school.ts'
import { fieldsOf, matches, one, page, refuse, reply, table, text, type Request, type Sandbox } from '../requests.ts'
import { state } from '../state.ts'
import { now } from '../times.ts'
import { keep, linesFrom, newcomer, parentOf, refused } from './new-accounts.ts'
import { activate, gradesIn } from './school-years.ts'

/** A line of the list for the new year. */
interface Entry {
  /**
   * Made at the upload. The merge route names an entry by it, as csv_uuid.
   */
  uuid: string
  type: 'STUDENT' | 'TEACHER'
  firstname: string
  lastname: string
  /**
   * The name of the class for a pupil, empty for a teacher.
   */
  grade: string
  /** of a teacher */
  initials: string
}

/**
 * The state of one upload. The routes for accounts keep an id in at most one of linked, suggested
 * and kept; an id in neither linked nor kept means that the account ends.
 */
interface Matching {
  uuid: string
  file_name: string
  /**
   * This may be the running year, and then save switches no year.
   */
  year_id: number
  entries: Entry[]
  /** the entries of accounts, by the ids of these */
  linked: Map<number, { entry: Entry; by: 'AUTO' | 'MERGE' }>
  /**
   * Mere hints for whoever decides: an account with a suggestion still leaves unless it is linked
   * or kept.
   */
  suggested: Map<number, Entry>
  /**
   * Holds ids of parents as well as of pupils and teachers.
   */
  kept: Set<number>
}

const matchingsOf = state(() => new Map<number, Matching>())

/**
 * Parents are left out because the list does not name them; whether they go follows from their
 * children.
 */
const isListed = ({ type, state: current }: Person) => type !== 'PARENT' && ['ACTIVE', 'PENDING'].includes(current)
const accountsOf = ({ people }: Platform, { id }: School) =>
  people.filter((person) => person.school_id === id && isListed(person))

/**
 * Decides which lines are the same, without regard to case. Two pupils of one name in different
 * classes stay two entries.
 */
const isSame = (one: Entry, other: Entry) =>
  (['type', 'grade', 'initials'] as const).every((field) => one[field].toLowerCase() === other[field].toLowerCase()) &&
  named(one) === named(other)
const named = (one: { firstname: string; lastname: string }) => `${one.firstname} ${one.lastname}`.toLowerCase()

/** Who is the only one of his name on both sides is the same person. */
function match(entries: Entry[], accounts: Person[]): Pick<Matching, 'linked' | 'suggested'> {
  const linked: Matching['linked'] = new Map()
  const suggested: Matching['suggested'] = new Map()
  for (const account of accounts) {
    // The class is not compared here, since it is expected to change with the year.
    const same = entries.filter((entry) => entry.type === account.type && named(entry) === named(account))
    // The account finds itself too, so a length of 1 means that nobody else has the name.
    const twins = accounts.filter((other) => other.type === account.type && named(other) === named(account))
    // One entry and one account named Anna Berg are linked. With two such accounts and one entry
    // nobody is linked, and both get the entry as a suggestion.
    if (same.length === 1 && twins.length === 1) linked.set(account.id, { entry: same[0]!, by: 'AUTO' })
    // The weaker test needs the same last name and the same first letter: Max Roth is like Moritz
    // Roth. Here case does matter.
    const alike = entries.find(
      ({ type, lastname, firstname }) =>
        type === account.type && lastname === account.lastname && firstname[0] === account.firstname[0],
    )
    // The full name is preferred to the mere likeness.
    if (!linked.has(account.id) && (same[0] ?? alike)) suggested.set(account.id, same[0] ?? alike!)
  }
  // This has to wait for the end of the loop, because a later account may be linked to an entry
  // that was already suggested to an earlier one. A Map allows deleting while it is walked
  // through.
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
  // linked leads from account to entry, so the way back is a search. Entries are compared as
  // objects, which is why they must not be copied after the upload.
  const owner = [...linked].find(([, link]) => link.entry === entry)?.[0]
  const account = owner === undefined ? undefined : platform.person(owner)
  return {
    ...entry,
    grade: entry.grade ? { shortcut: entry.grade } : null,
    user: account ? { ...personRow(account), grade: gradeRecord(platform, account.grade_id) } : null,
    meta: { displayname: `${entry.firstname} ${entry.lastname}` },
  }
}

function rowOf(platform: Platform, matching: Matching, person: Person) {
  const { linked, suggested, kept } = matching
  const entry = linked.get(person.id)?.entry ?? suggested.get(person.id)
  // Read together with the action below, the order is link, kept, suggestion, nothing. 'SUGGEST'
  // is a label for the list; save treats such an account like 'DELETE'.
  const waiting = suggested.has(person.id) ? 'SUGGEST' : 'DELETE'
  return {
    user: {
      ...personRow(person),
      grade: gradeRecord(platform, person.grade_id),
      parents: parentsOf(platform, person).map(({ id, meta }) => ({ id, meta })),
    },
    action: linked.has(person.id) ? 'MERGE' : kept.has(person.id) ? 'KEEP' : waiting,
    csv_user: entry ? entryRecord(platform, matching, entry) : null,
  }
}

/**
 * Only the type is needed, so accounts, entries and bare placeholders can be counted alike.
 */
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

/** All whose accounts end, parents among them. */
function goingFrom(platform: Platform, school: School, matching: Matching): Person[] {
  // Pupils and teachers have to be settled first, because a parent goes only if all his children
  // are in this list.
  const leaving = accountsOf(platform, school).filter((person) => isLeaving(matching, person))
  // Kept parents are taken out here and not in leavingParents, since the parents' list still has
  // to show them, marked 'KEEP'.
  return [...leaving, ...leavingParents(platform, matching, leaving).filter(({ id }) => !matching.kept.has(id))]
}

/** A parent who would go with his last child. */
const parentRow = (platform: Platform, { kept }: Matching, person: Person) => ({
  user: { ...personRow(person), childs: childrenOf(platform, person) },
  action: kept.has(person.id) ? 'KEEP' : 'DELETE',
  csv_user: null,
})

function status(c: Request) {
  const { platform, school } = administered(c)
  const matching = matchingsOf(platform).get(school.id)
  // Having no list is a normal state for this route, so it answers with nulls where matchingOf
  // would refuse.
  if (!matching) return c.json(reply({ meta: { file_name: null, download_deleted_users: null } }))
  const leaving = goingFrom(platform, school, matching)
  const linked = [...matching.linked.values()]
  // each new pupil brings a parent
  const fresh = matching.entries.filter((entry) => !linked.some((link) => link.entry === entry))
  // Three pupils and one teacher without a link count as 7 created: 3 students, 1 teacher and 3
  // parents, just as save makes them.
  return c.json(
    reply({
      created: count([...fresh, ...fresh.filter(({ type }) => type === 'STUDENT').map(() => ({ type: 'PARENT' }))]),
      deleted: count(leaving),
      automatic_matched: { total: linked.filter(({ by }) => by === 'AUTO').length },
      suggested: { total: matching.suggested.size },
      meta: {
        file_name: matching.file_name,
        download_deleted_users: `${platform.origin}/v1/exports/leavers/${matching.uuid}/Abgaenge.csv`,
      },
    }),
  )
}

/** Takes the change back: everybody is where he was before. */
function restorer(platform: Platform, school: School): () => void {
  // Everything is noted down when restorer is called, so the call must come before the first
  // change to an account.
  const year = school.active_year_id
  const before = platform.people
    .filter(({ school_id }) => school_id === school.id)
    .map((person) => {
      // These four fields are copied and later put back into the same person objects; a further
      // field that save changes would have to be added here.
      const { state: current, left_at, expire_at, grade_id } = person
      return { person, was: { state: current, left_at, expire_at, grade_id } }
    })
  return () => {
    // The year goes back first, so that the noted fields have the last word over whatever activate
    // does to them.
    if (school.active_year_id !== year) activate(platform, school, year)
    for (const { person, was } of before) Object.assign(person, was)
  }
}

/** Carries out what was decided: the old accounts move up or go, the new ones are made. */
function save(c: Request) {
  const { platform, school, matching } = matchingOf(c)
  // its timetable is made of the teachers of before
  void platform.timetable
  // These are the classes of the year to come, not those in which the pupils are now.
  const grades = gradesIn(platform, school, matching.year_id)
  // Case is ignored. A name without a class in the new year gives null, and the pupil is then in
  // no class.
  const gradeNamed = (name: string) =>
    grades.find((grade) => grade.name.toLowerCase() === name.toLowerCase())?.id ?? null
  const restore = restorer(platform, school)
  // goingFrom returns its finished list before the first account is retired, so retiring cannot
  // change who else is in it.
  for (const person of goingFrom(platform, school, matching)) retire(person)
  // who stays without being on the list stays in the class of the same name
  for (const person of accountsOf(platform, school)) {
    const name = platform.grades.find(({ id }) => id === person.grade_id)?.name
    // A kept pupil in '7a' goes to the new year's '7a'. Somebody without a class is left as he is.
    if (matching.kept.has(person.id) && name) person.grade_id = gradeNamed(name)
  }
  // For linked pupils the class in the list decides. Teachers have none there and are skipped.
  for (const [id, { entry }] of matching.linked)
    if (entry.type === 'STUDENT') platform.person(id)!.grade_id = gradeNamed(entry.grade)
  const linked = [...matching.linked.values()].map(({ entry }) => entry)
  // What no account is linked to is new. Each new pupil gets a parent account along with his own.
  const people = matching.entries
    .filter((entry) => !linked.includes(entry))
    .flatMap(({ type, firstname, lastname, grade }) => {
      const grade_id = type === 'STUDENT' ? gradeNamed(grade) : null
      const person = newcomer(platform, school, type, { firstname, lastname, grade_id })
      return type === 'STUDENT' ? [person, parentOf(platform, school, person)] : [person]
    })
  // The decisions are used up, so saving a second time is refused until there is a new upload.
  matchingsOf(platform).delete(school.id)
  if (matching.year_id !== school.active_year_id) activate(platform, school, matching.year_id)
  return c.json(reply(keep(platform, school, matching.file_name, people, restore)))
}

/**
 * Builds the handler for one decision: it finds the matching and the account, lets change alter
 * the matching, and answers with the row as it looks afterwards. Parents need a row of another
 * shape and pass parentRow.
 */
const decide =
  (
    change: (matching: Matching, person: Person, fields: Record<string, unknown>) => void,
    row: (platform: Platform, matching: Matching, person: Person) => object = rowOf,
  ) =>
  async (c: Request) => {
    const { platform, matching } = matchingOf(c)
    const person = one(c, platform.people, 'user', 'Diesen Account gibt es nicht.')
    change(matching, person, await fieldsOf(c))
    return c.json(reply(row(platform, matching, person)))
  }

/**
 * Leaves the account without any decision, which means that it goes; this is why the delete route
 * uses it as it stands. Keeping and merging call it first to clear an earlier decision. Ids that
 * are not there do no harm.
 */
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
    // The type is part of the key, so a teacher and a pupil of the same name do not form a group.
    const key = `${person.type} ${named(person)}`
    groups.set(key, [...(groups.get(key) ?? []), person])
  }
  // A group has one name apart from case, so testing its first member is enough for the search.
  const found = [...groups.values()].filter((group) => group.length > 1 && matches(c, displayname(group[0]!)))
  return page(c, found, (group) =>
    group.map((person) => ({
      ...personRow(person),
      grade: gradeRecord(platform, person.grade_id),
      created_at: person.state === 'ACTIVE' ? '2025-08-04 10:00:00' : null,
      last_seen_at: person.state === 'ACTIVE' && person.id % 2 ? now() : null,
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
    // One bad line stops the whole upload before the stored matching is touched, so an earlier one
    // remains.
    if (errors.length) return refused(c, errors)
    const fields = await fieldsOf(c)
    const year = schoolYearsOf(school).find(({ id }) => id === Number(fields['new_schoolyear_id']))
    // The column acr means the class for a pupil and the initials for a teacher. Whatever is not
    // 'student' is taken as a teacher.
    const all = lines.map(({ type, acr, firstname, lastname }): Entry => {
      const isPupil = type === 'student'
      const kind = isPupil ? 'STUDENT' : 'TEACHER'
      const place = { grade: isPupil ? acr : '', initials: isPupil ? '' : acr }
      return { uuid: crypto.randomUUID(), type: kind, firstname, lastname, ...place }
    })
    // somebody may stand there twice
    const entries = all.filter((entry, index) => all.findIndex((other) => isSame(entry, other)) === index)
    // A missing or unknown year falls back to the running one.
    const year_id = year?.id ?? school.active_year_id
    const matched = match(entries, accountsOf(platform, school))
    const uuid = crypto.randomUUID()
    matchingsOf(platform).set(school.id, { uuid, file_name: name, year_id, entries, ...matched, kept: new Set() })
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
    // Without automatched everybody is listed. '1' or 'true' leaves the automatic links, and
    // another value leaves the rest, merged accounts among them.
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
    // A non-empty unmatched hides linked entries. Those that are merely suggested still appear, as
    // they are free to be merged.
    const wanted = matching.entries.filter(
      (entry) =>
        matches(c, `${entry.firstname} ${entry.lastname}`) && !(c.req.query('unmatched') && linked.includes(entry)),
    )
    return page(c, wanted, (entry) => entryRecord(platform, matching, entry), 20)
  })
  .get('/management/schools/:school/csv-import/parents', (c) => {
    const { platform, school, matching } = matchingOf(c)
    // Built like the list in goingFrom, but without dropping kept parents, so that such a decision
    // can still be seen and taken back.
    const leaving = accountsOf(platform, school).filter((person) => isLeaving(matching, person))
    const parents = leavingParents(platform, matching, leaving).filter((person) => matches(c, displayname(person)))
    return page(c, parents, (person) => parentRow(platform, matching, person))
  })
  // browsers open this one by themselves, without a sign-in
  .get('/exports/leavers/:matching/:name', (c) => {
    const { platform } = c.var
    // The map is keyed by school, so the uuid is searched in its values and the key then tells the
    // school. After saving or deleting, the address finds nothing more.
    const [id, matching] =
      [...matchingsOf(platform)].find(([, { uuid }]) => uuid === c.req.param('matching')) ??
      refuse(404, 'Diese Datei gibt es nicht mehr.')
    const school = platform.schools.find((candidate) => candidate.id === id)!
    // Worked out at the download, so the table shows the decisions made up to that moment.
    const rows = goingFrom(platform, school, matching).map((person) => [displayname(person), person.role])
    return table(c, 'Abgaenge.csv', [['Name', 'Rolle'], ...rows])
  })
  .post(
    '/management/schools/:school/csv-import/parents/keep/:user',
    decide((matching, { id }, { is_kept }) => (is_kept ? matching.kept.add(id) : matching.kept.delete(id)), parentRow),
  )
  .post(
    '/management/schools/:school/csv-import/keep/:user',
    decide((matching, person) => {
      // forget also clears kept, so it has to run before the id is added.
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
      // An entry belongs to one account at most. If it was linked to account 5 and is now merged
      // with 8, then 5 loses its link and leaves unless it is decided anew.
      for (const [id, link] of matching.linked) if (link.entry === entry) matching.linked.delete(id)
      forget(matching, person)
      // Marked 'MERGE', so that status does not count it among the automatic matches.
      matching.linked.set(person.id, { entry, by: 'MERGE' })
    }),
  )
  .put('/management/schools/:school/csv-import/save', save)
