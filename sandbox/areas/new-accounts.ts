/*
 * Creates accounts in bulk, from a number or from an uploaded list, and hands out their activation
 * codes as files. newcomer only builds a person; keep adds the people to the platform and records
 * them as a Bulk, through which they can be downloaded or taken back. Lists are read by linesFrom,
 * and unknownIn compares them with the classes and teachers of the school. Missing ones can be
 * published first: classes are then created, and teachers get a reserved number that their later
 * account takes over.
 */
import { File } from 'node:buffer'
import { Hono } from 'hono'
import { administered } from '../access.ts'
import type { Platform } from '../platform.ts'
import { newCode } from '../records/channel.ts'
import { gradeRecord, gradesOf } from '../records/grade.ts'
import { createPerson, displayname, shortName, type Person } from '../records/person.ts'
import { finish, reopenAccounts } from '../records/onboarding.ts'
import type { School } from '../records/school.ts'
import { fieldsOf, isFile, one, refuse, reply, sheet, table, text, type Request, type Sandbox } from '../requests.ts'
import { pdf } from '../pdf.ts'
import { state } from '../state.ts'
import { now } from '../times.ts'
import { isWorkbook, rowsOf } from '../workbook.ts'
import { addToPlans } from './planner.ts'

/** Accounts that were made together. */
interface Bulk {
  /**
   * Names the bulk in its download links, and ties the calls of finish and reopenAccounts
   * together.
   */
  uuid: string
  /**
   * Negative for the list that download-users keeps, which thereby matches no school when bulks
   * are listed or reverted.
   */
  school_id: number
  name: string
  created_at: string
  is_reverted: boolean
  /**
   * Ids instead of persons, so exports and reverting always look at the current platform.people.
   */
  people: number[]
  /** what else has to be as before when they are taken back */
  restore?: () => void
}

/**
 * keep puts new bulks in front, so the list of a school starts with its latest.
 */
const bulksOf = state(() => ({ bulks: [] as Bulk[] }))

function bulkRecord({ origin }: Platform, { uuid, name, created_at, is_reverted, people }: Bulk) {
  // The ending of the file name decides the format in the export route. InDesign gets the same
  // CSV.
  const file = (kind: string) => `${origin}/v1/exports/accounts/${uuid}/Zugangsdaten.${kind}`
  return {
    uuid,
    name,
    created_at,
    is_reverted,
    signed_url: `${file('csv')}?signature=${uuid}`,
    meta: { pdf: file('pdf'), xls: file('xlsx'), csv: file('csv'), indesign: file('csv'), user_created: people.length },
  }
}

/**
 * Two codes in a row make it twice as long as the code of a channel.
 */
const freshCode = () => `${newCode()}${newCode()}`.toLowerCase()

/** A pupil or a teacher who registers with a code, and the code for his parents. */
export function newcomer(
  platform: Platform,
  { id: school_id }: School,
  type: Person['type'],
  details: Partial<Person>,
): Person {
  const role = { TEACHER: 'Lehrkraft', STUDENT: 'Schülerin oder Schüler', PARENT: 'Elternteil' }[type]
  // An id in details is used as it is, otherwise the next free one is drawn. The details are
  // spread last and so replace the blank defaults. The person is not yet in platform.people; that
  // is left to keep.
  return createPerson(details.id ?? platform.nextId(), '', {
    type,
    role,
    sex: '',
    school_id,
    state: 'PENDING',
    code: freshCode(),
    username: '',
    email: '',
    password: '',
    locale: '',
    ...details,
  })
}

/**
 * Needs the finished pupil, because the parent is linked by the pupil's id.
 */
export const parentOf = (platform: Platform, school: School, { id }: Person) =>
  newcomer(platform, school, 'PARENT', { children: [{ id, relation: null }] })

/**
 * Expects people who are not on the platform yet, since it adds them without looking for
 * duplicates. If making them changed anything else, restore has to undo that; it runs when the
 * bulk is reverted.
 */
export function keep(platform: Platform, school: School, name: string, people: Person[], restore?: () => void) {
  platform.people.push(...people)
  const ids = people.map(({ id }) => id)
  const bulk = {
    uuid: crypto.randomUUID(),
    school_id: school.id,
    name,
    created_at: now(),
    is_reverted: false,
    people: ids,
    restore,
  }
  bulksOf(platform).bulks.unshift(bulk)
  // The uuid goes along so that reverting can name the same bulk to reopenAccounts.
  finish(platform, school.id, 'USER_UPDATED', bulk.uuid)
  return bulkRecord(platform, bulk)
}

interface Line {
  /**
   * The row as a spreadsheet counts it, with the titles in row 1.
   */
  number: number
  type: string
  /**
   * For a pupil the name of the class, for a teacher the short name. It may be empty.
   */
  acr: string
  firstname: string
  lastname: string
}

