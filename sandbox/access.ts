import {
  channelRights,
  createMembership,
  membershipOf,
  overseenBy,
  type Channel,
  type Membership,
} from './records/channel.ts'
import type { Person } from './records/person.ts'
import { caller, one, refuse, type Request } from './requests.ts'
import { furnish } from './school/large.ts'

/** Whose things an address names. Nobody reaches those of others, but administrators do. */
export function owner(c: Request): Person {
  const person = caller(c)
  const named = c.req.param('user')
  if (named === 'self' || Number(named) === person.id) return person
  const other = c.var.platform.person(Number(named))
  const administers = person.can['manage-kivo'] || (person.can['manage-users'] && other?.school_id === person.school_id)
  return administers && other ? other : refuse(403, 'Das darf nur die Person selbst sehen.')
}

/** The same, where parents may look after their child too. */
export function inCare(c: Request): Person {
  const child = caller(c).children.find(({ id }) => id === Number(c.req.param('user')))
  return (child && c.var.platform.person(child.id)) ?? owner(c)
}

/** Each lets somebody into the part of the administration that it is about. */
const PARTS = ['view-timetable-planner', 'view-all-channels', 'manage-roles']

/**
 * The school of an address, for those who administer it: its own people, and the platform's staff. What all of its pages
 * need is also for who administers only a part.
 */
export function administered(c: Request, { isForAll = false } = {}) {
  const { platform } = c.var
  const person = caller(c)
  const school = one(c, platform.schools, 'school', 'Diese Schule gibt es nicht.')
  const isOwn =
    ['manage-users', ...(isForAll ? PARTS : [])].some((right) => person.can[right]) && person.school_id === school.id
  if (!isOwn && !person.can['manage-kivo']) refuse(403, 'Das sieht nur, wer die Schule verwaltet.')
  furnish(platform, school.id)
  return { platform, person, school }
}

function memberOf(c: Request, channel: Channel | undefined, instead?: (member: Person) => Membership | undefined) {
  const member = caller(c)
  const membership = channel && (membershipOf(channel, member) ?? instead?.(member))
  if (!channel || !membership) refuse(404, 'Diesen Chat gibt es nicht, oder er gehört anderen.')
  return { channel, member, membership }
}

/** The channel of an address, and who asks for it, who must belong to it or look after it. */
export function channelOf(c: Request) {
  const channel = c.var.platform.channels.find(({ id }) => id === Number(c.req.param('channel')))
  return memberOf(c, channel, (member) => (overseenBy(channel!, member) ? createMembership(member.id) : undefined))
}

/** The same for an address that names the chat of a channel. */
export const chatOf = (c: Request) =>
  memberOf(
    c,
    c.var.platform.channels.find(({ chat_id }) => chat_id === Number(c.req.param('chat'))),
  )

export type Right = keyof ReturnType<typeof channelRights>

/** Refuses who lacks a right in a channel. */
export function demand(right: Right, channel: Channel, member: Person): void {
  if (!channelRights(channel, member)[right]) refuse(403, 'Dazu fehlt in diesem Chat die Berechtigung.')
}
