/*
 * Checks that a user without a last name has to enter one before he gets to the page he asked for.
 */
import { expect, it } from 'vitest'
import { expectNoBarriers, signIn } from '../support/journey.ts'

it('lets somebody without a last name enter it, and then see what he had opened', async () => {
  const [nils] = await signIn('nils')
  const name = nils.getByLabel('Nachname')
  await name.waitFor()
  await expectNoBarriers(nils)
  await nils.reload()
  await name.fill('Berg')
  // Going back must neither lead past the form nor empty the field.
  await nils.goBack()
  await expect.poll(() => nils.url()).toContain('/fill-user-details')
  expect(await name.inputValue()).toBe('Berg')

  await nils.goto('/channels')
  await name.fill('Berg')
  await nils.getByRole('button', { name: 'Speichern' }).click()
  await nils.waitForURL('**/channels')
  // After a reload the form would return if the name had not been kept.
  await nils.reload()
  await nils.getByRole('heading', { level: 1 }).first().waitFor()
  expect(nils.url()).toContain('/channels')
})
