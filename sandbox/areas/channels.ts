/*
 * Lists channels and changes their settings. Two helpers build most of the lists: one for the
 * channels a person belongs to, one for the groups or people that can be chosen as recipients. Two
 * others make the changes: change alters the channel for everybody and tells its members, while
 * changeOwn alters only the caller's membership. Rights are demanded in the routes before change
 * is called, since change itself asks for none.
 */
import { Hono } from 'hono'
import { channelOf, demand, owner, type Right } from '../access.ts'
import { post, tell } from '../chat.ts'
import {
  channelRecord,
  membershipOf,
  nameFor,
  newCode,
  unreadMessages,
  type Channel,
  type Membership,
} from '../records/channel.ts'
import { caller, fieldsOf, matches, page, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { displayname, personRow, type Person } from '../records/person.ts'
import { mayWrite } from './members.ts'
import { later, now, SECOND } from '../times.ts'

/**
 * A channel without any activity counts from its creation, so a new one does not sink to the end
 * of the list.
 */
const latestOf = ({ activity_at, created_at }: Channel) => activity_at ?? created_at
const latestFirst = (one: Channel, other: Channel) =>
  latestOf(other).localeCompare(latestOf(one)) || other.updated_at.localeCompare(one.updated_at)

/** Lists the channels of a person, those that he pinned first. */
function list(c: Request, isWanted: (channel: Channel, membership: Membership) => unknown) {
  const person = owner(c)
  const { platform } = c.var
  const own = (channel: Channel) => membershipOf(channel, person)
  const wanted = platform.channels.filter((channel) => {
    const membership = own(channel)
    return (
      !['GLOBAL', 'PERSONAL'].includes(channel.type) &&
      membership &&
      isWanted(channel, membership) &&
      matches(c, nameFor(platform, channel, person))
    )
  })
  // Pinned counts as 1 and others as 0, so a pinned channel comes before one that is not. For two
  // of the same kind the difference is 0, and the latest activity decides. The filter has kept
  // only channels with a membership, which the exclamation marks rely on.
  wanted.sort((one, other) => Number(own(other)!.is_pinned) - Number(own(one)!.is_pinned) || latestFirst(one, other))
  return page(c, wanted, (channel) => channelRecord(platform, channel, person))
}

/** Groups or people of one kind, each with its kind around it. */
function recipients(c: Request, isWanted: (person: Person) => boolean, isOffered: (channel: Channel) => unknown) {
  const { platform } = c.var
  const person = caller(c)
  const { type, target } = c.req.query()
  // People and groups are never mixed: this target ends the function here, and every other one
  // searches the groups.
  if (target === 'users') {
    const people = platform.people.filter((other) => isWanted(other) && matches(c, displayname(other)))
    return page(c, people, (other) => ({ type: 'User', entity: personRow(other) }), 30)
  }
  const targets = target?.split('|')
  // The type may be sent in small letters. Several targets are joined by a bar, and a channel
  // without a target is compared as an empty string.
  const groups = platform.channels.filter(
    (channel) =>
      isOffered(channel) &&
      !['CHAT', 'PERSONAL'].includes(channel.type) &&
      (!type || channel.type === type.toUpperCase()) &&
      (!targets || targets.includes(channel.target ?? '')) &&
      matches(c, channel.name),
  )
  // German rules put Ä next to A, where a plain comparison would put it behind Z.
  groups.sort((one, other) => one.name.localeCompare(other.name, 'de'))
  return page(c, groups, (channel) => ({ type: 'Channel', entity: channelRecord(platform, channel, person) }), 30)
}

/** Changes a channel, answers with it and tells its members what is new. */
function change(c: Request, fields: Partial<Channel>) {
  const { platform } = c.var
  const { channel, member } = channelOf(c)
  Object.assign(channel, fields, { updated_at: now() })
  // The message is made for each member separately, because is_unread differs from one to the
  // next. Beyond that it carries only the fields that were changed.
  tell(platform, channel, 'channels.updated', (other) => {
    const { is_unread } = membershipOf(channel, other)!
    return { channel: { id: channel.id, ...fields, meta: { is_unread } } }
  })
  return c.json(reply(channelRecord(platform, channel, member)))
}

/** Changes what a member has made of a channel for himself. */
function changeOwn(c: Request, fields: Partial<Membership>) {
  // Neither updated_at nor the other members notice anything of this. With empty fields nothing
  // changes at all, which is how the GET of a single channel uses it.
  const { channel, member, membership } = channelOf(c)
  Object.assign(membership, fields)
  return c.json(reply(channelRecord(c.var.platform, channel, member)))
}

/** A switch such as PUT /channels/12/state with `is_disabled`. */
const toggle = (right: Right, field: keyof Channel) => async (c: Request) => {
  // The name of the field serves twice, for reading the request and for changing the channel. If
  // the request lacks it, the value becomes false.
  const { channel, member } = channelOf(c)
  demand(right, channel, member)
  return change(c, { [field]: Boolean((await fieldsOf(c))[field]) })
}

export default new Hono<Sandbox>()
  .get('/users/:user/channels/chats', (c) => {
    const { with_archived, only_unread, only_inactive } = c.req.query()
    // The conditions add up. A chat counts as unread if its membership is marked so or if it has
    // unread messages; the mark alone is enough.
    return list(
      c,
      (channel, membership) =>
        (with_archived || !membership.is_archived) &&
        (!only_unread || membership.is_unread || unreadMessages(channel, membership).length) &&
        (!only_inactive || !channel.activity_at),
    )
  })
  .get('/users/:user/channels', (c) =>
    list(c, ({ type }) => type !== 'CHAT' || c.req.query('hide_conversations') !== 'true'),
  )
  .get('/users/:user/channels/archived', (c) => list(c, (_, membership) => membership.is_archived))
  .get('/users/:user/channels/muted', (c) => list(c, (_, membership) => membership.is_muted))
  .get('/users/:user/channels/disabled', (c) => list(c, (channel) => channel.is_disabled))
  .get('/users/self/channels/postable', (c) => {
    const person = caller(c)
    // People are offered if the caller may write to them, groups only if he is an admin there.
    return recipients(c, mayWrite(person), (channel) => membershipOf(channel, person)?.is_admin)
  })
  .get('/channels', (c) => {
    const { can, school_id } = caller(c)
    if (!can['view-all-channels'] && !can['manage-kivo']) refuse(403, 'Alle Gruppen sieht nur die Schulverwaltung.')
    // Asks only for a school_id, so that the same check serves for people and for channels.
    const isOwn = (row: { school_id: number }) => row.school_id === school_id
    return recipients(c, isOwn, (channel) => isOwn(channel) && (c.req.query('with_disabled') || !channel.is_disabled))
  })
  .get('/schools/:school/channels', (c) => {
    const { platform } = c.var
    const person = caller(c)
    if (!person.can['manage-users']) refuse(403, 'Alle Gruppen sieht nur die Schulverwaltung.')
    const groups = platform.channels.filter(
      ({ type, school_id, name }) =>
        !['CHAT', 'PERSONAL'].includes(type) && school_id === person.school_id && matches(c, name),
    )
    // Sorts the filtered copy, so the order in platform.channels is not touched.
    return page(c, groups.sort(latestFirst), (channel) => channelRecord(platform, channel, person))
  })
  .get('/channels/:channel{[0-9]+}', (c) => changeOwn(c, {}))
  .put('/channels/:channel{[0-9]+}', async (c) => {
    const { channel, member } = channelOf(c)
    demand('update', channel, member)
    const name = text((await fieldsOf(c))['name']).trim()
    // The length is checked after trimming, so spaces do not count towards it.
    if (name.length < 2 || name.length > 120) refuse(422, 'Der Name braucht 2 bis 120 Zeichen.')
    return change(c, { name })
  })
  .get('/channels/:channel/metrics', (c) => {
    const { channel } = channelOf(c)
    // Files have no channel id; what ties them to the channel is their common cloud_id.
    const files = c.var.platform.files.filter(({ cloud_id }) => cloud_id === channel.cloud_id)
    return c.json(reply({ messages_count: channel.messages.length, files_count: files.length, news_count: 0 }))
  })
  .put('/channels/:channel/state', toggle('toggle-state', 'is_disabled'))
  .put('/channels/:channel/leavable', toggle('update', 'is_leavable'))
  .put('/channels/:channel/memberlist', toggle('toggle-memberlist', 'is_hidden_memberlist'))
  .put('/channels/:channel/mute', async (c) => changeOwn(c, { is_muted: Boolean((await fieldsOf(c))['is_muted']) }))
  .put('/channels/:channel/code', (c) => {
    const { channel, member } = channelOf(c)
    demand('update', channel, member)
    // The new code replaces the old one, and change passes it on to the members.
    return change(c, { code: newCode() })
  })
  .put('/channels/:channel/oneway', async (c) => {
    const { platform } = c.var
    const { channel, member } = channelOf(c)
    demand('toggle-twoway', channel, member)
    const { is_twoway, interval } = await fieldsOf(c)
    // An interval counts only while the channel is opened in both directions: 3600 lets it expire
    // after an hour. Without a usable interval the value is 0, and then there is no expiry.
    const seconds = is_twoway ? Number(interval) || 0 : 0
    const twoway_expires_at = seconds ? later(seconds * SECOND) : null
    // The answer is made before the hint is posted, so it shows the channel as it was without the
    // hint.
    const answer = change(c, { is_twoway: Boolean(is_twoway), twoway_expires_at })
    // The hint is named after the opposite setting: switching two-way on means that one-way is
    // disabled.
    post(platform, channel, member, is_twoway ? 'oneway.disabled' : 'oneway.enabled', { type: 'HINT' })
    return answer
  })
  .post('/channels/:channel/archive', (c) => changeOwn(c, { is_archived: true }))
  .post('/channels/:channel/unarchive', (c) => changeOwn(c, { is_archived: false }))
  .post('/channels/:channel/clear-messages', (c) => {
    const { channel, member } = channelOf(c)
    demand('delete-message-history', channel, member)
    // Empties the array in place, so everything that refers to it sees the messages gone.
    channel.messages.length = 0
    return c.json(reply(null))
  })
