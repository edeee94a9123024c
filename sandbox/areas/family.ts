/*
 * Connects parents with their children and lets parents complete the registration of a child. A
 * link is stored only on the parent, as an entry in children with the id and the relation, so
 * every route that adds, changes or removes one edits the parent's list. The usual path is to
 * check a code, add the child and then name the relation. childOf resolves the child for all three
 * steps.
 */
import { Hono } from 'hono'
import { inCare, owner } from '../access.ts'
import { gradeRecord, gradesOf } from '../records/grade.ts'
import { childrenOf, parentsOf, userRecord, type Person } from '../records/person.ts'
import { newCode } from '../records/channel.ts'
import { caller, fieldsOf, refuse, reply, type Request, type Sandbox } from '../requests.ts'
import { plainCode } from './registration.ts'

const gradesFor = ({ var: { platform } }: Request, { school_id }: Person) =>
  gradesOf(platform, school_id).map(({ id }) => gradeRecord(platform, id)!)

/** The child that a parent names by its code, or by its id once they belong together. */
function childOf(c: Request, parent: Person, fields: Record<string, unknown>): Person {
  const { people } = c.var.platform
  // A code may be the child's own or the one made for its parents, and it is tried before the id.
  const code = plainCode(fields['code'])
  // The id may come under three names, of which the first present one counts. With none of them it
  // becomes NaN, which equals no id.
  const id = Number(fields['id'] ?? fields['user_id'] ?? fields['child_id'])
  // An id could name anybody, so it only counts for a child already linked to this parent, or for
  // a caller who manages users.
  const mayName = (child: Person) => parent.children.some((own) => own.id === child.id) || caller(c).can['manage-users']
  // Testing code first keeps an empty one from matching a person whose stored code is empty too.
  const child =
    people.find((person) => code && person.type === 'STUDENT' && [person.code, person.parent_code].includes(code)) ??
    people.find((person) => person.id === id && mayName(person))
  return child ?? refuse(404, 'Zu diesem Code gibt es kein Kind.')
}

const relatives = (c: Request) => {
  const person = inCare(c)
  const viewer = caller(c)
  const { platform } = c.var
  return c.json(reply([...childrenOf(platform, person, viewer), ...parentsOf(platform, person, viewer)]))
}

/** A child as its parent sees it, with the right to register it while that is open. */
const answer = (c: Request, parent: Person, child: Person) =>
  c.json(
    reply({
      ...childrenOf(c.var.platform, parent).find(({ id }) => id === child.id),
      code: child.code,
    }),
  )

export default new Hono<Sandbox>()
  .get('/users/:user/family', relatives)
  .post('/users/:user/childs/check-code', async (c) => {
    // Only looks the child up and links nothing. An ACTIVE child is reported as USED, any other
    // state as NEW.
    const child = childOf(c, owner(c), await fieldsOf(c))
    return c.json(
      reply({
        state: child.state === 'ACTIVE' ? 'USED' : 'NEW',
        user: userRecord(c.var.platform, child),
        grades: gradesFor(c, child),
      }),
    )
  })
  .post('/users/:user/childs', async (c) => {
    const parent = owner(c)
    const child = childOf(c, parent, await fieldsOf(c))
    // Adding the same child again changes nothing, so a request may be repeated. The relation
    // stays null until the PUT route below sets it.
    if (!parent.children.some(({ id }) => id === child.id)) parent.children.push({ id: child.id, relation: null })
    return answer(c, parent, child)
  })
  .put('/users/:user/childs', async (c) => {
    const parent = owner(c)
    const fields = await fieldsOf(c)
    const child = childOf(c, parent, fields)
    // The link has to exist already: a valid code finds the child here but doesn't connect it.
    const link =
      parent.children.find(({ id }) => id === child.id) ?? refuse(404, 'Dieses Kind gehört nicht zu diesem Account.')
    const { value } = (fields['family_relation'] ?? {}) as { value?: unknown }
    // A relation outside the three known ones is refused before the child's own data is touched.
    link.relation =
      ['MOTHER', 'FATHER', 'OTHER'].find((known) => known === value) ?? refuse(422, 'Es fehlt, wer das Kind anmeldet.')
    // Name and class can be changed here only while the child is PENDING. Blank names and a class
    // that is missing, 0 or not a number leave the old value in place.
    if (child.state === 'PENDING') {
      const { firstname, lastname, grade_id } = fields
      if (typeof firstname === 'string' && firstname.trim()) child.firstname = firstname.trim()
      if (typeof lastname === 'string' && lastname.trim()) child.lastname = lastname.trim()
      if (Number(grade_id)) child.grade_id = Number(grade_id)
    }
    return answer(c, parent, child)
  })
  .post('/users/:user/childs/remove', async (c) => {
    const parent = owner(c)
    const child_id = Number((await fieldsOf(c))['child_id'])
    // An id that isn't in the list leaves it as it was, and the request still succeeds.
    parent.children = parent.children.filter(({ id }) => id !== child_id)
    return c.json(reply(userRecord(c.var.platform, parent, caller(c))))
  })
  .post('/users/:user/parents/remove', async (c) => {
    const child = owner(c)
    const parent = c.var.platform.person(Number((await fieldsOf(c))['parent_id']))
    // The child holds no list of parents, so the link is cut on the parent's side. An unknown
    // parent_id is passed over.
    if (parent) parent.children = parent.children.filter(({ id }) => id !== child.id)
    return c.json(reply(userRecord(c.var.platform, child, caller(c))))
  })
  .post('/users/:user/childs/request-code', (c) => {
    const child = inCare(c)
    // Overwrites the earlier parent code, after which childOf no longer finds the child by the old
    // one.
    child.parent_code = newCode().toLowerCase()
    return c.json(reply({ ...userRecord(c.var.platform, child, caller(c)), code: child.parent_code }))
  })
  .get('/users/:user/parents/pending', (c) => {
    // The code is read from the person and not from the record in this list. The answer is null
    // when no parent is pending.
    const pending = parentsOf(c.var.platform, owner(c)).find(({ state }) => state === 'PENDING')
    const parent = c.var.platform.person(pending?.id)
    return c.json(reply(parent ? { id: parent.id, code: parent.code } : null))
  })
  .get('/users/:user/timetable/grade/available', (c) => {
    return c.json(reply(gradesFor(c, inCare(c))))
  })
