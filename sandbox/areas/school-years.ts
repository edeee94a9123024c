/*
 * Administers the school years of a timetable: it lists them with counts, prepares classes for a
 * coming year, moves pupils into them and switches the running year. The routes begin with
 * timetableOf, which checks the rights and finds the school. Classes of a coming year are made on
 * demand by gradesIn, on which listing, moving up and switching all rely. Pupils have to be moved
 * up before the switch, because upgrade accepts only the running year as its source.
 */
import { Hono } from 'hono'
import type { Platform } from '../platform.ts'
import { gradeRecord, gradesOf } from '../records/grade.ts'
import { retire, type Person } from '../records/person.ts'
import { schoolRecord, schoolYearsOf, type School } from '../records/school.ts'
import { plansOf } from '../records/timetable-periods.ts'
import { sourceOf, stateOf } from '../records/timetable-source.ts'
import { caller, fieldsOf, one, refuse, reply, type Request, type Sandbox } from '../requests.ts'
import { furnish } from '../school/large.ts'

/** The timetable of a school, which has the same number, for those who administer it. */
function timetableOf(c: Request) {
  const { platform } = c.var
  const { can, school_id } = caller(c)
  const id = Number(c.req.param('timetable'))
  // The right to manage users is needed in any case. For a school other than the caller's own,
  // manage-kivo is needed as well.
  if (!can['manage-users'] || (school_id !== id && !can['manage-kivo']))
    refuse(403, 'Das sieht nur, wer die Schule verwaltet.')
  const school = one(c, platform.schools, 'timetable', 'Diesen Stundenplan gibt es nicht.')
  // Runs only after the rights and the school are checked, so a refused request does not set it
  // off.
  furnish(platform, id)
  return { platform, school, isStaff: can['manage-kivo'] === 1 }
}

/** Nobody has planned the classes of a new year before somebody looks at them: they are called as those of the old one. */
export function gradesIn(platform: Platform, school: School, year: number) {
  // Years that have classes are returned as they are, so a second call finds the ids made by the
  // first. With 3 as the running year, year 4 gets copies of its classes under new ids, while an
  // empty year 2 stays empty. This relies on later years having higher numbers.
  const known = gradesOf(platform, school.id, year)
  if (known.length || year < school.active_year_id) return known
  const following = gradesOf(platform, school.id).map(({ name }) => ({
    id: platform.nextId(),
    school_id: school.id,
    year_id: year,
    name,
  }))
  platform.grades.push(...following)
  return following
}

const yearOf = (c: Request, school: School) => one(c, schoolYearsOf(school), 'year', 'Dieses Schuljahr gibt es nicht.')

function yearRecord(platform: Platform, school: School, year: ReturnType<typeof schoolYearsOf>[number]) {
  const grades = gradesOf(platform, school.id, year.id)
  const ids = grades.map(({ id }) => id)
  // A course counts once if at least one of its classes is in this year, however many of them are.
  const courses = platform.timetable.courses.filter(({ grade_ids }) => grade_ids.some((id) => ids.includes(id)))
  const { pending } = plansOf(platform, year)
  // Both timestamps are derived from the start of the year, at nine o'clock.
  const touched = `${year.begins_at} 09:00:00`
  return {
    ...year,
    timetable_id: school.id,
    created_at: touched,
    updated_at: touched,
    files: [],
    pending_upload_group_id: pending?.id ?? null,
    pending_upload_group: pending,
    meta: {
      ...year.meta,
      is_active: year.id === school.active_year_id,
      grades_count: grades.length,
      courses_count: courses.length,
    },
  }
}

/**
 * A grade of null selects the pupils without a class. Pupils in states other than ACTIVE and
 * PENDING are neither moved nor counted.
 */
const isPupilIn = (grade: number | null) => (person: Person) =>
  person.type === 'STUDENT' && person.grade_id === grade && ['ACTIVE', 'PENDING'].includes(person.state)

/** Where a class, or one of its pupils, goes: a class of the new year, or away. */
function target(wanted: unknown, grades: { id: number }[]): number | 'delete' {
  if (wanted === 'delete') return wanted
  // A missing or unreadable target matches no class and is refused, so the result is either an
  // existing id or 'delete'.
  return (
    grades.find(({ id }) => id === Number(wanted))?.id ?? refuse(422, 'Diese Klasse gibt es im neuen Schuljahr nicht.')
  )
}

