/*
 * Checks that a lead can be activated, and a school that exists already cannot.
 */
import { expect, it } from 'vitest'
import { RouterView } from 'vue-router'
import { open } from '@tests/open'
import { uuid } from '../../../../../sandbox/records/uuid'

it('offers to activate a school only once', async () => {
  const at = `/management/${uuid('school', 3)}/school-quotations`
  const { screen, router } = await open(RouterView, { as: 'olga', at: `${at}/${uuid('lead', 1)}` })
  await screen.findByRole('link', { name: 'Aktivieren' })
  await router.push(`${at}/${uuid('school', 3)}`)
  // Waits for the second page, since the link would also be missing while nothing is shown yet.
  await screen.findByRole('heading', { name: 'Goethe-Schule' })
  expect(screen.queryByRole('link', { name: 'Aktivieren' })).toBeNull()
})
