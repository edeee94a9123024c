/*
 * Keeps what a user is at school: the classes a teacher leads, the initials in the timetable, and
 * the school itself. The lists of led classes sit in platform state under the person's id, while
 * initials and school are written straight onto the person. Changes go through owner, whereas
 * reading the led classes goes through inCare. After a change the answer is built anew from what
 * was stored, so it shows what was really kept.
 */
import { Hono } from 'hono'
import { inCare, owner } from '../access.ts'
import type { Platform } from '../platform.ts'
import { gradeRecord, gradesOf } from '../records/grade.ts'
import { shortName, userRecord, type Person } from '../records/person.ts'
import { caller, fieldsOf, numbers, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { state } from '../state.ts'

/** The classes that teachers lead and help to lead. The class 7b is Anna's. */
const teachingOf = state(() => new Map([[7, { grades: [10], co_grades: [] as number[] }]]))

/**
 * Somebody without an entry gets two empty lists, and an id for which gradeRecord finds nothing
 * drops out through the flatMap.
 */
function teachingRecord(platform: Platform, { id }: Person) {
  const { grades, co_grades } = teachingOf(platform).get(id) ?? { grades: [], co_grades: [] }
  const records = (ids: number[]) => ids.flatMap((grade) => gradeRecord(platform, grade) ?? [])
  return { grades: records(grades), co_grades: records(co_grades) }
}

/**
 * Builds the handler for one of the two lists. The computed key replaces just that list, and the
 * other one is carried over from the earlier entry.
 */
const teach = (list: 'grades' | 'co_grades') => async (c: Request) => {
  const { platform } = c.var
  const person = owner(c)
  if (person.type !== 'TEACHER') refuse(422, 'Klassen leiten nur Lehrkräfte.')
  const known = gradesOf(platform, person.school_id).map(({ id }) => id)
  // Ids that are not among the classes of the person's school are dropped silently, so the answer
  // may hold fewer classes than were sent.
  const ids = numbers((await fieldsOf(c))[list]).filter((id) => known.includes(id))
  const before = teachingOf(platform).get(person.id) ?? { grades: [], co_grades: [] }
  teachingOf(platform).set(person.id, { ...before, [list]: ids })
  return c.json(reply(teachingRecord(platform, person)))
}

/** Initials in the timetable that nobody has taken yet, and one's own. */
const freeShortcuts = (platform: Platform, person: Person) => {
  // Initials count as taken only within the same school, and one's own never block oneself.
  const taken = platform.people
    .filter((other) => other !== person && other.school_id === person.school_id && other.shortcut_id)
    .map(shortName)
  // The own entry comes first and has the id 9000 as long as no shortcut is stored.
  const own = { id: person.shortcut_id ?? 9000, name: shortName(person) }
  const others = ['ALT', 'BER', 'BRG', 'NEU', 'SOM', 'TIM'].map((name, index) => ({ id: 9001 + index, name }))
  // With BER as one's own initials, the BER of the fixed list is left out, so it is offered once
  // and under one's own id. Empty names are not offered.
  return [own, ...others.filter(({ name }) => name !== own.name)].filter(({ name }) => name && !taken.includes(name))
}

/** What people are at their school. */
export default new Hono<Sandbox>()
  .get('/users/:user/teaching', (c) => c.json(reply(teachingRecord(c.var.platform, inCare(c)))))
  .put('/users/:user/teaching', teach('grades'))
  .put('/users/:user/teaching/co', teach('co_grades'))
  .get('/users/:user/shortcut/available', (c) => c.json(reply({ shortcuts: freeShortcuts(c.var.platform, owner(c)) })))
  .put('/users/:user/shortcut', async (c) => {
    const { platform } = c.var
    const person = owner(c)
    const { shortcut } = await fieldsOf(c)
    // The shortcut may be sent as an id or as a name. An empty one finds nothing and is no error:
    // it clears shortcut_id below and leaves the initials as they were.
    const wanted = freeShortcuts(platform, person).find(({ id, name }) => id === Number(shortcut) || name === shortcut)
    if (shortcut && !wanted) refuse(422, 'Dieses Kürzel ist schon vergeben.')
    person.shortcut_id = wanted?.id ?? null
    if (wanted) person.initials = wanted.name
    return c.json(reply(userRecord(platform, person, caller(c))))
  })
  .put('/users/:user/move-school', async (c) => {
    const { platform } = c.var
    const person = owner(c)
    const slink = text((await fieldsOf(c))['slink'])
      .trim()
      .toLowerCase()
    const school = platform.schools.find((candidate) => candidate.slink === slink)
    if (!school) refuse(422, 'Diese Schule gibt es nicht.')
    if (!caller(c).can['manage-users'] && !caller(c).can['manage-kivo'])
      refuse(403, 'Das darf nur die Schulverwaltung.')
    // Class and shortcut belong to the old school, so they are cleared in the same step as the
    // move.
    Object.assign(person, { school_id: school.id, grade_id: null, shortcut_id: null })
    return c.json(reply(userRecord(platform, person, caller(c))))
  })
  .get('/misc/users/:user/misc/fujitsu-sso', (c) => {
    const { uuid } = owner(c)
    return c.json(reply({ uri: `${c.var.platform.origin}/sandbox/portal?user=${uuid}` }))
  })
