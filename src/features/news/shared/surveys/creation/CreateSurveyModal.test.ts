/*
 * Drives the survey modal as 'anna' through its German labels and looks at the requests that
 * result. The first test fills in both steps, goes back and forth between them, and saves twice
 * because the first attempt is refused. The second leaves the modal by the history and by its
 * cancel button while a question is written.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { open } from '@tests/open'
import CreateSurveyModal from './CreateSurveyModal.vue'

it('keeps what was entered when the platform refuses it, and over both steps', async () => {
  const onSubmit = vi.fn()
  const { screen, user, platform, sent } = await open(
    { render: () => h(CreateSurveyModal, { modelValue: true, onSubmit }) },
    { as: 'anna' },
  )
  const next = () => screen.findByRole('button', { name: /^Weiter/ })
  expect(await next()).toHaveProperty('disabled', true)
  await user.type(screen.getByRole('textbox', { name: 'Frage 1' }), 'Wohin?')
  const [first, second] = screen.getAllByLabelText('Antwort hinzufügen')
  await user.type(first!, 'Zoo')
  await user.type(second!, 'Wald')
  await user.click(await next())
  // The end date is switched on and off again, so expires_at must still go out as null below.
  await user.click(await screen.findByLabelText(/^Enddatum/))
  await user.click(await screen.findByLabelText(/^Enddatum/))
  await user.click(await screen.findByLabelText(/^Anonyme Umfrage/))
  await user.click(await screen.findByRole('button', { name: 'Zurück' }))
  expect(await screen.findByRole('textbox', { name: 'Frage 1' })).toHaveProperty('value', 'Wohin?')
  await user.click(await next())
  await screen.findByRole('button', { name: 'Umfrage speichern' })

  // The rule holds for one request: the first save gets a 500, the second goes through.
  platform.rules.push({ method: 'POST', path: '/channels/surveys', status: 500, times: 1 })
  const save = () => screen.getByRole('button', { name: 'Umfrage speichern' })
  await user.click(save())
  // The button has to be free again before the second press, and by then onSubmit must not have
  // been called.
  await expect.poll(save).toHaveProperty('disabled', false)
  expect(onSubmit).not.toHaveBeenCalled()
  await user.click(save())
  await expect.poll(() => onSubmit.mock.calls).toMatchObject([[{ is_anonymous: true, expires_at: null }]])
  const [refused, accepted] = sent('POST', '/channels/surveys')
  // Equal bodies show that the refusal changed nothing in the draft.
  expect(accepted).toEqual(refused)
})

it('closes by the back button alone, and asks before it loses a question', async () => {
  const { screen, user, router } = await open(
    { render: () => h(CreateSurveyModal, { modelValue: true }) },
    { as: 'anna', at: '/more' },
  )
  const address = () => router.currentRoute.value.fullPath
  await user.type(await screen.findByRole('textbox', { name: 'Frage 1' }), 'Wohin?')
  router.back()
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  await expect.poll(() => screen.queryByRole('button', { name: 'Weiter bearbeiten' })).toBeNull()
  expect(screen.getByRole('textbox', { name: 'Frage 1' })).toHaveProperty('value', 'Wohin?')
  // Staying also has to leave the modal's own entry in the address, or the next step back would
  // leave from the wrong place.
  expect(address()).toContain('survey-creation')

  await user.click(screen.getByRole('button', { name: 'Abbrechen' }))
  await user.click(await screen.findByRole('button', { name: 'Verwerfen' }))
  await expect.poll(address).toBe('/more')
})
