/*
 * Checks that questions asked through confirmModal appear one at a time and that each promise
 * settles. A yes gives true; declining, closing or leaving the page gives false.
 */
import { expect, it } from 'vitest'
import { confirmModal } from '@/core/notices/confirmModal'
import { open } from '@tests/open'

/**
 * Renders nothing, so no dialog or button found below belongs to the page.
 */
const page = () => null

it('asks one question after the other, and takes closing for a no', async () => {
  const { screen, user } = await open(page)
  const buttons = { okTitle: 'Löschen', cancelTitle: 'Behalten' }
  // All three are asked before the first is answered, so two of them have to wait.
  const answers = ['Datei löschen?', 'Ordner löschen?', 'Alles löschen?'].map((title) =>
    confirmModal({ title, text: 'Das ist endgültig.', ...buttons }),
  )
  await screen.findByRole('dialog', { name: 'Datei löschen?' })
  expect(screen.getAllByRole('dialog')).toHaveLength(1)
  await user.click(screen.getByRole('button', { name: 'Löschen' }))
  await screen.findByRole('dialog', { name: 'Ordner löschen?' })
  await user.click(screen.getByRole('button', { name: 'Behalten' }))
  await screen.findByRole('dialog', { name: 'Alles löschen?' })
  await user.click(screen.getByRole('button', { name: 'Schließen' }))
  expect(await Promise.all(answers)).toEqual([true, false, false])
})

it('leaves no question behind when the user goes to another page', async () => {
  const { screen, router } = await open(page)
  const answer = confirmModal({ title: 'Datei löschen?', okTitle: 'Löschen', cancelTitle: 'Behalten' })
  await screen.findByRole('dialog')
  await router.push('/help')
  // If leaving did not answer the question, this would wait until the test times out, as would any
  // caller of confirmModal.
  expect(await answer).toBe(false)
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
})
