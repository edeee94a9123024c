/*
 * Lets administrators add, change and remove the categories of absence, and counts what a pupil
 * has missed. Categories and absences sit together in one store per platform, which the handlers
 * change in place, so later requests see the result. The statistics lay the pupil's absences over
 * the lessons of his class, day by day, and compare times as text.
 */
import { Hono } from 'hono'
import { absencesOf, type Absence } from '../records/absence.ts'
import { gradeEnrolmentId } from '../records/enrolment.ts'
import { gradeRecord } from '../records/grade.ts'
import { holidaysOf, schoolDays } from '../records/holiday.ts'
import { personRow } from '../records/person.ts'
import { schoolYearsOf } from '../records/school.ts'
import { caller, fieldsOf, one, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { periodOf } from '../school/timetable.ts'
import { moment, now } from '../times.ts'

const STATES = ['EXCUSED', 'PENDING', 'UNEXCUSED']

function editor(c: Request) {
  const person = caller(c)
  if (!person.can['manage-users'] && !person.can['manage-kivo']) refuse(403, 'Kategorien ändert die Schulverwaltung.')
  return { person, kept: absencesOf(c.var.platform) }
}

/**
 * Goes through editor, so whoever looks up a category this way has already been checked for the
 * right to change it; the handlers for PUT and DELETE rely on that.
 */
const typeOf = (c: Request) => one(c, editor(c).kept.types, 'type', 'Diese Kategorie gibt es nicht mehr.')

/** Into a category with a single type none can be put. */
async function changesFrom(c: Request, present?: string) {
  const fields = await fieldsOf(c)
  const [name, category, state] = ['name', 'category', 'state'].map((field) => text(fields[field]).trim())
  if (!name) refuse(422, 'Die Kategorie braucht einen Namen.')
  // The present category is accepted besides the three that can be chosen, so a type in another
  // one can still be renamed. A new type has no present category and must take one of the three.
  if (![present, 'sick', 'late', 'leaving'].includes(category!)) refuse(422, 'Diese Gruppe gibt es nicht.')
  // Copied only if the request contains them: a change leaves the others as they were, and a new
  // type keeps its defaults.
  const flags = ['is_public', 'is_statistical', 'is_choosable_excuser_only'] as const
  return {
    name,
    category: category!,
    state: STATES.includes(state!) ? state! : 'PENDING',
    meta: { name, description: '' },
    ...Object.fromEntries(flags.filter((flag) => flag in fields).map((flag) => [flag, Boolean(fields[flag])])),
    updated_at: now(),
  }
}

const nothing = {
  whole_lessons_missed_count: 0,
  whole_day_missed_count: 0,
  partial_day_missed_count: 0,
  days_missed_count: 0,
  whole_lessons_missed_on_partly_days_count: 0,
  partial_lessons_missed_count: 0,
}

/** How much of his lessons a pupil has missed between two days. */
function statistics(c: Request) {
  const { platform } = c.var
  const viewer = caller(c)
  const pupil = one(c, platform.people, 'user', 'Diese Person gibt es nicht.')
  const isFamily = viewer.id === pupil.id || viewer.children.some(({ id }) => id === pupil.id)
  if (viewer.type !== 'TEACHER' && !isFamily) refuse(403, 'Das sehen nur die Lehrkräfte und die Familie.')
  const year = schoolYearsOf(platform.schools.find(({ id }) => id === pupil.school_id)!).at(-1)!
  const today = now().slice(0, 10)
  const { begins_at = year.begins_at, ends_at = today, absence_type } = c.req.query()
  // Dates written year first sort by time as text, so this takes the earlier day: asked up to the
  // 31st on the 5th, it stops at the 5th.
  const last = [ends_at.slice(0, 10), today].sort()[0]!
  // "3||5" becomes 3 and 5. If nothing is left, the filter below lets every type through.
  const wanted = absence_type?.split('|').filter(Boolean)
  const { absences, types } = absencesOf(platform)
  const own = absences.filter(({ user_id, deleted_at, type_id }) => {
    const isCounted = types.find(({ id }) => id === type_id)?.is_statistical
    return user_id === pupil.id && !deleted_at && isCounted && (!wanted?.length || wanted.includes(String(type_id)))
  })
  const lessons = platform.timetable.lessons.filter(({ course }) => course.grade_ids.includes(pupil.grade_id ?? 0))
  const days = [...schoolDays(begins_at.slice(0, 10), last, holidaysOf(platform))].map((date) =>
    lessons
      .filter(({ weekday }) => weekday === date.getDay())
      .map((lesson) => {
        const { begins, ends } = periodOf(platform.timetable, lesson)
        // The minutes since midnight run over into hours, so 475 gives 7:55. The date is copied
        // first because setHours changes it, and it serves for the other lessons of the day too.
        const at = (minutes: number) => moment(new Date(new Date(date).setHours(0, minutes, 0, 0))).slice(0, 19)
        return { from: at(begins), to: at(ends) }
      }),
  )

  const count = (counted: Absence[]) => {
    const sum = { ...nothing }
    for (const day of days) {
      // A single absence has to cover the lesson; two that cover it only together make it partly
      // missed.
      const whole = day.filter(({ from, to }) =>
        counted.some((one) => one.begins_at <= from && one.ends_at >= to),
      ).length
      // Strict comparison: an absence that ends just as the lesson begins does not touch it.
      const touched = day.filter(({ from, to }) =>
        counted.some((one) => one.begins_at < to && one.ends_at > from),
      ).length
      // Without this a day with no lessons would count as wholly missed, since 0 of 0 are covered.
      if (!touched) continue
      // With six lessons, four covered and a fifth touched, this is a partial day: four whole
      // lessons, the same four on a partly missed day, and 5 - 4 = 1 partial lesson.
      const isWhole = whole === day.length
      sum.days_missed_count++
      sum[isWhole ? 'whole_day_missed_count' : 'partial_day_missed_count']++
      sum.whole_lessons_missed_count += whole
      if (!isWhole) sum.whole_lessons_missed_on_partly_days_count += whole
      sum.partial_lessons_missed_count += touched - whole
    }
    return sum
  }
  // PENDING is not excused and so falls under UNEXCUSED. A day with an absence of both kinds is
  // one missed day in SUM but one in each of the others, so these need not add up.
  const isExcused = ({ type_id }: Absence) => types.find(({ id }) => id === type_id)?.state === 'EXCUSED'
  const grade = gradeRecord(platform, pupil.grade_id)
  return c.json(
    reply({
      SUM: count(own),
      EXCUSED: count(own.filter(isExcused)),
      UNEXCUSED: count(own.filter((absence) => !isExcused(absence))),
      gradeEnrollments: [{ id: gradeEnrolmentId(pupil), created_at: `${year.begins_at} 08:00:00`, grade }],
      whole_day_available: days.length,
      whole_lesson_available: days.flat().length,
    }),
  )
}

/** Why somebody can be missing, and what that adds up to. */
export default new Hono<Sandbox>()
  .post('/classbooks/:classbook/absences/types', async (c) => {
    const { person, kept } = editor(c)
    const fields = await changesFrom(c)
    const flags = { is_public: false, is_statistical: true, is_choosable_excuser_only: false }
    const type = { ...flags, ...fields, id: c.var.platform.nextId(), key: null, user: personRow(person) }
    kept.types.push(type)
    return c.json(reply(type))
  })
  .put('/classbooks/:classbook/absences/types/:type', async (c) => {
    const type = typeOf(c)
    // Other types with a key can be changed here, though not deleted below.
    if (type.key === 'missing') refuse(422, 'Diese Kategorie bleibt, wie sie ist.')
    // The fields are checked before anything is assigned, so a refused request leaves the type
    // untouched.
    return c.json(reply(Object.assign(type, await changesFrom(c, type.category))))
  })
  .delete('/classbooks/:classbook/absences/types/:type', (c) => {
    const type = typeOf(c)
    const kept = absencesOf(c.var.platform)
    if (type.key) refuse(422, 'Diese Kategorie gehört zur Plattform und bleibt.')
    // Replaces the list within the shared store, so the type is gone for later requests; its
    // absences move to type 1 and do not point to nothing.
    kept.types = kept.types.filter((other) => other !== type)
    // what had it is open again
    for (const absence of kept.absences) if (absence.type_id === type.id) absence.type_id = 1
    return c.json(reply(null))
  })
  .get('/classbooks/:classbook/users/:user/statistics', statistics)
