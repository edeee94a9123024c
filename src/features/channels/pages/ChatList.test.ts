/*
 * Checks the list of chats: its order, its unread marks, its filter and search, the menu of a row
 * and the words shown for a last message. Some tests feed a message straight into the store
 * through updateManually, others change the platform's records before the list asks for them. Rows
 * are read from the page by name, and since loading, sorting and marking take time, most results
 * are polled.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { channels, getDetails, updateManually } from '@/models/chat/channels'
import type { MessageReply } from '@/api/replies/chat'
import { setUnread } from '@/models/chat/chats'
import { unreadMessages } from '@/models/chat/unread'
import { open } from '@tests/open'
import { scrollDown } from '@tests/sight'
import { post } from '../../../../sandbox/chat'
import type { Message } from '../../../../sandbox/records/message'
import ChatList from './ChatList.vue'

const names = () => [...document.querySelectorAll('.channel-item .name')].map(({ textContent }) => textContent)
const news = (created_at: string, content_rendered: string) =>
  ({
    user_id: 8,
    user: { meta: { displayname: 'Ben' } },
    type: 'MESSAGE',
    created_at,
    content_rendered,
  }) as MessageReply

// Runs after a failed test too, so a shifted date can't leak into the next one.
afterEach(() => void vi.useRealTimers())

it('says of a message that it is from yesterday once midnight has passed', async () => {
  await open(ChatList, { as: 'anna' })
  const time = () => document.querySelector('.channel-item time')?.textContent
  await expect.poll(time).toBeTruthy()
  const former = time()
  // Only Date is faked. Timers stay real, so whatever the list does on a timer goes on while the
  // date is a day ahead.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 24 * 60 * 60 * 1000 })
  // "Gestern" in place of the hour
  await expect.poll(time).not.toBe(former)
})

it('moves a chat up when somebody writes there, and shows what is unread only when asked', async () => {
  const { screen, user } = await open(ChatList, { as: 'anna' })
  await expect.poll(() => names().length).toBe(10)
  // The last row is taken because its way to the top can't be mistaken for the order it had
  // before.
  const last = names().at(-1)!
  const channel = channels.all().find(({ meta }) => meta.displayname === last)!
  // The markup tests the preview: paragraphs end up parted by a space, tags vanish, and the
  // escaped &lt;style&gt; has to survive as visible text.
  await updateManually(channel.id, news('2040-01-01 10:00:00', '<p>Hallo</p><p>&lt;style&gt; <b>x</b></p>'))
  await expect.poll(() => names()[0]).toBe(last)
  const [row] = screen.getAllByRole('listitem')
  expect(row!.textContent).toContain('Ben: Hallo <style> x')
  expect(row!.querySelector('.unread-mark')!.textContent).toMatch(/1$/)

  await user.click(screen.getByRole('button', { name: 'Filter' }))
  await user.click(await screen.findByRole('menuitem', { name: /Ungelesen/ }))
  await screen.findByRole('button', { name: 'Nur ungelesene Chats' })
  await expect.poll(() => names().length).toBeLessThan(10)
})

it('shows all unread chats, also to somebody who reads them one after the other', async () => {
  const { screen, user, platform } = await open(ChatList, { as: 'anna' })
  const chats = platform.channels.filter(({ type }) => type !== 'GLOBAL' && type !== 'PERSONAL')
  const own = chats.flatMap(({ members }) => members.filter(({ user_id }) => user_id === 7))
  // The first 15 chats become unread and the others read, which is more than the 10 rows that the
  // list loads at a time.
  own.forEach((membership, index) => Object.assign(membership, { read_at: '2050-01-01', is_unread: index < 15 }))
  await user.click(await screen.findByRole('button', { name: 'Filter' }))
  await user.click(await screen.findByRole('menuitem', { name: /Ungelesen/ }))
  await expect.poll(() => names().length).toBe(10)

  // Marking everything in the store as read empties the filtered list, though the platform still
  // has unread chats that were not loaded.
  for (const channel of channels.all()) await setUnread(channel, false)
  await expect.poll(names).toEqual([])
  // 15 unread less the 10 read leaves 5. Asking for the second page of ten would miss them, as
  // those 5 have moved up to the first.
  scrollDown()
  await expect.poll(() => names().length).toBe(5)
})

it('marks, pins and archives a chat from its menu', async () => {
  const { screen, user, sent, router } = await open(ChatList, { as: 'anna' })
  await expect.poll(() => names().length).toBe(10)
  // Finds the buttons anew on each call, because rows change places, and waits for the menu to
  // close so that the next call can't hit an old entry.
  const choose = async (name: string, row = 2) => {
    await user.click(screen.getAllByRole('button', { name: /Chat-Aktionen/ })[row]!)
    await user.click(await screen.findByRole('menuitem', { name }))
    await expect.poll(() => screen.queryByRole('menu')).toBeNull()
  }
  const chat = names()[2]
  // Both ids are needed: marking as unread goes by chat_id, archiving by the id of the channel.
  const { chat_id, id } = channels.all().find(({ meta }) => meta.displayname === chat)!

  await choose('Ungelesen markieren')
  await expect.poll(() => sent('POST', `/channels/chats/${chat_id}/unread`)).toEqual([{ is_unread: true }])
  await expect.poll(() => document.querySelectorAll('.unread-mark.dot')).toHaveLength(1)

  await choose('Diesen Chat fixieren')
  await expect.poll(() => names()[0]).toBe(chat)

  // Pinning has moved the chat from row 2 to row 0.
  await choose('Chat archivieren', 0)
  await user.click(await screen.findByRole('button', { name: 'Archivieren' }))
  await expect.poll(() => sent('POST', `/channels/${id}/archive`)).toHaveLength(1)
  await expect.poll(() => router.currentRoute.value.name).toBe('channels')
  expect(names()).not.toContain(chat)
})

it('counts the unread messages of all loaded chats, and leaves that to searches', async () => {
  const { screen, user } = await open(ChatList, { as: 'anna' })
  await expect.poll(() => names().length).toBe(10)
  const total = channels.all().reduce((sum, { meta }) => sum + (meta.last_unread_count ?? 0), 0)
  await expect.poll(() => unreadMessages.value).toBe(total)
  // Guards the comparison above, which would also hold if both sides were 0.
  expect(total).toBeGreaterThan(0)
  await user.type(screen.getByRole('searchbox'), 'Theater')
  await expect.poll(names).toEqual(['Theater-AG'])
  expect(unreadMessages.value).toBe(total)

  // what happens elsewhere has nothing to do with the search
  await getDetails(12)
  await updateManually(12, news('2040-01-01 10:00:00', 'Hallo'))
  // Lets Vue render. Without it the old rows would be read, and a chat wrongly added to the search
  // would go unnoticed.
  await nextTick()
  expect(names()).toEqual(['Theater-AG'])
})

it.each<[string, Partial<Message>]>([
  ['Sprachnachricht', { type: 'VOICE', content: '' }],
  ['Gelöscht', { content: '', unset_at: '2040-01-01 10:00:00' }],
  ['Umfrage', { content: 'survey', target_type: 'surveyForm' }],
])('says "%s" in the row of a chat whose last message has no words', async (word, details) => {
  const { screen, platform, router } = await open({ template: '<RouterView />' }, { as: 'anna' })
  const channel = platform.channels.find(({ id }) => id === 12)!
  post(platform, channel, platform.person(8)!, '', details)
  // Message and channel get the same far-off time, so that this chat heads the list and is the
  // first row read below.
  channel.messages.at(-1)!.created_at = channel.activity_at = '2040-01-01 10:00:00'
  await router.push('/channels')
  const [row] = await screen.findAllByRole('listitem')
  await expect.poll(() => row!.textContent).toContain(`Ben Keller: ${word}`)
})

it('offers the first chat to somebody who has none', async () => {
  // Needs a person without chats, since the button is looked for in an empty list.
  const { screen, user, router } = await open(ChatList, { as: 'pia', at: '/channels' })
  await user.click(await screen.findByRole('button', { name: 'Chat erstellen' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('channel-creation-list')
})
