import { expect, it } from 'vitest'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

it('takes a report about a news item, and keeps its text until it has arrived', async () => {
  expectErrors(/500/)
  const [ben] = await signIn('ben')
  const news = ben.getByRole('article').filter({ hasText: 'Schulfest: Wer hilft mit?' })
  await news.getByRole('button', { name: 'Aktionen' }).click()
  await ben.getByRole('menuitem', { name: 'Inhalt melden' }).click()
  await ben.getByRole('heading', { name: 'Feedback' }).waitFor()
  await expectNoBarriers(ben)

  sandbox.platform.rules.push({ path: '/services/support/feedback', status: 500, times: 1 })
  const text = ben.getByLabel('Ihr Feedback')
  await text.fill('Dieser Aufruf ist nicht echt.')
  await ben.getByRole('button', { name: 'Absenden' }).click()
  await ben.getByText('nicht angekommen').waitFor()
  await expectNoBarriers(ben)
  expect(await text.inputValue()).toBe('Dieser Aufruf ist nicht echt.')

  await ben.getByRole('button', { name: 'Absenden' }).click()
  await ben.getByText('Nachricht ist bei uns angekommen').waitFor()
  expect(sandbox.platform.mails.at(-1)).toMatchObject({ to: 'support@kivo.example' })
  await text.waitFor({ state: 'detached' })
})
