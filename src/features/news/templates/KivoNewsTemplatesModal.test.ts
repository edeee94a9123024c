/*
 * Runs the templates modal against the test platform, with a news item whose words can become a
 * template. The tests cover saving, searching and deleting, leaving a half-written template, and a
 * list that cannot be loaded.
 */
import { expect, it } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { open } from '../../../../tests/support/open'
import KivoNewsTemplatesModal from './KivoNewsTemplatesModal.vue'

/**
 * The blank after the title matters: a later test types 'mit Frühstück' right behind it and
 * expects 'Elternabend mit Frühstück'.
 */
const Templates = defineComponent(
  () => () => h(KivoNewsTemplatesModal, { existingNews: { title: 'Elternabend ', content: 'Um 19 Uhr\n' } }),
)
/**
 * Starts as false so that the last test can set its rule before the modal is mounted and asks for
 * the list.
 */
const shown = ref(false)

it('keeps the words of a news item as a template, and finds templates without losing the search', async () => {
  const { screen, user, sent, platform } = await open(Templates, { as: 'anna' })
  await user.click(await screen.findByRole('button', { name: 'Neue Vorlage' }))
  const save = await screen.findByRole('button', { name: 'Vorlage speichern' })
  // the template is stored, but nobody hears of it
  platform.rules.push({ method: 'POST', path: '/news-templates', status: 502, arrives: true, times: 1 })
  await user.click(save)
  await expect.poll(() => sent('POST', '/news-templates')).toHaveLength(1)
  // Waits until the button is free again, since the second press is meant to be a real second
  // attempt.
  await expect.poll(() => save.ariaDisabled).toBeNull()
  await user.click(save)
  await screen.findByText('Elternabend')
  // Still one POST after two presses: the second attempt has to notice the template that the first
  // one stored, or there would be two of them.
  expect(sent('POST', '/news-templates')).toHaveLength(1)

  await user.type(screen.getByRole('searchbox'), 'Ausflug & mehr')
  await expect.poll(() => screen.queryByText('Elternabend')).toBeNull()
  // The search box is looked up anew, and must still be there when nothing was found.
  await user.clear(await screen.findByRole('searchbox'))
  await screen.findByText('Elternabend')

  await user.click(screen.getByRole('button', { name: /^Vorlage löschen/ }))
  await user.click(await screen.findByRole('button', { name: 'Löschen' }))
  // The only template is gone, so the text for an empty list has to appear.
  await screen.findByText(/Sie haben noch keine Vorlagen/)
})

it('asks before a step back to the templates loses one that is being written', async () => {
  const { screen, user } = await open(Templates, { as: 'anna' })
  await user.click(await screen.findByRole('button', { name: 'Neue Vorlage' }))
  const title = await screen.findByLabelText('Titel')
  await user.type(title, 'mit Frühstück')
  await user.click(screen.getByRole('button', { name: 'Zurück' }))
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  // The question must have closed before the form is used again.
  await expect.poll(() => screen.queryByRole('button', { name: 'Weiter bearbeiten' })).toBeNull()
  expect(title).toHaveProperty('value', 'Elternabend mit Frühstück')
  await user.click(screen.getByRole('button', { name: 'Zurück' }))
  await user.click(await screen.findByRole('button', { name: 'Verwerfen' }))
  await screen.findByRole('button', { name: 'Neue Vorlage' })
})

it('says nothing about templates as long as the platform does not answer', async () => {
  const page = await open(
    defineComponent(() => () => shown.value && h(Templates)),
    { as: 'anna' },
  )
  page.platform.rules.push({ method: 'GET', path: '/news-templates', status: 500 })
  shown.value = true
  await page.screen.findByRole('button', { name: 'Neu laden' })
  // A failed request must not look like an empty list, so only the button for loading again may
  // show.
  expect(page.screen.queryByText(/Sie haben noch keine Vorlagen/)).toBeNull()
})
