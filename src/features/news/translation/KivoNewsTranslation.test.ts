import { expect, it } from 'vitest'
import { h, ref } from 'vue'
import type { Survey } from '@/api/replies/chat'
import { getDetails } from '@/models/chat/surveys'
import { updateProps } from '@/models/people/account'
import { open } from '@tests/open'
import TranslationButton from '../shared/TranslationButton.vue'

it('lets somebody answer all questions of a survey in his own language', async () => {
  const survey = ref<Survey>()
  const { screen, user, sent } = await open(
    { render: () => survey.value && h(TranslationButton, { survey: survey.value, label: 'Übersetzen' }) },
    { as: 'ben' },
  )
  // as he did with a news item, for which the platform offers more languages
  await updateProps({ 'news.default.language': 'AR' })
  survey.value = (await getDetails(1)).data
  await user.click(await screen.findByRole('button', { name: 'Übersetzen' }))
  await screen.findByLabelText('[AR] Zoo')
  expect(await screen.findByRole('combobox')).toHaveProperty('value', 'AR')
  await user.selectOptions(await screen.findByRole('combobox'), 'TR')
  await user.click(await screen.findByLabelText('[TR] Zoo'))

  // what is chosen in one language is chosen in the other, and the keyboard stays at the tabs
  await user.click(screen.getByRole('tab', { name: 'Original' }))
  expect(document.activeElement?.textContent).toContain('Original')
  expect(await screen.findByLabelText('Zoo')).toHaveProperty('checked', true)
  await user.click(screen.getByLabelText('Obst'))
  await user.type(screen.getByLabelText('Was sollen wir noch wissen?'), 'Nichts')
  await user.click(screen.getByRole('button', { name: 'Antwort senden' }))
  await expect.poll(() => sent('PUT', '/channels/surveys/1/vote')).toHaveLength(1)
})
