/*
 * Opens the app's routes as a chosen person and checks how the page of a single news item copes
 * with answers that come late, fail or say that the item is gone. Replies are held back at the
 * platform, so a test decides whether a vote or a navigation comes first. The name of the current
 * route tells where the reader has ended up.
 */
import { expect, it } from 'vitest'
import { RouterView } from 'vue-router'
import { open } from '@tests/open'
import { newsRecord } from '../../../../sandbox/records/news'

const ANNA = 7
const BEN = 8
const FEAST = 'Schulfest: Wer hilft mit?'

it('keeps a vote when the item itself arrives after it', async () => {
  const { screen, user, platform, router } = await open(RouterView, { as: 'ben', at: '/news' })
  await screen.findByText(FEAST)
  const item = platform.news.find(({ title }) => title === FEAST)!
  const { id } = item
  const body = { data: newsRecord(platform, item, platform.person(BEN)!) }
  // The body is made before Ben votes and let go after it, so it reaches the page later than the
  // vote.
  const reply = platform.hold(`/channels/news/${id}`, { method: 'GET', status: 200, body })
  await router.push({ name: 'single-news', params: { id } })
  await user.click(await screen.findByLabelText(/Wir helfen am Stand/))
  await user.click(screen.getByRole('button', { name: 'Antwort senden' }))
  await screen.findByText('Sie haben schon teilgenommen')
  reply()
  // An answer that must change nothing leaves no sign to wait for. The text is there already, so a
  // query without this pause would pass before the answer had any effect.
  await new Promise((passed) => setTimeout(passed, 300))
  screen.getByText('Sie haben schon teilgenommen')
})

it.each([
  ['Für alle löschen', 'Löschen'],
  ['Person blockieren', 'Blockieren'],
])('leads to the feed after "%s"', async (entry, sure) => {
  const { screen, user, platform, router } = await open(RouterView, { as: 'ada' })
  const item = platform.news.find(({ title }) => title === FEAST)!
  // Made Anna's before the page opens, so that Ada acts on somebody else's item.
  item.user_id = ANNA
  const { id } = item
  await router.push({ name: 'single-news', params: { id } })
  await user.click(await screen.findByRole('button', { name: 'Aktionen zu dieser News anzeigen' }))
  await user.click(await screen.findByRole('menuitem', { name: entry }))
  await user.click(await screen.findByRole('button', { name: sure }))
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
})

it('leads to the feed when an item is gone, but takes nobody out of where he has gone to since', async () => {
  const { platform, router } = await open(RouterView, { as: 'ben', at: '/news/999' })
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')

  await router.push('/channels')
  // Answered only after the reader is back at the channels. A redirect that ignores where he is by
  // then would pull him to the feed.
  const reply = platform.hold('/channels/news/998', { method: 'GET' })
  await router.push('/news/998')
  await router.push('/channels')
  reply()
  await new Promise((passed) => setTimeout(passed, 300))
  expect(router.currentRoute.value.name).toBe('channels')
})

it.each([
  ['leaves an item to its reader when the platform does not answer', 500, 'single-news'],
  ['takes one from him that is gone', 404, 'feed'],
])('%s', async (_, status, name) => {
  const { screen, platform, router } = await open(RouterView, { as: 'ben', at: '/news' })
  await screen.findByText(FEAST)
  const { id } = platform.news.find(({ title }) => title === FEAST)!
  const reply = platform.hold(`/channels/news/${id}`, { method: 'GET', status })
  await router.push({ name: 'single-news', params: { id } })
  reply()
  // With status 500 the expected route is the current one already, so the poll below would succeed
  // before the answer was dealt with.
  await new Promise((passed) => setTimeout(passed, 300))
  await expect.poll(() => router.currentRoute.value.name).toBe(name)
})
