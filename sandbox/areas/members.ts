/*
 * Decides who may write to whom and manages the members of channels: listing, adding, removing,
 * joining by code, leaving and founding. Routes for an existing channel take it from channelOf and
 * check the right with demand before they read or change anything. Ids sent by the client pass
 * through wanted when people are added or written to, so mayWrite holds there as well. Most
 * changes end in answer, which has to run after the members were changed because it reports their
 * new number.
 */
import { Hono } from 'hono'
import { channelOf, demand } from '../access.ts'
import { conversation, tell } from '../chat.ts'
import type { Platform } from '../platform.ts'
import {
  channelRecord,
  createChannel,
  createMembership,
  membershipOf,
  newCode,
  type Channel,
} from '../records/channel.ts'
import { displayname, personRow, type Person } from '../records/person.ts'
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
import { now } from '../times.ts'

/** Whom somebody may write to: teachers everybody, pupils their class and the teachers, parents the teachers. */
export const mayWrite = (person: Person) => (other: Person) =>
  other.id !== person.id &&
  other.state === 'ACTIVE' &&
  other.school_id === person.school_id &&
  (person.type === 'TEACHER' || other.type === 'TEACHER' || (!!person.grade_id && other.grade_id === person.grade_id))

/**
 * mayWrite(caller(c)) is worked out once and gives the test for each person. The search on the
 * name comes second, so it cannot widen the circle.
 */
const contacts = (c: Request) => {
  const found = c.var.platform.people.filter(mayWrite(caller(c))).filter((person) => matches(c, displayname(person)))
  found.sort((one, other) => one.lastname.localeCompare(other.lastname, 'de'))
  return page(c, found, personRow)
}

/**
 * Ids that are unknown or that the person may not write to are dropped without an error; callers
 * have to check for an empty result. Starting from platform.people also means that an id sent
 * twice yields one person.
 */
const wanted = (platform: Platform, person: Person, ids: unknown) =>
  platform.people.filter(mayWrite(person)).filter(({ id }) => numbers(ids).includes(id))

/** Answers with a channel whose members changed, and tells those who belong to it now. */
function answer(c: Request, channel: Channel, member: Person) {
  tell(c.var.platform, channel, 'channels.updated', (other) => {
    // The assertion relies on tell calling this only for members of the channel. Each of them gets
    // his own is_unread.
    const { is_unread } = membershipOf(channel, other)!
    return { channel: { id: channel.id, users_count: channel.members.length, meta: { is_unread } } }
  })
  return c.json(reply(channelRecord(c.var.platform, channel, member)))
}

function found(c: Request, founder: Person, details: Partial<Channel> & Pick<Channel, 'members'>) {
  const { platform } = c.var
  // The details come last so that they replace the defaults, such as the empty name.
  const fields = { name: '', created_at: now(), school_id: founder.school_id, ...details }
  // The channel has to be in platform.channels before answer announces it, or those who are told
  // could not look it up yet.
  const channel = createChannel(platform.nextId(), fields)
  platform.channels.push(channel)
  return answer(c, channel, founder)
}

