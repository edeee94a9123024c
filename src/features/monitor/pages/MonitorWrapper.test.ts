/*
 * Runs the public monitor page against a simulated platform and moves the clock by hand, because
 * the page refreshes in minutes and retries in seconds. The tests cover a long series of refusals
 * with the recovery after it, a layout with unknown and empty parts, and a survey that can only be
 * read. They wait for the first plan before they change what the platform answers, so that the
 * change meets a page already in use.
 */
import { within } from '@testing-library/dom'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { h } from 'vue'
import { RouterView } from 'vue-router'
import { complaints } from '@/core/notices/notices'
import { open } from '@tests/open'

const path = '/public/monitors/single'

beforeEach(() => {
  // Only the timers are faked, so `Date` stays real. They also run on with real time, without
  // which the waiting queries could stall.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'], shouldAdvanceTime: true })
})
afterEach(() => void vi.useRealTimers())

it('keeps the last plan through refusals, says when it gives up, and begins anew every three minutes', async () => {
  const { screen, platform } = await open(() => h(RouterView), { at: '/monitor/view?token=halle&begins_at=2027-03-10' })
  // Compares the beginning only, because the recorded path carries the query as well.
  const asked = () => platform.received.filter((request) => request.path.startsWith(path)).length
  await screen.findByRole('button', { name: 'Mittwoch, 10. März' })
  expect(platform.received.at(-1)!.path).toContain('substitution_date=2027-03-10')
  await vi.waitFor(() => expect(screen.queryByText(/lade Basisdaten/)).toBeNull())

  const before = complaints.length
  // Without `times` the refusal lasts until the rules are emptied further down.
  platform.rules.push({ path, status: 401, body: { data: null, meta: { errors: ['Nicht angemeldet'] } } })
  const first = asked()
  await vi.advanceTimersByTimeAsync(180_000)
  await vi.waitFor(() => expect(asked()).toBe(first + 1))
  // A first refusal is not announced yet. The message comes after the third, two pauses of 15
  // seconds later.
  expect(screen.queryByText('Versuche es erneut')).toBeNull()
  for (let attempt = 2; attempt < 4; attempt++) {
    await vi.advanceTimersByTimeAsync(15_000)
    await vi.waitFor(() => expect(asked()).toBe(first + attempt))
  }
  await screen.findByText(/Versuche es erneut/)
  // The old plan stays on display beside the message.
  screen.getByRole('button', { name: 'Mittwoch, 10. März' })
  // A display has nobody to read notices, so the refusals must add none, and the 401 must not lead
  // to another page.
  expect(complaints).toHaveLength(before)
  expect(location.pathname).toBe('/monitor/view')

  // earlier sequences go on beside later ones until one of them gives up
  for (let step = 0; step < 60 && !screen.queryByText(/konnte nicht geladen werden/); step++)
    await vi.advanceTimersByTimeAsync(15_000)
  // The loop covers at most 60 × 15 seconds, which is 15 minutes. If no sequence has given up by
  // then, the test fails here.
  await screen.findByText(/konnte nicht geladen werden/)
  platform.rules = []
  // The next regular start, three minutes on, gets a plan again and clears the message.
  await vi.advanceTimersByTimeAsync(180_000)
  await vi.waitFor(() => expect(screen.queryByText(/konnte nicht geladen werden/)).toBeNull())
  screen.getByRole('button', { name: 'Mittwoch, 10. März' })
})

it('keeps a place for parts that it does not know, and joins the comments of the day', async () => {
  const { screen, platform } = await open(() => h(RouterView), { at: '/monitor/view?token=halle' })
  await screen.findByText(/Die Mensa bleibt/)
  const box = { css_classes: 'p-2', style: '' }
  const parts = [
    { ...box, type: 'WEATHER', data: {} },
    { ...box, type: 'HEADER', data: { daily_comments: [{ comment: 'Eins' }, { comment: 'Zwei' }] } },
    { ...box, type: 'HEADER', data: null },
  ]
  const layout = { css_classes: 'shown', style: '' }
  platform.rules.push({ path, status: 200, body: { data: { layout, parts }, meta: {} } })
  await vi.waitFor(() => expect(screen.queryByText(/lade Basisdaten/)).toBeNull())
  // The new layout arrives with the next regular request.
  await vi.advanceTimersByTimeAsync(180_000)
  await screen.findByText('Eins ~ Zwei')
  // Ids come from the type, and a repeated type gets a number. The unknown part and the header
  // without data keep their places in the order.
  expect([...document.querySelector('.shown')!.children].map(({ id }) => id)).toEqual([
    'WEATHER-part',
    'HEADER-part',
    'HEADER-part-2',
  ])
})

it('shows what a survey asks, and asks nobody for an answer', async () => {
  const { screen } = await open(() => h(RouterView), { at: '/monitor/view?token=halle' })
  const [question] = await screen.findAllByText('Wer hilft beim Schulfest?')
  const card = within(question!.closest<HTMLElement>('.survey-card')!)
  card.getByText(/Wir helfen am Stand/)
  // `getAllByRole` throws when there are no radio buttons, so `every` cannot pass on an empty
  // list.
  expect(card.getAllByRole('radio').every((answer) => (answer as HTMLInputElement).disabled)).toBe(true)
  expect(card.queryByText('Antwort senden')).toBeNull()
})
