/*
 * Mounts the navigation bar and checks that its create menu follows the rights of the user and
 * that its tabs depend on a known user. Rights are written into the user's record while the bar is
 * shown, so the tests also cover its reaction to a change.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { me, me_id } from '@/models/people/me'
import { users } from '@/models/people/users'
import KivoNavBar from './KivoNavBar.vue'

/**
 * Sets the rights to exactly those named: allow('create-news') gives { 'create-news': 1 }, and
 * allow() gives an empty record.
 */
const allow = (...rights: string[]) =>
  users.insertOrUpdate({ id: me.value!.id, can: Object.fromEntries(rights.map((right) => [right, 1])) })

it('offers to create what the user may create', async () => {
  const { screen, user } = await open(KivoNavBar, { as: 'ben', at: '/more' })
  allow()
  await expect.poll(() => screen.queryByRole('button', { name: /Neu erstellen/ })).toBeNull()

  allow('create-news')
  await user.click(await screen.findByRole('button', { name: /Neu erstellen/ }))
  const menu = await screen.findByRole('dialog', { name: 'Neu erstellen' })
  // Compares the whole list in its order, so an action offered without its right would show up
  // here too.
  expect([...menu.querySelectorAll('button')].map(({ textContent }) => textContent)).toEqual([
    'Datei hochladen',
    'News schreiben',
  ])

  // the tab of the page below the menu leads back to it
  await user.click(screen.getByRole('link', { name: /Mehr/ }))
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
})

it('opens the editor of events in the address, on the same page', async () => {
  const { screen, user, router } = await open(KivoNavBar, { as: 'anna', at: '/settings?a=b' })
  allow('create-events')
  await user.click(await screen.findByRole('button', { name: /Neu erstellen/ }))
  await user.click(await screen.findByRole('button', { name: 'Termin erstellen' }))
  // The query that was there has to survive: event-creation is added behind a=b, and the path
  // stays.
  await expect.poll(() => router.currentRoute.value.fullPath).toBe('/settings?a=b&event-creation=true')
  // Not polled, so the create menu must have closed by the time the address has changed.
  expect(screen.queryByRole('dialog')).toBeNull()
})

it('shows the tabs of the school only, once that is known', async () => {
  const { screen } = await open(KivoNavBar, { as: 'anna', at: '/settings' })
  expect(screen.getAllByRole('link')).not.toEqual([])
  // Without an id there is no signed-in user any more, and the bar must not keep the tabs it
  // showed before.
  me_id.value = null
  await expect.poll(() => screen.queryAllByRole('link')).toEqual([])
})
