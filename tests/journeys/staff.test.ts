import { expect, it } from 'vitest'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

it('turns a school of the sales records into one on the platform', async () => {
  // each visit of these pages is reported
  expectErrors(/^marketing - /)
  const [olga] = await signIn('olga')
  await olga.goto('/select-school?keyword=Schiller-G')
  await olga.getByRole('button', { name: /Schiller-Gymnasium/ }).click()
  await olga.getByRole('button', { name: 'Schule aktivieren' }).click()

  const dialog = olga.getByRole('dialog', { name: /Schiller-Gymnasium/ })
  const submit = dialog.getByRole('button', { name: 'Aktivieren' })
  await submit.click()
  await dialog.getByText('Bitte ausfüllen: Account-Manager der Schule').waitFor()
  await expectNoBarriers(olga)
  for (const [field, choice] of [
    ['Account-Manager der Schule', 'Olga Roth'],
    ['CRM ID (Kontaktperson)', 'Ute Sander'],
  ] as const) {
    await dialog.getByRole('combobox', { name: field }).click()
    await dialog.getByRole('option', { name: choice }).click()
  }
  await submit.click()
  await olga.getByText('Schiller-Gymnasium ist aktiviert.').waitFor()
  await olga.waitForURL('**/select-school')
  const activation = sandbox.platform.received.find(({ path }) => path.endsWith('/activate'))
  expect(activation?.body).toMatchObject({
    name: 'Schiller-Gymnasium',
    shortcut: 'SCH',
    locale: 'de',
    contact_person_id: 12,
    school_contact_email: 'sander@schule.example',
  })

  await olga.getByRole('searchbox').fill('Schiller-G')
  await olga.getByRole('button', { name: /^Anmelden bei: Schiller/ }).click()
  await olga.waitForURL('**/news')
})

it('keeps a student out of the administration', async () => {
  const [ben] = await signIn('ben')
  await ben.goto('/management/goethe/users/users')
  await ben.waitForURL('**/news')
  await ben.getByRole('heading').first().waitFor()
})