/**
 * All four titles are required, in any order. The sample file uses this list as its first row, so
 * its other rows have to follow the same order.
 */
const columns = ['type', 'firstname', 'lastname', 'acr']

async function cellsOf(file: File): Promise<string[][]> {
  const content = Buffer.from(await file.arrayBuffer())
  // The content decides whether this is a workbook, not the name of the file. Everything else is
  // read as UTF-8 text with semicolons. The byte order mark that spreadsheets like to write is cut
  // off, or it would stick to the first title and that column would seem to be missing.
  if (content.length > 3 && isWorkbook(content)) return rowsOf(content)
  const rows = content
    .toString('utf8')
    .replace(/^\ufeff/, '')
    .split(/\r?\n/)
  // A pair of quotes around a cell is dropped, so "Leni" in quotes equals Leni without them.
  return rows.map((row) => row.split(';').map((cell) => cell.trim().replace(/^"(.*)"$/, '$1')))
}

/**
 * Reports only the first fault of a line. The number of cells is tested first, because a short row
 * would otherwise be blamed for an empty name. The type is accepted in any case but quoted as it
 * was written.
 */
function faultIn({ number, type, firstname, lastname }: Line, cells: string[], count: number): string | undefined {
  if (cells.length < count) return `Zeile ${number}: Die Zeile hat nur ${cells.length} von ${count} Spalten.`
  if (!['student', 'teacher'].includes(type.toLowerCase()))
    return `Zeile ${number}: „${type}“ ist unbekannt. Erlaubt sind „student“ und „teacher“.`
  if (!firstname) return `Zeile ${number}: Der Vorname fehlt.`
  return lastname ? undefined : `Zeile ${number}: Der Nachname fehlt.`
}

/** The people of an uploaded list. All that is wrong with it is said at once. */
export async function linesFrom(c: Request): Promise<{ lines: Line[]; errors: string[]; name: string }> {
  const file = (await fieldsOf(c))['csv_file']
  if (!isFile(file)) refuse(422, 'Die Liste fehlt.')
  const [titles = [], ...people] = await cellsOf(file)
  // Columns are found by their title, in any case; -1 means that there is none.
  const place = (name: string) => titles.findIndex((title) => title.toLowerCase() === name)
  const missing = columns.filter((name) => place(name) < 0)
  // Without all columns no row can be read sensibly, so this one error replaces a fault for every
  // line.
  if (missing.length) return { lines: [], errors: [`Diese Spalten fehlen: ${missing.join(', ')}.`], name: file.name }
  const read = people.flatMap((cells, index) => {
    // Empty rows, such as the one after a final line break, are skipped. Their index still counts,
    // so the numbers of later lines match the file.
    if (!cells.join('')) return []
    const cell = (name: string) => cells[place(name)] ?? ''
    const names = { firstname: cell('firstname'), lastname: cell('lastname') }
    // The first row after the titles has index 0 and is row 2 of the file.
    const line = { number: index + 2, type: cell('type'), acr: cell('acr'), ...names }
    // The fault is looked for in the line as written; lower case is set only in the result, so
    // that later comparisons can be exact.
    return { line: { ...line, type: line.type.toLowerCase() }, fault: faultIn(line, cells, titles.length) }
  })
  // Lines with a fault are included too, and errors is what tells whether the list is sound.
  return { lines: read.map(({ line }) => line), errors: read.flatMap(({ fault }) => fault ?? []), name: file.name }
}

/** Classes and teachers that a list names and the school does not have. */
function unknownIn(platform: Platform, school: School, lines: Line[]) {
  // Classes are compared in lower case and short names in upper case, so "7B" finds the class 7b.
  const grades = new Set(gradesOf(platform, school.id).map(({ name }) => name.toLowerCase()))
  const staff = platform.people.filter(({ type, school_id }) => type === 'TEACHER' && school_id === school.id)
  // Teachers who only have a reserved number count as known, so a published list does not name
  // them again.
  const known = new Set([...staff.map(shortName), ...plannedOf(platform, school).keys()])
  // An empty acr is not unknown: pupils may come without a class and teachers without a short
  // name.
  const pupils = lines.filter(({ type, acr }) => type === 'student' && acr && !grades.has(acr.toLowerCase()))
  const teachers = lines.filter(({ type, acr }) => type === 'teacher' && acr && !known.has(acr.toUpperCase()))
  const counts: Record<string, number> = {}
  // Three pupils of a missing 7b give a count of 3 under "7b".
  for (const { acr } of pupils) counts[acr] = (counts[acr] ?? 0) + 1
  // If two lines share a short name, the later one gives the names.
  return {
    grades: counts,
    teachers: Object.fromEntries(teachers.map(({ acr, firstname, lastname }) => [acr, { firstname, lastname }])),
  }
}

