import { expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import { open } from '../../../../tests/support/open'
import KivoNewsTemplatesModal from './KivoNewsTemplatesModal.vue'

const Templates = defineComponent(
  () => () => h(KivoNewsTemplatesModal, { existingNews: { title: 'Elternabend', content: 'Um 19 Uhr' } }),
)

it('keeps the words of a news item as a template, and finds templates without losing the search', async () => {
  const { screen, user, sent } = await open(Templates, { as: 'anna' })
  await user.click(await screen.findByRole('button', { name: 'Neue Vorlage' }))
  await user.click(await screen.findByRole('button', { name: 'Vorlage speichern' }))
  await screen.findByText('Elternabend')
  expect(sent('POST', '/news-templates')).toEqual([{ title: 'Elternabend', content: 'Um 19 Uhr' }])

  await user.type(screen.getByRole('searchbox'), 'Ausflug & mehr')
  await expect.poll(() => screen.queryByText('Elternabend')).toBeNull()
  await user.clear(await screen.findByRole('searchbox'))
  await screen.findByText('Elternabend')

  await user.click(screen.getByRole('button', { name: 'Vorlage löschen' }))
  await screen.findByText(/Sie haben noch keine Vorlagen/)
})
