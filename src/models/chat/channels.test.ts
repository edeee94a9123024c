/*
 * Checks the channel records and the actions on them against a simulated platform, with Anna (user
 * 7) signed in. A test loads some channels, changes them by an action, a pushed record or a new
 * message, and then reads the rows and often the unread total. For races, `platform.hold` keeps an
 * answer back and returns the function that lets it go, so the test decides what happens in
 * between. Where `platform.received` is emptied first, a poll on it tells when the request is out.
 */
import { expect, it } from 'vitest'
import type { Router } from 'vue-router'
import type { MessageReply } from '@/api/replies/chat'
import { UsersApi } from '@/api/UsersApi'
import { open } from '@tests/open'
import { clearMessages, leaveChannel, markUnread, setMuted, setPinned, unarchiveChannel } from './channelDeeds'
import {
  channels,
  drop,
  fetchChatChannels,
  getDetails,
  resetChannelLastUnreadCount,
  updateChannelLocally,
  updateManually,
} from './channels'
import { unreadMessages, updateUnreadCount } from './unread'

const page = () => null
/** Only the address counts here, not the screen that it opens. */
async function goToChat(router: Router, channelId: number) {
  // `isOnScreen` compares this route name, and `shownChannel` takes `params.id` when the path
  // begins with `/channel`, so both name and path matter.
  router.addRoute({ path: '/channels/:id/chat', name: 'channel-single-chat', component: { render: () => null } })
  await router.push(`/channels/${channelId}/chat`)
}
const ids = () => channels.all().map(({ id }) => id)

// Of the three loaded channels, 201 stays because its chat is on the screen, and 203 because it
// changed after the list was asked for. Nothing speaks for 202, so the first page removes it.
it('replaces the chat list, but not the chat that is open or changed meanwhile', async () => {
  const { router, platform } = await open(page, { as: 'anna' })
  await goToChat(router, 201)
  await Promise.all([getDetails(201), getDetails(202), getDetails(203)])
  const reply = platform.hold('/users/7/channels/chats')
  platform.received = []
  const list = fetchChatChannels(7, 1)
  // The request has to be out before the name changes, or the change would not be later than the
  // question.
  await expect.poll(() => platform.received).toHaveLength(1)
  await updateChannelLocally({ id: 203, name: 'Neuer Name' })
  reply()
  const { data } = await list
  expect(ids().sort()).toEqual([201, 203, ...data.map(({ id }) => id)].sort())
})

it('does not bring back a chat that was left while the list was on its way', async () => {
  const { platform } = await open(page, { as: 'anna' })
  const { data } = await fetchChatChannels(7, 1)
  const body = { status: 'SUCCESS', data, meta: {} }
  // The list from before the leave serves as the answer, so it still names chat 12 when it arrives
  // after `drop`.
  const reply = platform.hold('/users/7/channels/chats', { status: 200, body })
  platform.rules.push({ path: '/channels/12/leave', status: 200 })
  platform.received = []
  const list = fetchChatChannels(7, 1)
  await expect.poll(() => platform.received).toHaveLength(1)
  await leaveChannel(12)
  reply()
  await list
  const others = data.map(({ id }) => id).filter((id) => id !== 12)
  expect(ids()).toEqual(others)
  // `drop` also takes the row out of the stored first page, which would otherwise show chat 12
  // again at the next start.
  const nextStart = await UsersApi.getChannelsChatPaginatedSearch(7, 1, '')
  expect(nextStart.data.map(({ id }) => id)).toEqual(others)
})

it('takes a chat from somebody who leaves it once more, because the first answer was lost', async () => {
  const { platform } = await open(page, { as: 'anna' })
  await getDetails(20)
  // With `arrives` the request takes effect although the caller gets a 502. `leaveChannel` then
  // throws before it reaches `drop`, so the channel stays listed until the second try.
  platform.rules.push({ path: '/channels/20/leave', status: 502, arrives: true, times: 1 })
  await expect(leaveChannel(20)).rejects.toThrow('502')
  await leaveChannel(20)
  expect(channels.find(20)).toBeUndefined()
})

it('shows a chat in its row as it is once it is archived no longer, and once its history is cleared', async () => {
  const { platform } = await open(page, { as: 'anna' })
  // Set before `getDetails`, so that the row starts out archived.
  platform.channels.find(({ id }) => id === 12)!.members.find(({ user_id }) => user_id === 7)!.is_archived = true
  await getDetails(12)
  const row = () => channels.find(12)!
  await unarchiveChannel(12)
  // `mark` changes one flag within `meta`; a description that is still there shows that the other
  // fields were kept.
  expect(row().meta).toMatchObject({ is_archived: false, description: expect.stringMatching(/./) })
  await clearMessages(row())
  // `clearMessages` swallows a failed reload, so the empty description is the proof that the row
  // was loaded again.
  expect(row().meta.description).toBe('')
})

it('keeps what was switched while the platform was asked about the chat', async () => {
  const { platform } = await open(page, { as: 'anna' })
  const before = await getDetails(12)
  // The late answer mixes news with the old pin. Description and subtitle must be taken from it,
  // but `is_pinned` must stay as `setPinned` left it, so the fields of `meta` have to be merged
  // one by one.
  const data = { ...before, description: 'neu', meta: { ...before.meta, subtitle: 'Ben' } }
  const reply = platform.hold('/channels/12', { status: 200, body: { status: 'SUCCESS', data, meta: {} } })
  const late = getDetails(12)
  await setPinned(channels.find(12)!, !before.meta.is_pinned)
  reply()
  await late
  const meta = { is_pinned: !before.meta.is_pinned, subtitle: 'Ben' }
  expect(channels.find(12)).toMatchObject({ description: 'neu', meta })
})

