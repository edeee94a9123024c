/*
 * Drives the calendar routes of the sandbox in the name of several people, to see who may read,
 * change and hear of an event. A test writes as one person and reads the outcome as others, from
 * lists, statuses and unread counts. Pushed news gathers in `heard` as `[channel, event, data]`
 * and may come after the answer, so the tests poll for it. A fresh platform before each test keeps
 * ids, counts and `heard` from leaking into the next one.
 */
import { beforeEach, expect, it } from 'vitest'
import { freshPlatform } from '../tests/support/platform.ts'

let { as, heard } = freshPlatform()
beforeEach(() => {
  ;({ as, heard } = freshPlatform())
})
/**
 * Holds year and month; the tests append the day, as in `2999-05-04`. The lists below are compared
 * whole, so this month must contain no event but the test's own.
 */
const year = '2999-05'
const range = '/channels/calendars/events/dateRange?from=2999-05-01 00:00:00&to=2999-05-31 23:59:59'

it('shows an event to those who take part, and reminds them until they have seen it', async () => {
  const anna = as('anna')
  const cora = as('cora')
  const ben = as('ben')
  const event = { name: 'Ausflug', begins_at: `${year}-04 09:00:00`, ends_at: `${year}-04 12:00:00`, category: 'TRIP' }
  const unread = async () => (await cora('GET', '/users/self/activity-summary')).data['notification']
  // Read before the event exists, because other unread messages may already count. The test then
  // expects this number plus one, and this number again once the notification is seen.
  const before = (await unread()) as { unread_count: number }
  expect((await anna('POST', '/channels/calendars/events', { ...event, channels: [13], users: [] })).status).toBe(200)
  expect((await cora('GET', range)).list).toMatchObject([{ name: 'Ausflug', can: { update: 0 } }])
  expect((await ben('GET', range)).list).toEqual([])
  expect(await unread()).toEqual({ unread_count: before.unread_count + 1 })

  const { data } = await cora('GET', '/users/self/channels/personal-notifications')
  const [notification] = (await cora('GET', `/channels/chats/${data['chat_id'] as number}/messages?is_read=false`)).list
  expect(notification).toMatchObject({ type: 'NC_EVENT', target_snapshot: { name: 'Ausflug' } })
  await cora('PUT', `/notifications/${notification!.uuid}/seen`)
  await expect
    .poll(() => heard.at(-1))
    .toEqual(['user.9', 'notification.count.changed', { notification: { count: before.unread_count } }])
  expect((await cora('POST', '/channels/calendars/events', event)).status).toBe(403)
})

it('invites single persons through the conversation with them', async () => {
  const anna = as('anna')
  const event = { name: 'Gespräch', begins_at: `${year}-04 09:00:00`, ends_at: `${year}-04 09:30:00`, users: [9] }
  const { data } = await anna('POST', '/channels/calendars/events', { ...event, is_notifiable: false })
  // A person named in `users` comes back as a channel of type CHAT. Cora's own view below must
  // match the same entry, so it names the guest, not the partner of whoever reads.
  const guests = [{ type: 'CHAT', meta: { displayname: 'Cora Keller', user_id: 9 } }]
  expect(data['channels']).toMatchObject(guests)
  expect((await as('cora')('GET', range)).list).toMatchObject([{ channels: guests }])
})

it('refuses what nobody could attend, and changes by others', async () => {
  const anna = as('anna')
  const ada = as('ada')
  const ben = as('ben')
  const event = { name: 'Gespräch', begins_at: `${year}-04 09:00:00`, ends_at: `${year}-04 09:30:00`, channels: [14] }
  const { data } = await anna('POST', '/channels/calendars/events', event)
  const own = `/channels/calendars/events/${data.id}`
  // Each fault replaces one field of a valid event: an end on the 3rd before a begin on the 4th, a
  // begin that is no date, a name of blanks.
  for (const fault of [{ ends_at: `${year}-03 09:30:00` }, { begins_at: 'bald' }, { name: ' ' }])
    expect((await anna('PUT', own, { ...event, ...fault })).status).toBe(400)
  expect((await ada('PUT', own, event)).status).toBe(403)
  expect((await ada('DELETE', own)).status).toBe(403)
  // Ben may not see the event and gets 404, which does not even admit that it exists, whereas
  // Ada's attempts to change it end in 403.
  expect((await ben('GET', own)).status).toBe(404)
  expect((await anna('DELETE', own)).status).toBe(200)
  expect((await anna('GET', own)).status).toBe(404)
})

it('tells the guests which event was cancelled', async () => {
  const anna = as('anna')
  const cora = as('cora')
  await anna('DELETE', '/channels/calendars/events/1?is_notifiable=true')
  const message = { content: 'Termin abgesagt', target: null, target_snapshot: { name: 'Elternabend der 7b' } }
  await expect
    .poll(() => heard.find(([channel, event]) => channel === 'user.9' && event === 'notification')?.at(-1))
    .toMatchObject({ message, notification: { body: 'Termin abgesagt: Elternabend der 7b' } })
  const { data } = await cora('GET', '/users/self/channels/personal-notifications')
  const { list } = await cora('GET', `/channels/chats/${data['chat_id'] as number}/messages?is_read=false`)
  // The event is gone by now, so `target` is null and its name survives only in `target_snapshot`.
  expect(list.find(({ content }) => content === message.content)).toMatchObject(message)
})