/** Moves the pupils of a school up, all or nobody. */
async function upgrade(c: Request) {
  const { platform, school } = timetableOf(c)
  const { grades, source_year, target_year } = await fieldsOf(c)
  // This also keeps pupils from being moved a second time once the school has switched to the next
  // year.
  if (Number(source_year) !== school.active_year_id) refuse(422, 'Dieses Schuljahr ist schon vorbei.')
  const next = gradesIn(platform, school, Number(target_year))
  const own = platform.people.filter(({ school_id }) => school_id === school.id)
  // The key 'null' stands for pupils without a class, and an entry under users overrides the
  // target of the whole class. { "10": { new_grade: 21, users: { "5": "delete" } } } moves class
  // 10 to class 21, but pupil 5 leaves.
  const moves = Object.entries(Object(grades) as Record<string, { new_grade?: unknown; users?: object }>).flatMap(
    ([old, { new_grade, users = {} }]) =>
      own.filter(isPupilIn(old === 'null' ? null : Number(old))).map((pupil) => ({
        pupil,
        to: target((users as Record<string, unknown>)[pupil.id] ?? new_grade, next),
      })),
  )
  // All targets are known by now, so a refusal has changed no pupil. Working from the finished
  // list also means that pupils are matched by their old class and not by one just assigned.
  for (const { pupil, to } of moves)
    if (to === 'delete') retire(pupil)
    else pupil.grade_id = to
  // Of 25 pupils with 2 leavers, 23 are reported as upgraded.
  const leavers = moves.filter(({ to }) => to === 'delete').length
  return c.json(reply({ amount_upgraded: moves.length - leavers, amount_cancled: leavers }))
}

async function switchYear(c: Request) {
  const { platform, school } = timetableOf(c)
  const wanted = Number((await fieldsOf(c))['schoolyear_id'])
  const year = schoolYearsOf(school).find(({ id }) => id === wanted) ?? refuse(422, 'Dieses Schuljahr gibt es nicht.')
  activate(platform, school, year.id)
  return c.json(reply(null, [], [`Es gilt jetzt das Schuljahr ${year.meta.shortname}.`]))
}

/** Makes another year the running one. Its classes have the courses of those with the same name. */
export function activate(platform: Platform, school: School, year: number): void {
  // The classes of the running year must be read before active_year_id changes, and gradesIn also
  // copies from that year. Setting the year first would lose the link between old and new classes.
  const before = gradesOf(platform, school.id)
  const after = gradesIn(platform, school, year)
  // Maps each old class id to the id of the class with the same name, or to undefined if there is
  // none.
  const successors = new Map(before.map(({ id, name }) => [id, after.find((grade) => grade.name === name)?.id]))
  // The loop covers the courses of the whole platform. Ids without a successor stay, so courses of
  // other schools are unaffected: if only class 7 is followed by 31, [7, 99] becomes [31, 99].
  for (const course of platform.timetable.courses)
    course.grade_ids = course.grade_ids.map((id) => successors.get(id) ?? id)
  school.active_year_id = year
}

export default new Hono<Sandbox>()
  .get('/timetables/:timetable{[0-9]+}', (c) => {
    const { platform, school } = timetableOf(c)
    const source = sourceOf(platform, school.id)
    const { code, provider } = source
    const schoolyears = schoolYearsOf(school).map((year) => yearRecord(platform, school, year))
    // Takes can out of the record, so that the answer does not carry it.
    const { can: _, ...plan } = schoolRecord(school).timetable
    return c.json(reply({ ...plan, schoolyears, code, provider, ...stateOf(source) }))
  })
  .get('/timetables/:timetable{[0-9]+}/download', (c) => {
    // Called only for its checks, as the files are the same for every school.
    timetableOf(c)
    const windows = 'kivo-uploader-setup.exe'
    const mac = 'kivo-uploader-setup.dmg'
    // The sizes are fixed figures: 48,300,000 for the first file and 53,400,000 for the second.
    const files = [windows, mac].map((url, index) => ({ url, size: 48_300_000 + index * 5_100_000 }))
    return c.json(reply({ path: `uploader/${windows}`, files }))
  })
  .get('/timetables/:timetable{[0-9]+}/years', (c) => {
    const { platform, school } = timetableOf(c)
    return c.json(reply(schoolYearsOf(school).map((year) => yearRecord(platform, school, year))))
  })
  .delete('/timetables/:timetable{[0-9]+}/years/:year', (c) => {
    const { platform, school, isStaff } = timetableOf(c)
    // Administering the school is not enough here, unlike for the other routes.
    if (!isStaff) refuse(403, 'Schuljahre löscht nur das Team von Kivo.')
    const { id } = yearOf(c, school)
    platform.grades = platform.grades.filter(({ year_id }) => year_id !== id)
    school.deleted_years.push(id)
    return c.json(reply(null))
  })
  .get('/timetables/:timetable{[0-9]+}/years/:year/grades', (c) => {
    const { platform, school } = timetableOf(c)
    // Reading the classes of a coming year can create them. The count in meta is replaced by the
    // number of pupils that upgrade would move.
    const grades = gradesIn(platform, school, yearOf(c, school).id).map(({ id }) => {
      const { meta, ...grade } = gradeRecord(platform, id)!
      return { ...grade, meta: { ...meta, users_count: platform.people.filter(isPupilIn(id)).length } }
    })
    return c.json(reply(grades))
  })
  .post('/timetables/:timetable{[0-9]+}/upgrade-grades', upgrade)
  .post('/timetables/:timetable{[0-9]+}/switch-schoolyear', switchYear)
