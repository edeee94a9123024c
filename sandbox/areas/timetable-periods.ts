import { Hono } from 'hono'
import { schoolYearsOf } from '../records/school.ts'
import { plansOf, type PlanPeriod } from '../records/timetable-periods.ts'
import { caller, fieldsOf, objects, one, page, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { now } from '../times.ts'

function plansIn(c: Request) {
  const { platform } = c.var
  const { can, school_id } = caller(c)
  const school = one(c, platform.schools, 'timetable', 'Diesen Stundenplan gibt es nicht.')
  if (!can['manage-kivo'] && !(can['manage-users'] && school_id === school.id))
    refuse(403, 'Das sieht nur, wer die Schule verwaltet.')
  const year = one(c, schoolYearsOf(school), 'year', 'Dieses Schuljahr gibt es nicht.')
  return { platform, school, plans: plansOf(platform, year) }
}

const kinds = { lesson: 34, course: 3, teacher: 2, grade: 0, subject: 1, bookable: 0, substitution: 5 }

/** How a plan that came differs from the one that holds. What is in the past already is a conflict. */
const difference = () =>
  Object.fromEntries(
    Object.entries(kinds).map(([type, total]) => {
      const added = Math.ceil(total / 3)
      const deleted = Math.floor(total / 4)
      return [type, { type, total, added, deleted, changed: total - added - deleted, conflicting: type === 'lesson' }]
    }),
  )

async function save(c: Request) {
  const { platform, plans } = plansIn(c)
  const { force, changes } = await fieldsOf(c)
  const sent = objects(changes)
  const left = sent.filter(({ deleted_at }) => !deleted_at)
  const overlap = left.some((one, index) =>
    left
      .slice(index + 1)
      .some(
        (other) => text(one['begins_at']) <= text(other['ends_at']) && text(one['ends_at']) >= text(other['begins_at']),
      ),
  )
  const refused = (message: string, invalid: boolean) =>
    c.json({ ...reply({ getDiff: difference(), invalid }, [message]) }, 422)
  if (overlap) return refused('Zwei Zeiträume überschneiden sich.', true)
  if (left.some((one) => text(one['ends_at']) <= text(one['begins_at'])))
    return refused('Ein Zeitraum endet, bevor er beginnt.', true)
  const groupOf = (row: Record<string, unknown>) =>
    plans.groups.find(({ id }) => id === Number(row['upload_group_id'])) ?? null
  const changesPast = left.some((row) => {
    const before = plans.periods.find(({ id }) => id === Number(row['id']))
    return before && before.begins_at <= now() && groupOf(row)?.id !== before.upload_group?.id
  })
  if (changesPast && !force) return refused('Das ändert auch Stunden, die schon vorbei sind.', false)
  plans.periods = left.map((row): PlanPeriod => {
    const before = plans.periods.find(({ id }) => id === Number(row['id']))
    const number = left.indexOf(row) + 1
    return {
      id: before?.id ?? platform.nextId(),
      begins_at: text(row['begins_at']),
      ends_at: text(row['ends_at']),
      upload_group: groupOf(row),
      updated_at: now().slice(0, 19),
      meta: before?.meta ?? { displayname: `Zeitraum ${number}` },
    }
  })
  if (plans.periods.some(({ upload_group }) => upload_group && upload_group === plans.pending)) plans.pending = null
  return c.json(reply({ periods: plans.periods }, [], ['Die Zeiträume sind gespeichert.']))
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
  .get('/timetables/:timetable{[0-9]+}/years/:year/periods/get-diff', (c) => c.json(reply(plansIn(c) && difference())))
  .get('/timetables/:timetable{[0-9]+}/years/:year/periods/entity-diff', (c) => {
    plansIn(c)
    const { total = 0, added = 0, deleted = 0 } = difference()[c.req.query('entity') ?? ''] ?? {}
    const rows = Array.from({ length: total }, (_, index) => ({
      status: index < added ? 'added' : index < added + deleted ? 'deleted' : 'changed',
      meta: { displayname: `Eintrag ${index + 1}` },
    }))
    return page(c, rows, (row) => row)
  })
