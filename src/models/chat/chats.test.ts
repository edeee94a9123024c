/*
 * Checks how the messages of a chat are loaded, caught up with and removed, against a simulated
 * platform with Anna signed in. Messages are written straight into the platform's data, so the app
 * has to ask for them. `platform.rules` makes chosen requests fail, and the tests compare what
 * `messagesOf` lists with what should have survived. Messages are kept under the chat id 1012 and
 * the channel record under 12, so some calls need both.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { post } from '../../../sandbox/chat'
import type { Platform } from '../../../sandbox/platform'
import { clearMessages } from './channelDeeds'
import { channels, reloadChannel } from './channels'
import { fetchMessages, fetchMessagesByDate, messagesOf, setUnread } from './chats'
import { message } from './message'

const page = () => null
const chatId = 1012
const channelId = 12

/** Ben writes into the class's chat, and nobody hears it. */
function write(platform: Platform, count: number, to = channelId) {
  const channel = platform.channels.find(({ id }) => id === to)!
  const ben = platform.people.find(({ username }) => username === 'ben')!
  // Numbered from 0 in the order of writing, so 50 messages end with 'Nachricht 49'.
  return Array.from({ length: count }, (_, index) => post(platform, channel, ben, `Nachricht ${index}`))
}
const shown = () => messagesOf(chatId).map(({ content }) => content)

it('shows a conversation without holes, however long nobody listened', async () => {
  const { platform } = await open(page, { as: 'anna' })
  await fetchMessages(chatId, 1)
  const [oldest] = messagesOf(chatId)
  write(platform, 50)

  // The 20 newest are 30 to 49. What was loaded earlier is left out for now, because messages are
  // missing in between.
  await fetchMessages(chatId, 1)
  expect([shown().length, shown()[0]]).toEqual([20, 'Nachricht 30'])
  await fetchMessages(chatId, 2)
  await fetchMessages(chatId, 3)
  // Page 2 brings 10 to 29, and page 3 brings 0 to 9 with ten older ones. That closes the gap: 10
  // + 50 = 60, with 'Nachricht 0' at index 10.
  expect([shown().length, shown()[10]]).toEqual([60, 'Nachricht 0'])
  // `toBe` wants the very same object, so the message was merely hidden meanwhile, not deleted and
  // created again.
  expect(message.find(oldest!.uuid)).toBe(oldest)
})

it('lets a history go that somebody else has deleted', async () => {
  const { platform } = await open(page, { as: 'anna' })
  await fetchMessages(chatId, 1)
  // Empties the history in place without a push, so the empty first page has to be taken as news
  // that the old messages are gone.
  platform.channels.find(({ id }) => id === channelId)!.messages.length = 0
  await fetchMessages(chatId, 1, true)
  expect(shown()).toEqual([])
})

it('does not bring back a history that the user has deleted', async () => {
  const { platform } = await open(page, { as: 'anna' })
  await fetchMessages(chatId, 1)
  platform.rules.push({ path: '/channels/12/clear-messages', status: 200 })
  // From here on requests for this chat's messages fail, so anything that appeared would have to
  // come from a stored copy.
  platform.rules.push({ path: '/channels/chats/1012/messages', status: 500 })
  await fetchMessages(1015, 1)
  const others = messagesOf(1015).length
  await clearMessages({ id: channelId, chat_id: chatId })
  await expect(fetchMessages(chatId, 1, true)).rejects.toThrow()
  expect(shown()).toEqual([])

  // the other chats are there at once, though all have to be loaded again
  platform.rules.push({ path: '/channels/chats/1015/messages', status: 500 })
  // `clearMessages` deletes the loaded messages of all chats, but forgets the stored first page of
  // 1012 alone. That of 1015 still fills the list although the request fails.
  await expect(fetchMessages(1015, 1, true)).rejects.toThrow()
  expect([others > 0, messagesOf(1015).length]).toEqual([true, others])
})

it('catches up with everything that was written meanwhile, also after a failure', async () => {
  const { platform, sent } = await open(page, { as: 'anna' })
  await fetchMessages(chatId, 1)
  // More than the 20 of one page, so a single page cannot close the gap.
  const news = write(platform, 30)
  // one of them arrives by itself, and must not hide those before it
  message.insertOrUpdate({ ...news[28]!, chat_id: chatId, reply: null })

  platform.rules.push({ path: '/channels/chats/1012/messages', status: 500, times: 1 })
  // The failed attempt does not reject. The next one must still start before 'Nachricht 0',
  // although 'Nachricht 28' is already there.
  await fetchMessagesByDate(chatId, channelId)
  expect(shown().slice(-30)).not.toContain('Nachricht 0')
  await fetchMessagesByDate(chatId, channelId)
  expect(shown().slice(-30)).toEqual(news.map(({ content }) => content))
  await fetchMessagesByDate(chatId, channelId)
  await expect.poll(() => sent('POST', '/channels/chats/1012/read')).toHaveLength(1)
})

it('catches up with a chat that could not be opened by its first page alone', async () => {
  const { platform } = await open(page, { as: 'anna' })
  write(platform, 50, 13)
  message.insertOrUpdate({ uuid: 'old', chat_id: 1013, created_at: '2020-01-01 12:00:00' })
  // The lone message of 2020 is no point to catch up from, as that would take further pages. It is
  // not listed either, hence 20 and not 21.
  await fetchMessagesByDate(1013, 13)
  expect(messagesOf(1013).length).toBe(20)
  expect(platform.received.filter(({ path }) => path.startsWith('/channels/chats/1013/messages'))).toHaveLength(1)
})

it('keeps a change that came while a page was on its way', async () => {
  const { platform } = await open(page, { as: 'anna' })
  await fetchMessages(chatId, 1)
  const { uuid } = messagesOf(chatId).at(-1)!
  const reply = platform.hold('/channels/chats/1012/messages')
  platform.received = []
  const late = fetchMessages(chatId, 1)
  await expect.poll(() => platform.received).toHaveLength(1)
  // The platform does not know of this change, so the held page still brings the old content and
  // must not overwrite it.
  message.update(uuid, { unset_at: '2025-01-01 12:00:00', content: '' })
  reply()
  await late
  expect(message.find(uuid)).toMatchObject({ unset_at: '2025-01-01 12:00:00', content: '' })
})

it('counts a chat as read that somebody marks so, once the platform knows it', async () => {
  const { platform } = await open(page, { as: 'anna' })
  await reloadChannel(channelId)
  const unread = () => channels.find(channelId)!.meta.last_unread_count
  const before = unread()
  expect(before).toBeGreaterThan(0)
  // Fails once: the count may drop to 0 only after the platform has accepted the read mark, so the
  // first try leaves it alone.
  platform.rules.push({ method: 'POST', path: `/channels/chats/${chatId}/read`, status: 502, times: 1 })
  await expect(setUnread(channels.find(channelId)!, false)).rejects.toThrow('502')
  expect(unread()).toBe(before)
  await setUnread(channels.find(channelId)!, false)
  expect(unread()).toBe(0)
})
