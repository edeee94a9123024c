/*
 * Walks through the store for offers with the router in place, once as somebody who may add them
 * and once as somebody who may not. Single failures come from rules on the simulated platform,
 * whose received list shows which requests were made.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { RouterView } from 'vue-router'
import { open } from '@tests/open'

const offer = '/more/kivo-plus/00000000-0000-4000-8b00-000000000001'

it('adds an offer to the links of the school and removes it again, one press each', async () => {
  const { screen, user, platform } = await open(() => h(RouterView), { as: 'ada', at: offer })
  const add = await screen.findByRole('button', { name: 'Unter „Mehr“ hinzufügen' })
  // Set only after the page has loaded, so that it hits the reading that follows the adding. The
  // platform knows the offer without the "/more" of the page's address.
  platform.rules.push({ path: offer.replace('/more', ''), status: 500, times: 1 })
  await user.dblClick(add)
  // it was added, but how it stands now could not be read
  await screen.findByRole('alert')
  // Two quick clicks still add the offer once.
  expect(platform.received.filter(({ method }) => method === 'POST')).toHaveLength(1)
  await user.click(screen.getByRole('button', { name: 'Neu laden' }))
  await screen.findByText(/Ada Brandt hat dieses Angebot/, undefined, { timeout: 3000 })
  await user.click(screen.getByRole('button', { name: 'Entfernen' }))
  await screen.findByRole('button', { name: 'Unter „Mehr“ hinzufügen' })
})

it('shows an offer to those who may not add it', async () => {
  const { screen } = await open(() => h(RouterView), { as: 'anna', at: offer })
  await screen.findByRole('heading', { name: 'Lernkiste' })
  expect(screen.queryByRole('button', { name: /hinzufügen/ })).toBeNull()
})

it('explains the store until its card was closed', async () => {
  const { screen, user, platform } = await open(() => h(RouterView), { as: 'ada', at: '/more/kivo-plus' })
  await screen.findByRole('link', { name: /Mensaplan/ })
  // The button that brings the explanation back is missing as long as its card is open.
  expect(screen.queryByRole('button', { name: 'Über Kivo+' })).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Schließen' }))
  // Appears later than the usual second that such a search waits.
  await screen.findByRole('button', { name: 'Über Kivo+' }, { timeout: 6000 })
  // Closing is also stored with the platform, as the last request it received.
  await vi.waitFor(() => expect(platform.received.at(-1)).toMatchObject({ body: { 'users.hints.store.hidden': true } }))
})