it('shows the hits of the latest search, whichever answer comes last', async () => {
  const { platform } = await open(page, { as: 'anna' })
  // Holds back the answer to 'e' alone. The second search raises the counter in `fetchList`, so
  // the rows for 'e' meet a newer number and are not stored.
  const reply = platform.hold('/users/7/channels/chats')
  const first = fetchChatChannels(7, 1, 'e')
  const { data } = await fetchChatChannels(7, 1, 'klasse')
  reply()
  await first
  expect(ids().sort()).toEqual(data.map(({ id }) => id).sort())
})

/**
 * The date lies far ahead because `showInRow` ignores a message older than the channel's last
 * activity. The two contents differ to show that the row takes the rendered one.
 */
const news = {
  user_id: 8,
  type: 'MESSAGE',
  created_at: '2030-01-01 12:00:00',
  content: 'x<y',
  content_rendered: 'x&lt;y',
}
const ben = { id: 8, meta: { displayname: 'Ben' } }
// Starting from 2 unread, a message or a knock makes 3; a hint is not of a counted type and an own
// message needs no reading, so both leave 2. Without a `user`, the subtitle is empty for a knock
// and otherwise the signed-in user's name.
it.each([
  ['a message', { user: ben }, { description: 'x&lt;y', subtitle: 'Ben', last_unread_count: 3 }],
  ['a hint', { user: ben, type: 'HINT' }, { description: 'x&lt;y', last_unread_count: 2 }],
  ['a knock of nobody', { type: 'KNOCK' }, { description: 'x&lt;y', subtitle: '', last_unread_count: 3 }],
  ['an own one', { user_id: 7 }, { subtitle: 'Anna Weber', last_unread_count: 2 }],
])('shows %s in the row of its channel', async (_, message, meta) => {
  await open(page, { as: 'anna' })
  // Without loaded details `updateManually` would ask for the channel instead of counting.
  await getDetails(12)
  channels.update(12, { meta: { ...channels.find(12)!.meta, last_unread_count: 2 } })
  await updateManually(12, { ...news, ...message } as MessageReply)
  expect(channels.find(12)).toMatchObject({ meta })
  expect(channels.find(12)!.activity_at.year()).toBe(2030)
})

it('counts no message of the chat that is open, and takes what was read off the total', async () => {
  const { router } = await open(page, { as: 'anna' })
  await getDetails(12)
  await goToChat(router, 12)
  channels.update(12, { meta: { ...channels.find(12)!.meta, last_unread_count: 2 } })
  // The total is set independently of the rows: reading takes the row's 2 off these 5 and leaves
  // 3.
  updateUnreadCount(5)
  await updateManually(12, news as MessageReply)
  expect(channels.find(12)?.meta.last_unread_count).toBe(2)
  await resetChannelLastUnreadCount(12)
  expect([channels.find(12)?.meta.last_unread_count, unreadMessages.value]).toEqual([0, 3])
})

it('leaves muted chats out of the number of unread messages, also when they are read or left', async () => {
  await open(page, { as: 'anna' })
  await Promise.all([getDetails(12), getDetails(15)])
  const { last_unread_count } = channels.find(12)!.meta
  expect(last_unread_count).toBeGreaterThan(0)
  updateUnreadCount(9)
  // Muting takes the row's count off the total but leaves it in the row: with 2 there, 9 becomes
  // 7.
  await setMuted({ id: 12 }, true)
  expect(unreadMessages.value).toBe(9 - last_unread_count!)
  // `unreadIn` gives 0 for a muted chat, so the same messages are not taken off a second time.
  await resetChannelLastUnreadCount(12)
  expect(unreadMessages.value).toBe(9 - last_unread_count!)
  const others = channels.find(15)!.meta.last_unread_count!
  drop(15)
  expect(unreadMessages.value).toBe(9 - last_unread_count! - others)
})

it('marks a chat as unread without undoing what came while the platform was asked', async () => {
  const { platform } = await open(page, { as: 'anna' })
  await getDetails(12)
  // While this is held, a message changes the row. `mark` has to build on that newer row, not on
  // the one handed to `markUnread`, or the description would be lost.
  const reply = platform.hold('/channels/chats/1012/unread')
  const marked = markUnread(channels.find(12)!, true)
  await updateManually(12, news as MessageReply)
  reply()
  await marked
  expect(channels.find(12)?.meta).toMatchObject({ is_unread: true, description: 'x&lt;y' })
})

it('merges pushed changes, and asks for the channel when its rights may have changed', async () => {
  const { sent } = await open(page, { as: 'anna' })
  await getDetails(12)
  // `is_twoway` is true already, so none of the `conditions` differs and the push is merged
  // without a request; the single GET is that of `getDetails`. Switching to false below causes the
  // second.
  await updateChannelLocally({ id: 12, name: 'Klasse 7b neu', is_twoway: true, meta: { is_unread: true } })
  const { meta } = channels.find(12)!
  expect(meta).toMatchObject({ displayname: 'Klasse 7b neu', is_unread: true, next_possible_knock_at: null })
  expect(sent('GET', '/channels/12')).toHaveLength(1)
  await updateChannelLocally({ id: 12, is_twoway: false })
  expect(sent('GET', '/channels/12')).toHaveLength(2)
})

it('keeps the name of a conversation when the platform pushes its record, which has none', async () => {
  await open(page, { as: 'anna' })
  const { name, meta } = await getDetails(15)
  expect([name, meta.displayname]).toEqual(['', 'Ben Keller'])
  // An empty name falls back to the display name already there, while `is_unread` shows that the
  // push was merged all the same.
  await updateChannelLocally({ id: 15, name, meta: { is_unread: true } })
  expect(channels.find(15)!.meta).toMatchObject({ displayname: 'Ben Keller', is_unread: true })
})
