/*
 * Runs the chat screen against a simulated platform and checks how it copes when a chat is
 * missing, is closed to the reader, grows very long or loses its server. The tests open the app as
 * one person, then change the platform's records or rules directly, so the app learns of a change
 * only through its own requests or its live connection. Channels and chats have separate ids here:
 * channel 12 has chat 1012, channel 15 has chat 1015.
 */
import { expect, it } from 'vitest'
import { channels } from '@/models/chat/channels'
import { message } from '@/models/chat/message'
import { useChatStore } from '@/store/chat'
import { holdsUnsent } from '@/store/unsent'
import { open } from '@tests/open'
import { post } from '../../../../sandbox/chat'
import { isConnected, reconnect } from '../../../../tests/support/connection'

// jsdom lays nothing out
Element.prototype.scrollTo = () => {}

const page = { template: '<RouterView />' }

const articles = () => document.querySelectorAll('article').length

it('says that there is no such chat', async () => {
  const { screen } = await open(page, { as: 'anna', at: '/channels/99999/chat' })
  await screen.findByText(/Diesen Chat gibt es nicht/)
  expect(screen.getByRole('link', { name: 'Zu den Chats' }).getAttribute('href')).toBe('/channels')
})

it('offers no field for messages to an administrator who sees the group, and is not in it', async () => {
  const { screen } = await open(page, { as: 'ada', at: '/channels/12/chat' })
  await screen.findByText(/Diesen Chat gibt es nicht/)
  // Absence is checked only after the notice has appeared; before that the field could be missing
  // just because the page was still loading.
  expect(screen.queryByRole('textbox')).toBeNull()
})

it('says so when somebody was taken out of a chat that is open, and keeps his text', async () => {
  const { screen, user, platform } = await open(page, { as: 'ben', at: '/channels/12/chat' })
  await expect.poll(articles).toBeGreaterThan(0)
  const field = await screen.findByRole('textbox')
  const channel = platform.channels.find(({ id }) => id === 12)!
  // Only the platform's record changes. The open screen still shows its field, so sending is what
  // brings the refusal to light.
  channel.members = channel.members.filter(({ user_id }) => user_id !== 8)
  await user.type(field, 'Kommst du?{Enter}')
  await screen.findByText(/Diesen Chat gibt es nicht/)
  const chat = useChatStore()
  // The text is kept under the chat's id, 1012, while the channel is dropped by its own id, 12.
  // The kept text must not count as unsent.
  expect([channels.find(12), chat.newMessage[1012], holdsUnsent()]).toEqual([undefined, 'Kommst du?', false])
})

it('puts an answer together where the reader types', async () => {
  const { screen, user } = await open(page, { as: 'anna', at: '/channels/12/chat' })
  const [first] = await screen.findAllByRole('button', { name: /^Aktionen zu dieser Nachricht/ })
  await user.click(first!)
  await user.click(await screen.findByRole('menuitem', { name: 'Antworten' }))
  await screen.findByRole('button', { name: 'Zitat entfernen' })
  await expect.poll(() => document.activeElement?.id).toBe('newMessageID')
})

it('lets go of old messages while a chat stays open all day, and loads them again when asked', async () => {
  const { platform } = await open(page, { as: 'anna', at: '/channels/12/chat' })
  const asked = () => platform.received.map(({ path }) => path).filter((path) => path.includes('/messages?page='))
  await expect.poll(asked).toContain('/channels/chats/1012/messages?page=2')
  // The year puts these after the messages already loaded, and the padded fraction keeps them in
  // order as text: .009 comes before .010.
  const written = Array.from({ length: 250 }, (_, index) => ({
    uuid: `many-${index}`,
    chat_id: 1012,
    type: 'MESSAGE',
    content_rendered: `${index}`,
    created_at: `2040-01-01 10:00:00.${String(index).padStart(3, '0')}`,
  }))
  message.insertOrUpdate(written)
  await expect.poll(articles).toBe(80)
  // Emptying the log makes sure that the page found below was requested after the scroll.
  platform.received = []
  document.querySelector('.chat-area')!.dispatchEvent(new Event('scroll'))
  // 80 articles left and page 5 as the next one fit pages of 20: 80 / 20 = 4 are held.
  await expect.poll(asked).toContain('/channels/chats/1012/messages?page=5')
})

it('tells the platform that the first message of an open chat was read', async () => {
  const { screen, platform, sent, router } = await open(page, { as: 'anna' })
  const channel = platform.channels.find(({ id }) => id === 15)!
  channel.messages.splice(0)
  await router.push('/channels/15/chat')
  await screen.findByText('Noch keine Nachrichten')
  // The message is meant to arrive while the chat is open, so the connection has to stand before
  // it is posted.
  await expect.poll(isConnected).toBe(true)
  post(platform, channel, platform.person(8)!, 'Guten Morgen!')
  await screen.findByText('Guten Morgen!')
  await expect.poll(() => sent('POST', '/channels/chats/1015/read')).toHaveLength(1)
})

it('has no more to complain of once the platform is there again, also where the phone has kept its network', async () => {
  const { screen, platform, router } = await open(page, { as: 'anna' })
  await expect.poll(isConnected).toBe(true)
  // Without a times limit this rule fails each request for these messages until the rules are
  // emptied below.
  platform.rules.push({ path: '/channels/chats/1012/messages', status: 503 })
  await router.push('/channels/12/chat')
  await screen.findByRole('button', { name: 'Neu laden' })
  platform.rules = []
  reconnect()
  const problem = () => screen.queryByText(/konnte nicht aktualisiert werden/)
  // Both values are polled as one pair, so messages must be there and the complaint gone at the
  // same moment.
  await expect.poll(() => [articles() > 0, problem()]).toEqual([true, null])
})
