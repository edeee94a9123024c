/*
 * Opens the cloud page as a user with a personal folder. Nothing may be busy any more before the
 * missing text proves anything; a search without results then has its own message.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import Cloud from './Cloud.vue'

it('says that there is nothing only to those who have no folder of their own either', async () => {
  const { screen, user } = await open(Cloud, { as: 'hugo' })
  await screen.findByText('Meine Dateien')
  await expect.poll(() => document.querySelector('[aria-busy="true"]')).toBeNull()
  expect(screen.queryByText('Hier gibt es noch nichts')).toBeNull()
  await user.type(screen.getByRole('searchbox'), 'Chor')
  await screen.findAllByText(/Nichts zu „Chor“ gefunden/)
})
