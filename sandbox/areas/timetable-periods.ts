/*
 * Manages which uploaded timetable holds in which part of a school year, and shows what a new plan
 * would change. The routes all begin with plansIn, some by way of compared or save, which finds
 * school and year and checks the caller's rights. save checks the sent periods and then replaces
 * the whole stored list. The comparison does not look into the uploads: its counts are the fixed
 * ones in kinds, and its names are taken from the school's own records.
 */
import { Hono } from 'hono'
import type { Platform } from '../platform.ts'
import { schoolYearsOf } from '../records/school.ts'
import { plansOf, type PlanPeriod } from '../records/timetable-periods.ts'
import { caller, fieldsOf, objects, one, page, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import type { Course } from '../school/timetable.ts'
import { now } from '../times.ts'

function plansIn(c: Request) {
  const { platform } = c.var
  const { can, school_id } = caller(c)
  const school = one(c, platform.schools, 'timetable', 'Diesen Stundenplan gibt es nicht.')
  // 'manage-kivo' opens every school, 'manage-users' just the caller's own. The school is looked
  // up before this, so an unknown one is answered as not found, whatever the rights.
  if (!can['manage-kivo'] && !(can['manage-users'] && school_id === school.id))
    refuse(403, 'Das sieht nur, wer die Schule verwaltet.')
  const year = one(c, schoolYearsOf(school), 'year', 'Dieses Schuljahr gibt es nicht.')
  // save writes to this plans object, so plansOf has to return the kept object and not a copy.
  return { platform, school, plans: plansOf(platform, year) }
}

/** Of each kind of record, how many a new plan adds, deletes and changes, and whether that touches the past. */
const kinds: Record<string, [added: number, deleted: number, changed: number, conflicting?: true]> = {
  lesson: [12, 9, 13, true],
  substitution: [0, 5, 0, true],
  teacher: [1, 1, 0, true],
  course: [2, 0, 1],
  subject: [0, 0, 1],
}

/**
 * For lessons the total is 12 + 9 + 13 = 34. A kind without a fourth value, such as course, gets
 * conflicting false.
 */
const difference = () =>
  Object.fromEntries(
    Object.entries(kinds).map(([type, [added, deleted, changed, conflicting = false]]) => [
      type,
      { type, total: added + deleted + changed, added, deleted, changed, conflicting },
    ]),
  )

/** Somebody has to say which periods he means: `changes[0][id]=7&changes[0][upload_group_id]=9`. */
function compared(c: Request) {
  const { platform, school, plans } = plansIn(c)
  const { periods, groups } = plans
  // The brackets are part of the literal query key, and just the change with index 0 is read.
  // Comparing as strings means that a missing value matches no id.
  const known = (rows: { id: number }[], field: string) =>
    rows.some(({ id }) => String(id) === c.req.query(`changes[0][${field}]`))
  if (!known(periods, 'id') || !known(groups, 'upload_group_id')) refuse(422, 'Es fehlt, was verglichen werden soll.')
  return { platform, school }
}

const days = ['Montag', 'Dienstag', 'Mittwoch', 'Donnerstag', 'Freitag']

/** Records of a kind, by name. */
function namesOf({ timetable, people, grades }: Platform, school: number, kind: string): string[] {
  const own = <Row extends { school_id: number }>(rows: Row[]) => rows.filter(({ school_id }) => school_id === school)
  if (kind === 'teacher')
    return own(people)
      .filter(({ type }) => type === 'TEACHER')
      .map(({ firstname, lastname }) => `${firstname} ${lastname}`)
  if (kind === 'subject') return own(timetable.subjects).map(({ name }) => name)
  // The first class stands for the whole course, even if several classes share it.
  const titleOf = ({ subject, grade_ids }: Course) =>
    `${subject.name} ${grades.find(({ id }) => id === grade_ids[0])?.name ?? ''}`
  if (kind === 'course') return own(timetable.courses).map(titleOf)
  // What was not caught above ends here, so 'substitution' gets the names of lessons as well.
  // Weekdays count from 1 for Monday, hence the minus one.
  return timetable.lessons
    .filter(({ course }) => course.school_id === school)
    .map(({ course, weekday, hour }) => `${titleOf(course)}, ${days[weekday - 1]}, ${hour}. Stunde`)
}

async function save(c: Request) {
  const { platform, plans } = plansIn(c)
  const { force, changes } = await fieldsOf(c)
  const sent = objects(changes)
  // The stored list is rebuilt from these rows, so leaving out a row with deleted_at is what
  // deletes the period.
  const left = sent.filter(({ deleted_at }) => !deleted_at)
  // Each pair is compared once. Both ends belong to a period: one that ends on '2026-01-31'
  // overlaps one that begins on that day. Dates are compared as strings, so they must share one
  // sortable format.
  const overlap = left.some((one, index) =>
    left
      .slice(index + 1)
      .some(
        (other) => text(one['begins_at']) <= text(other['ends_at']) && text(one['ends_at']) >= text(other['begins_at']),
      ),
  )
  // The flag invalid tells the two kinds of refusal apart: true for periods that cannot be stored
  // as they are, false for a change that goes through when sent again with force.
  const refused = (message: string, invalid: boolean) =>
    c.json({ ...reply({ getDiff: difference(), invalid }, [message]) }, 422)
  if (overlap) return refused('Zwei Perioden überschneiden sich.', true)
  if (left.some((one) => text(one['ends_at']) <= text(one['begins_at'])))
    return refused('Eine Periode endet, bevor sie beginnt.', true)
  // A missing or unknown group becomes null, which is a period without a timetable.
  const groupOf = (row: Record<string, unknown>) =>
    plans.groups.find(({ id }) => id === Number(row['upload_group_id'])) ?? null
  // What counts is another group on a period that has already begun. A new row has no stored
  // period and passes.
  const changesPast = left.some((row) => {
    const before = plans.periods.find(({ id }) => id === Number(row['id']))
    return before && before.begins_at <= now() && groupOf(row)?.id !== before.upload_group?.id
  })
  if (changesPast && !force) return refused('Das ändert auch Stunden, die schon vorbei sind.', false)
  // The sent order becomes the stored order. A known period keeps its id and meta; a new one gets
  // a fresh id and its position as name, so the third row is called '3'.
  plans.periods = left.map((row, index): PlanPeriod => {
    const before = plans.periods.find(({ id }) => id === Number(row['id']))
    return {
      id: before?.id ?? platform.nextId(),
      begins_at: text(row['begins_at']),
      ends_at: text(row['ends_at']),
      upload_group: groupOf(row),
      updated_at: now().slice(0, 19),
      meta: before?.meta ?? { displayname: String(index + 1) },
    }
  })
  // As soon as a saved period uses the pending group, nothing is pending any more. This compares
  // objects, so pending has to be an element of groups.
  if (plans.periods.some(({ upload_group }) => upload_group && upload_group === plans.pending)) plans.pending = null
  return c.json(reply({ periods: plans.periods }, [], ['Die Perioden sind gespeichert.']))
}

/** Which timetable holds in which part of a school year. */
export default new Hono<Sandbox>()
  .get('/timetables/:timetable{[0-9]+}/years/:year/periods', (c) =>
    c.json(reply({ periods: plansIn(c).plans.periods })),
  )
  .put('/timetables/:timetable{[0-9]+}/years/:year/periods', save)
  .get('/timetables/:timetable{[0-9]+}/years/:year/uploads/groups', (c) =>
    page(c, [...plansIn(c).plans.groups].reverse(), (group) => group),
  )
  .get('/timetables/:timetable{[0-9]+}/years/:year/periods/get-diff', (c) => c.json(reply(compared(c) && difference())))
  .get('/timetables/:timetable{[0-9]+}/years/:year/periods/entity-diff', (c) => {
    const { platform, school } = compared(c)
    const kind = c.req.query('entity') ?? ''
    const [added, deleted, changed] = kinds[kind] ?? refuse(422, 'Diese Daten gibt es im Stundenplan nicht.')
    // For lessons the first 12 names count as added, the next 9 as deleted and the next 13 as
    // changed. A school with fewer names gets a shorter list, and the last kinds come up short
    // first.
    const rows = namesOf(platform, school.id, kind)
      .slice(0, added + deleted + changed)
      .map((displayname, index) => ({
        status: index < added ? 'added' : index < added + deleted ? 'deleted' : 'changed',
        meta: { displayname },
      }))
    return page(c, rows, (row) => row)
  })