export default new Hono<Sandbox>()
  .get('/users/contactable', contacts)
  .get('/users/channelrable', contacts)
  .get('/channels/:channel/users', (c) => {
    const { platform } = c.var
    const { channel, member } = channelOf(c)
    demand('view-users', channel, member)
    // The right to see members is checked above; the search then looks at the display name only.
    // Admins come first, because true counts as 1 and false as 0, and last names order the rest.
    const rows = channel.members
      .map(({ user_id, is_admin, method }) => ({ ...personRow(platform.person(user_id)!), is_admin, method }))
      .filter(({ meta }) => matches(c, meta.displayname))
      .sort((one, other) => Number(other.is_admin) - Number(one.is_admin) || one.lastname.localeCompare(other.lastname))
    // Only a request that names a page gets pages; others receive the whole list at once.
    return c.req.query('page') ? page(c, rows, (row) => row) : c.json(reply(rows))
  })
  .on('OPTIONS', '/channels/:channel/users', (c) => {
    const { channel, member } = channelOf(c)
    demand('view-users', channel, member)
    // This gives bare ids, under the same right as the full list.
    return c.json(reply(channel.members.map(({ user_id }) => user_id)))
  })
  .post('/channels/:channel/users/add', async (c) => {
    const { channel, member } = channelOf(c)
    demand('manage-users', channel, member)
    const people = wanted(c.var.platform, member, (await fieldsOf(c))['users'])
    // Somebody who already belongs is skipped. A second membership would count him twice, and a
    // replaced one would cost him his admin role.
    channel.members.push(
      ...people.filter((person) => !membershipOf(channel, person)).map(({ id }) => createMembership(id)),
    )
    return answer(c, channel, member)
  })
  .post('/channels/:channel/users/remove', async (c) => {
    const { channel, member } = channelOf(c)
    demand('manage-users', channel, member)
    const ids = numbers((await fieldsOf(c))['users'])
    // The caller's own membership stays even if his id was sent, for leaving has its own route and
    // its own right.
    channel.members = channel.members.filter(({ user_id }) => user_id === member.id || !ids.includes(user_id))
    return answer(c, channel, member)
  })
  .post('/channels/:channel/users/toggle-admin', async (c) => {
    const { channel, member } = channelOf(c)
    demand('manage-admins', channel, member)
    const { user, is_admin } = await fieldsOf(c)
    // The id may come as a number or as digits in a string.
    const membership = channel.members.find(({ user_id }) => user_id === Number(user))
    if (!membership) refuse(404, 'Diese Person gehört nicht zur Gruppe.')
    // Counts the admins apart from the one being changed. With admins A and B, B can lose the role
    // because A remains; after that A cannot, as the list is empty. Granting the role is not held
    // up by this.
    const others = channel.members.filter((other) => other.is_admin && other !== membership)
    if (!is_admin && !others.length) refuse(422, 'Die Gruppe braucht mindestens einen Admin.')
    membership.is_admin = Boolean(is_admin)
    return answer(c, channel, member)
  })
  .post('/channels/:channel/leave', (c) => {
    const { channel, member, membership } = channelOf(c)
    demand('leave', channel, member)
    // Memberships are compared by identity, so this relies on channelOf returning the very object
    // that is in channel.members. A copy would remove nobody.
    channel.members = channel.members.filter((other) => other !== membership)
    return c.json(reply(null))
  })
  .post('/channels/join-by-code', async (c) => {
    const person = caller(c)
    // A blank code must find nothing, which is why the search below tests code first. Codes also
    // work only within the caller's own school.
    const code = text((await fieldsOf(c))['code']).trim()
    const channel = c.var.platform.channels.find(
      (candidate) => code && candidate.code === code && candidate.school_id === person.school_id,
    )
    if (!channel) refuse(404, 'Zu diesem Code gibt es keine Gruppe.')
    // Entering the code again changes nothing for a member and still answers with the channel.
    if (!membershipOf(channel, person)) channel.members.push(createMembership(person.id, { method: 'JOINED' }))
    return answer(c, channel, person)
  })
  .post('/channels/start', async (c) => {
    const person = caller(c)
    if (!person.can['create-channel']) refuse(403, 'Gruppen anlegen dürfen hier nur andere.')
    const { name, users, is_public } = await fieldsOf(c)
    // Filtering comes before the check for members, so a request that names only people out of
    // reach is refused like one without any.
    const people = wanted(c.var.platform, person, users)
    if (text(name).trim().length < 2 || !people.length) refuse(422, 'Eine Gruppe braucht einen Namen und Mitglieder.')
    // The founder is the only admin at first. He cannot appear twice, since mayWrite leaves out
    // the person himself.
    return found(c, person, {
      name: text(name).trim(),
      is_public: Boolean(is_public),
      code: newCode(),
      members: [createMembership(person.id, { is_admin: true }), ...people.map(({ id }) => createMembership(id))],
    })
  })
  .post('/channels/start-conversation', async (c) => {
    const person = caller(c)
    // wanted expects a list, so the single id is wrapped in one. If the person is out of reach,
    // partner is undefined and the request is refused below.
    const [partner] = wanted(c.var.platform, person, [(await fieldsOf(c))['user_id']])
    if (!partner || !person.can['create-conversation']) refuse(403, 'Diese Person bekommt keine Nachrichten von hier.')
    return answer(c, conversation(c.var.platform, person, partner), person)
  })
