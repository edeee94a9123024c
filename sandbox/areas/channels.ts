import { Hono } from 'hono'
import { unreadCount } from '../chat.ts'
import { channelRecord, membershipOf, nameFor, unreadMessages, type Channel } from '../records/channel.ts'
import type { Person } from '../records/person.ts'
import { caller, matches, page, refuse, reply, type Request, type Sandbox } from '../requests.ts'

/** A channel of an address, and who asks for it, who must belong to it. */
function channelOf(c: Request) {
  const member = caller(c)
  const channel = c.var.platform.channels.find(({ id }) => id === Number(c.req.param('channel')))
  const membership = channel && membershipOf(channel, member)
  if (!channel || !membership) refuse(404, 'Diesen Kanal gibt es nicht.')
  return { channel, member, membership }
}

/** Whose things an address names. Nobody reads those of others. */
function owner(c: Request): Person {
  const person = caller(c)
  const id = c.req.param('user')
  return id === 'self' || Number(id) === person.id ? person : refuse(403, 'Das darf nur die Person selbst sehen.')
}

const latestFirst = (one: Channel, other: Channel) =>
  (other.activity_at ?? '').localeCompare(one.activity_at ?? '') || other.updated_at.localeCompare(one.updated_at)

export const channels = new Hono<Sandbox>()
  .get('/users/:user/channels/chats', (c) => {
    const person = owner(c)
    const { platform } = c.var
    const { with_archived, only_unread, only_inactive } = c.req.query()
    const wanted = platform.channels.filter((channel) => {
      const membership = membershipOf(channel, person)
      return (
        membership &&
        (with_archived || !membership.is_archived) &&
        (!only_unread || membership.is_unread || unreadMessages(channel, membership).length > 0) &&
        (!only_inactive || !channel.activity_at) &&
        matches(c, nameFor(platform, channel, person))
      )
    })
    const isPinned = (channel: Channel) => Number(membershipOf(channel, person)!.is_pinned)
    wanted.sort((one, other) => isPinned(other) - isPinned(one) || latestFirst(one, other))
    return page(c, wanted, (channel) => channelRecord(platform, channel, person))
  })
  .get('/channels/:channel{[0-9]+}', (c) => {
    const { channel, member } = channelOf(c)
    return c.json(reply(channelRecord(c.var.platform, channel, member)))
  })
  .get('/users/self/activity-summary', (c) => {
    const unread_count = unreadCount(c.var.platform, caller(c))
    return c.json(reply({ chat: { unread_count }, notification: { unread_count: 0 } }))
  })