/** Teachers whom a school has in its timetable before they have accounts: their numbers, by short name. */
const allPlanned = state(() => new Map<number, Map<string, number>>())
function plannedOf(platform: Platform, { id }: School) {
  const all = allPlanned(platform)
  // The map is created on first use and returned itself, not as a copy, so a set on the result is
  // kept.
  if (!all.has(id)) all.set(id, new Map())
  return all.get(id)!
}

/**
 * The messages go out twice, as the errors of the reply and, wrapped in one more list, in its
 * meta.
 */
export const refused = (c: Request, errors: string[]) =>
  c.json({ ...reply(null, errors), meta: { errors: [errors], warnings: [], success: [] } }, 422)

export default new Hono<Sandbox>()
  .post('/schools/:school/make-users', async (c) => {
    const { platform, school } = administered(c)
    const { amount, name, allow_parent } = await fieldsOf(c)
    // Object() allows for a missing amount; both numbers then become 0 and the request is refused
    // below.
    const { teacher, student } = Object(amount) as Record<string, unknown>
    const teachers = Number(teacher) || 0
    const students = Number(student) || 0
    // The limits are checked before anybody is created, so a refused request uses up no ids.
    if (teachers < 0 || students < 0 || teachers > 500 || students > 5000) refuse(422, 'So viele Accounts gehen nicht.')
    if (!teachers && !students) refuse(422, 'Es fehlt, wie viele Accounts es werden sollen.')
    // Pupils are made first because each parent needs the id of his child. Two teachers and three
    // pupils with parents make 2 + 3 * 2 = 8 accounts, each parent right after the pupil.
    const pupils = Array.from({ length: students }, () => newcomer(platform, school, 'STUDENT', {}))
    const people = [
      ...Array.from({ length: teachers }, () => newcomer(platform, school, 'TEACHER', {})),
      ...pupils.flatMap((pupil) => (allow_parent ? [pupil, parentOf(platform, school, pupil)] : [pupil])),
    ]
    return c.json(reply(keep(platform, school, text(name).trim() || 'Neue Accounts', people)))
  })
  .post('/management/schools/:school/csv-users', async (c) => {
    const { platform, school } = administered(c)
    const { lines, errors, name } = await linesFrom(c)
    // Only missing classes stop the import. An unknown teacher is no error, for the list is what
    // creates the account.
    const { grades } = unknownIn(platform, school, lines)
    const all = [...errors, ...Object.keys(grades).map((grade) => `Die Klasse ${grade} gibt es nicht.`)]
    // One error is enough to create nobody, so a corrected list can be sent again without making
    // duplicates.
    if (all.length) return refused(c, all)
    if (!lines.length) return refused(c, ['In der Liste steht niemand.'])
    const classes = gradesOf(platform, school.id)
    const people = lines.flatMap(({ type, acr, firstname, lastname }) => {
      if (type === 'teacher') {
        // A teacher already planned in the timetable takes over the reserved number, so that what
        // refers to it then leads to the account. If an account has that number already, a new one
        // is drawn.
        const id = plannedOf(platform, school).get(acr.toUpperCase())
        const isNew = id !== undefined && !platform.person(id)
        return newcomer(platform, school, 'TEACHER', { firstname, lastname, ...(isNew && { id }) })
      }
      // Unknown classes were refused above, so null is left for pupils whose acr is empty.
      const grade_id = classes.find((grade) => grade.name.toLowerCase() === acr.toLowerCase())?.id ?? null
      const pupil = newcomer(platform, school, 'STUDENT', { firstname, lastname, grade_id })
      return [pupil, parentOf(platform, school, pupil)]
    })
    return c.json(reply(keep(platform, school, name, people)))
  })
  .post('/management/schools/:school/csv-import/extract-timetable-entities', async (c) => {
    const { platform, school } = administered(c)
    const { lines, errors } = await linesFrom(c)
    return errors.length ? refused(c, errors) : c.json(reply(unknownIn(platform, school, lines)))
  })
  .post('/management/schools/:school/csv-import/publish-timetable-entities', async (c) => {
    const { platform, school } = administered(c)
    const { grades, teachers } = unknownIn(platform, school, (await linesFrom(c)).lines)
    const place = { school_id: school.id, year_id: school.active_year_id }
    const added = Object.keys(grades).map((name) => ({ id: platform.nextId(), name, ...place }))
    // Has to come before addToPlans, where gradeRecord looks the new classes up by id.
    platform.grades.push(...added)
    const staff = Object.entries(teachers).map(([shortcut, names]) => ({ id: platform.nextId(), shortcut, ...names }))
    // Stored in upper case because unknownIn and the import look short names up that way.
    for (const { id, shortcut } of staff) plannedOf(platform, school).set(shortcut.toUpperCase(), id)
    addToPlans(
      platform,
      school.id,
      'grades',
      added.map(({ id }) => gradeRecord(platform, id)!),
    )
    addToPlans(platform, school.id, 'teachers', staff)
    return c.json(reply(null, [], ['Die Klassen und Lehrkräfte sind angelegt.']))
  })
  // browsers open these two by themselves, without a sign-in
  .get('/management/schools/:school/csv-samples', (c) => {
    const rows = [columns, ['student', 'Leni', 'Sommer', '7b'], ['teacher', 'Timo', 'Berg', 'BER']]
    return c.req.query('type') === 'xls' ? sheet(c, 'Beispiel.xlsx', rows) : table(c, 'Beispiel.csv', rows)
  })
  .get('/exports/accounts/:bulk/:name', (c) => {
    const { platform } = c.var
    const bulk = one(c, bulksOf(platform).bulks, 'bulk', 'Diese Datei gibt es nicht mehr.')
    // Without a code there is nothing to hand out, so such accounts are missing from the file even
    // though the bulk still lists them.
    const people = platform.people.filter(({ id, code }) => bulk.people.includes(id) && code)
    const rows = people.map((person) => [displayname(person).trim(), person.role, person.code ?? ''])
    const all = [['Name', 'Rolle', 'Aktivierungscode'], ...rows]
    // Any ending other than csv and xlsx gets the PDF.
    const kind = c.req.param('name').split('.').at(-1)
    if (kind === 'csv') return table(c, 'Zugangsdaten.csv', all)
    if (kind === 'xlsx') return sheet(c, 'Zugangsdaten.xlsx', all)
    c.header('content-type', 'application/pdf')
    // Accounts made by number have no names yet, hence the substitute.
    return c.body(pdf(rows.map(([name, role, code]) => `${name || 'Ohne Namen'}, ${role}: ${code}`)))
  })
  .get('/management/schools/:school/bulks', (c) => {
    const { platform, school } = administered(c)
    const own = bulksOf(platform).bulks.filter(({ school_id }) => school_id === school.id)
    return c.json(reply(own.map((bulk) => bulkRecord(platform, bulk))))
  })
  .get('/management/schools/:school/bulks/:bulk', (c) => {
    const { platform } = administered(c)
    return c.json(reply(bulkRecord(platform, one(c, bulksOf(platform).bulks, 'bulk', 'Diese Accounts gibt es nicht.'))))
  })
  .put('/management/schools/:school/bulks/:bulk/revert', (c) => {
    const { platform, school } = administered(c)
    const isOwn = ({ school_id }: Bulk) => school_id === school.id
    const bulk = one(c, bulksOf(platform).bulks, 'bulk', 'Diese Accounts gibt es nicht.', isOwn)
    // Prevents restore from running a second time, when it could overwrite newer changes.
    if (bulk.is_reverted) refuse(422, 'Das ist schon rückgängig gemacht.')
    // This puts a new array in place of the old one, so code that kept the former platform.people
    // would still see the accounts. They go before restore runs, and the bulk itself stays in the
    // list, marked as reverted.
    platform.people = platform.people.filter(({ id }) => !bulk.people.includes(id))
    bulk.restore?.()
    bulk.is_reverted = true
    reopenAccounts(platform, school.id, bulk.uuid)
    return c.json(reply(bulkRecord(platform, bulk), [], ['Die Accounts sind wieder gelöscht.']))
  })
  .get('/schools/:school/download-users', (c) => {
    const { platform, school } = administered(c)
    const waiting = platform.people.filter(
      ({ school_id, state, code }) => school_id === school.id && state === 'PENDING' && code,
    )
    const name = 'Noch nicht aktivierte Accounts'
    // Each school has one standing list, kept under its negated id: school 3 uses -3. Later
    // downloads find it again and keep the same uuid, and with it the same links.
    const known = bulksOf(platform).bulks.find((bulk) => bulk.school_id === -school.id)
    const list = known ?? {
      uuid: crypto.randomUUID(),
      school_id: -school.id,
      name,
      created_at: now(),
      is_reverted: false,
      people: [],
    }
    // Filled anew on each request, so accounts activated since then drop out and new ones come in.
    list.people = waiting.map(({ id }) => id)
    if (!known) bulksOf(platform).bulks.push(list)
    const { pdf: sheets, xls } = bulkRecord(platform, list).meta
    return c.json(reply({ links: { pdf: sheets, xls } }))
  })
