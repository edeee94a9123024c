/*
 * Shows the news list to different people and checks that it follows what happens on the platform:
 * changed items, confirmations of other readers and the reader's own. Changes come in by two ways,
 * either written into the platform's records and loaded later, or pushed to the page with
 * `receive`. The last test looks past the screen at what is written to the cache.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { open } from '../../../../tests/support/open'
import News from './News.vue'

const titles = (page: HTMLElement) =>
  within(page)
    .queryAllByRole('heading')
    .map(({ textContent }) => textContent)

it('puts what changed meanwhile at the top when the reader comes back to the window', async () => {
  const { screen, platform } = await open(News, { as: 'ben' })
  await screen.findByText('Fundsachen abholen')
  expect(titles(document.body)[0]).toBe('Schulfest: Wer hilft mit?')

  const item = platform.news.find(({ title }) => title === 'Fundsachen abholen')!
  // the clock of the device may be hours ahead of the platform's
  const latest = platform.news
    .map(({ updated_at }) => updated_at)
    .sort()
    .at(-1)!
  // A string sorts after its own beginning, so the newest time with a 5 behind it comes after all
  // others, and the device clock plays no part.
  Object.assign(item, { title: 'Fundsachen: letzte Chance', updated_at: `${latest}5` })
  window.dispatchEvent(new Event('focus'))
  await screen.findByText('Fundsachen: letzte Chance')
  expect(titles(document.body)[0]).toBe('Fundsachen: letzte Chance')
  expect(screen.queryByText('Fundsachen abholen')).toBeNull()
})

it('counts a reader’s confirmation at once for the author, who sees by name who is missing', async () => {
  const { screen, user, platform, receive } = await open(News, { as: 'anna' })
  const card = (await screen.findByText('Elternabend der 7b')).closest('article')!
  const { id } = platform.news.find(({ title }) => title === 'Elternabend der 7b')!
  within(card).getByText('0%')

  // One of eight is 12.5 percent, which shows as 13%. The seven others are the ones the list below
  // counts as missing.
  receive('user.7', 'news.confirmed', { news_id: id, statistics: { confirmed: { total: 8, current: 1 } } })
  await within(card).findByText('13%')
  await user.click(within(card).getByRole('button', { name: 'Liste anzeigen' }))
  await screen.findByText('Cora Keller')
  screen.getByText('7 Benutzer')
})

it('lets a reader confirm once, and keeps the button when that fails', async () => {
  const { screen, user, platform, sent } = await open(News, { as: 'cora' })
  const { id } = platform.news.find(({ title }) => title === 'Elternabend der 7b')!
  const path = `/channels/news/${id}/confirm`
  // Fails a single time, so the first press meets the error and the second gets through.
  platform.rules.push({ method: 'PUT', path, status: 500, times: 1 })
  await user.click(await screen.findByRole('button', { name: 'Lesebestätigung senden' }))
  // The button has the same name before and after the failure. Waiting for the request makes sure
  // that the first press was sent before the second follows.
  await expect.poll(() => sent('PUT', path)).toHaveLength(1)
  await user.click(await screen.findByRole('button', { name: 'Lesebestätigung senden' }))
  await screen.findByText('Lesebestätigung gesendet')
  expect(screen.queryByRole('button', { name: 'Lesebestätigung senden' })).toBeNull()
})

it('writes a storm of confirmations down in one go', async () => {
  const { screen, platform, receive } = await open(News, { as: 'anna' })
  const card = (await screen.findByText('Elternabend der 7b')).closest('article')!
  const { id: news_id } = platform.news.find(({ title }) => title === 'Elternabend der 7b')!
  // Has to watch the cache before the first event arrives, or an early write would go uncounted.
  const writes = vi.spyOn(await caches.open('custom'), 'put')
  for (let current = 1; current <= 300; current++)
    receive('user.7', 'news.confirmed', { news_id, statistics: { confirmed: { total: 300, current } } })
  await within(card).findByText('100%')
  await expect.poll(() => writes.mock.calls.length).toBe(1)
  // A body can be read only once, so a clone is read. The single write must hold the last count:
  // one made too early, with 1 of 300, would satisfy the check above as well.
  const [stored] = await Promise.all(writes.mock.calls.map(([, reply]) => reply.clone().text()))
  expect(stored).toContain('"current":300')
})
