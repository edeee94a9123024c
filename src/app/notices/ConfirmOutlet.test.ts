import { expect, it } from 'vitest'
import { confirmModal } from '@/core/notices/confirmModal'
import { open } from '@tests/open'
import ConfirmOutlet from './ConfirmOutlet.vue'

it('asks one question after the other, and takes closing for a no', async () => {
  const { screen, user } = await open(ConfirmOutlet)
  const buttons = { okTitle: 'Löschen', cancelTitle: 'Behalten' }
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
