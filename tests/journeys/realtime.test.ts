/*
 * Checks that a message which Anna sends by a plain request turns up in Ben's open page without a
 * reload. The sandbox records a JOIN for a connection that enters a person's room, and the first
 * two journeys wait for these before anything is written, as a message sent earlier would not test
 * the live line. The third holds the socket back on purpose.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

/** Anna writes into the chat of her class. */
async function write(anna: Page, content: string): Promise<void> {
  const token = await anna.evaluate(() => localStorage.getItem('auth_token'))
  const headers = { Authorization: `Bearer ${token}` }
  // The request goes past Anna's page, so nothing she sees later comes from her own input.
  const reply = await anna.request.post('/v1/channels/chats/1012/messages', { headers, data: { content } })
  expect(reply.status()).toBe(200)
}

const joins = (id: number) =>
  sandbox.platform.received.filter(({ method, path }) => method === 'JOIN' && path === `user.${id}`)
// the news on the first screen have a connection of their own, which hears of no messages
const joined = (id: number) => expect.poll(() => joins(id).length).toBeGreaterThan(1)

it('hears what is new in the morning too, when the sign-in has to be renewed first', async () => {
  expectErrors(/401/)
  const [anna, ben] = await signIn('anna', 'ben')
  await joined(8)
  sandbox.platform.signIns.expire(8)
  // The slow refresh leaves time in which the page could join with the expired sign-in.
  sandbox.platform.rules.push({ path: '/auth/refresh', delay: 1500 })
  await ben.goto('/more')
  // Counts different tokens, not joins: two joins with the old token and one with the new give 2.
  await expect.poll(() => new Set(joins(8).map(({ headers }) => headers['authorization'])).size).toBe(2)
  await write(anna, 'Guten Morgen')
  await ben.getByRole('link', { name: 'Guten Morgen' }).waitFor()
})

it('tells the others of a new message, each once, and counts it', async () => {
  const [anna, ben] = await signIn('anna', 'ben')
  await Promise.all([joined(7), joined(8)])
  const notice = (text: string) => ben.getByRole('status').getByRole('link', { name: text })
  await write(anna, 'Morgen ist Sport')
  await notice('Morgen ist Sport').waitFor()
  await expectNoBarriers(ben)

  // a notice goes by itself, which may be before the barriers are looked for
  await write(anna, 'Bitte Turnbeutel mitbringen')
  await notice('Bitte Turnbeutel mitbringen').waitFor()
  expect(await notice('Bitte Turnbeutel mitbringen').count()).toBe(1)
  // The writer gets no notice of her own message.
  expect(await anna.getByText('Bitte Turnbeutel mitbringen').count()).toBe(0)
  await notice('Bitte Turnbeutel mitbringen').click()
  await expect.poll(() => new URL(ben.url()).pathname).toBe('/channels/12/chat')
})

it('shows what was written before the line stood', async () => {
  const [anna, ben] = await signIn('anna', 'ben')
  // An empty function stands here until the promise below puts its resolver in its place.
  let open = () => {}
  const opened = new Promise<void>((done) => (open = done))
  await ben.context().routeWebSocket(/socket\.io/, async (socket) => {
    await opened
    socket.connectToServer()
  })
  await ben.goto('/channels/12/chat')
  // The messages so far are loaded before Anna writes, so hers is missing from them and has to be
  // fetched once the socket is open.
  await ben.getByRole('log').getByRole('article').first().waitFor()
  await write(anna, 'Wer hat den Schlüssel?')
  open()
  await ben.getByRole('log').getByText('Wer hat den Schlüssel?').waitFor()
})
