/*
 * Drives the entry and notice lists of course 1000 through the mounted app, signed in as anna and
 * starting from one address or its notices variant. Steps are clicks on the rendered page, while
 * results are read from three places: the page itself, the query of the current route and
 * `platform.received`, the requests that have arrived. As replies come later than clicks, counts
 * are taken before a step and polled after it.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { scrollDown } from '@tests/sight'

const address = '/classbooks/2/overview/courses/details/1000/entries/entries?entity=courses'

it('narrows the list to what is incomplete, and leaves out nothing while that is completed', async () => {
  const { screen, user, router, platform } = await open({ template: '<RouterView />' }, { as: 'anna', at: address })
  await user.click(await screen.findByRole('radio', { name: /^Unvollständig \(\d+\)/ }))
  // The comparison is exact: choosing a chip clears every other key of the query except `entity`,
  // which belongs to the list in the left column.
  await expect.poll(() => router.currentRoute.value.query).toEqual({ entity: 'courses', filters: 'is_open' })
  const rows = () => screen.findAllByRole('button', { name: /Bitte das Thema eintragen|Bitte Abwesenheiten/ })
  const incomplete = (await rows()).length
  await user.click((await rows())[0]!)
  await user.type(await screen.findByRole('textbox', { name: 'Themen' }), 'Ganz neu')
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await screen.findByRole('button', { name: /Ganz neu/ })
  // A row matches for a missing topic or for missing absences, so filling in the topic alone need
  // not take it out of the count.
  await expect.poll(async () => (await rows()).length).toBeLessThanOrEqual(incomplete)

  const asked = () => platform.received.filter(({ path }) => path.includes('/entries/courses/1000')).length
  const before = asked()
  scrollDown()
  await expect.poll(asked).toBeGreaterThan(before)
})

it('counts what is incomplete again, also when a lesson was closed before it was saved', async () => {
  const { screen, user, platform } = await open({ template: '<RouterView />' }, { as: 'anna', at: address })
  // The ampersand matters: without it, `limit=10` or `limit=15` would be counted as well.
  const counted = () => platform.received.filter(({ path }) => path.includes('limit=1&')).length
  await screen.findByRole('radio', { name: /^Unvollständig \(\d+\)/ })
  await user.click((await screen.findAllByRole('button', { name: /Deutsch 7b.*Themen/ }))[0]!)
  await user.type(await screen.findByRole('textbox', { name: 'Themen' }), 'Ganz neu')
  const release = platform.hold('/classbooks/entries/*')
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await user.click(screen.getAllByRole('button', { name: 'Schließen' })[0]!)
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  // Taken once the dialog has gone and before the save is released, so that requests made on
  // opening the lesson do not count.
  const before = counted()
  release()
  await screen.findByRole('button', { name: /Ganz neu/ })
  await expect.poll(counted).toBeGreaterThan(before)
})

it('takes the filters of the window only when they are accepted', async () => {
  // Only the `entries` right before the question mark is replaced:
  // `/entries/entries?entity=courses` becomes `/entries/notices?entity=courses`.
  const page = await open({ template: '<RouterView />' }, { as: 'anna', at: address.replace(/entries\?/, 'notices?') })
  const { screen, user, router } = page
  const query = () => router.currentRoute.value.query
  await user.click(await screen.findByRole('radio', { name: 'Filter …' }))
  await user.click(await screen.findByRole('checkbox', { name: 'Lob' }))
  await user.click(screen.getAllByRole('button', { name: 'Schließen' }).at(-1)!)
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  expect(query()).toEqual({ entity: 'courses' })
  expect(screen.getByRole<HTMLInputElement>('radio', { name: 'Alle' }).checked).toBe(true)

  await user.click(screen.getByRole('radio', { name: 'Filter …' }))
  await user.click(await screen.findByRole('checkbox', { name: 'Lob' }))
  await user.click(screen.getByRole('button', { name: 'Filter anwenden' }))
  // A partial match, because accepting also writes the `begins_at` and `ends_at` with which the
  // draft was filled.
  await expect.poll(query).toMatchObject({ filters: 'CUSTOM', notice_categories: [expect.any(String)] })
  await user.click(screen.getByRole('radio', { name: 'Alle' }))
  await expect.poll(query).toEqual({ entity: 'courses', filters: 'ALL' })
})
