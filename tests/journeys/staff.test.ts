/*
 * Follows staff through the activation of a school, once from the search and once from a lead with
 * the setup behind it, and sees a student turned away from the administration. The tests act
 * through the pages and then compare with the sandbox: `received` shows the body that was sent,
 * `schools` the resulting record. `expectNoBarriers` judges a page as it is at that moment, so a
 * wait for the wanted state comes before it.
 */
import { expect, it } from 'vitest'
import { uuid } from '../../sandbox/records/uuid.ts'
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
  // Sent while still empty on purpose: the dialog has to name the missing field and stay open, for
  // the loop below fills in the same one.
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
  // The message above has already confirmed the activation, so the request must be in the list. If
  // it were not, `?.` turns that into a failed comparison instead of a TypeError.
  const activation = sandbox.platform.received.find(({ path }) => path.endsWith('/activate'))
  // Further fields in the body are allowed. The contact chosen by name above has to arrive as the
  // number 12.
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

it('activates a school from a lead, and sets it up at once', async () => {
  const [olga] = await signIn('olga')
  await olga.setViewportSize({ width: 1280, height: 800 })
  // Without `exact`, a name matches as a part and in either case, so 'Aktivieren' would also fit a
  // button 'Schule aktivieren'.
  const press = (name: string) => olga.getByRole('button', { name, exact: true }).click()
  // The percentage tells the steps apart: `step(25)` waits for 'Schule aktivieren 25 %
  // (Schiller-Gymnasium)', and 50, 75 and 100 follow.
  const step = (progress: number) =>
    olga.getByRole('heading', { name: `Schule aktivieren ${progress} % (Schiller-Gymnasium)` }).waitFor()
  await olga.goto(`/management/${uuid('school', 3)}/school-stats`)
  await olga.getByRole('link', { name: 'Angebote' }).click()
  await olga.getByText('Noch keine Schule gewählt').waitFor()
  await expectNoBarriers(olga)

  await press('Schule auswählen')
  const search = olga.getByRole('dialog')
  // First a school that is already a user: it brings a notice and leaves the dialog open, so the
  // next search can go on in it.
  await search.getByRole('searchbox').fill('Goethe')
  await search.getByRole('button', { name: /Goethe-Schule/ }).click()
  await olga.getByText(/^Diese Schule nutzt .* schon/).waitFor()
  await search.getByRole('searchbox').fill('Schiller')
  await search.getByRole('button', { name: /Schiller-Gymnasium/ }).waitFor()
  await expectNoBarriers(olga)
  await search.getByRole('button', { name: /Schiller-Gymnasium/ }).click()
  // The page is judged and used again only when the dialog is gone.
  await search.waitFor({ state: 'detached' })
  await expectNoBarriers(olga)
  await olga.getByRole('link', { name: 'Aktivieren' }).click()

  await step(25)
  await expectNoBarriers(olga)
  for (const [field, choice] of [
    ['Account-Manager der Schule', 'Olga Roth'],
    ['CRM ID (Kontaktperson)', 'Ute Sander'],
  ] as const) {
    await olga.getByRole('combobox', { name: field }).click()
    await olga.getByRole('option', { name: choice }).click()
  }
  await press('Aktivieren')

  await step(50)
  // Activation puts the new school at the end of the list, so this must wait until step 50 is
  // shown. The address below confirms that it is the right one.
  const school = sandbox.platform.schools.at(-1)!
  expect(olga.url()).toContain(`/activation/${school.uuid}/data/properties`)
  await olga.getByText('Kalender aktivieren').click()
  // No button saves this. The click itself has to reach the platform's record, which is read again
  // at each poll.
  await expect.poll(() => school.properties['calendars.enabled']).toBe(true)
  await expectNoBarriers(olga)
  await press('Weiter')
  await step(75)
  await expectNoBarriers(olga)
  await press('Überspringen')
  await step(100)
  await expectNoBarriers(olga)
  await olga.getByRole('link', { name: 'Andere Schule aktivieren' }).click()
  await olga.waitForURL(`**/school-quotations/${school.uuid}`)
  await olga.getByRole('button', { name: /Olga Roth\s*Goethe-Schule/ }).waitFor()
})

it('keeps a student out of the administration', async () => {
  const [ben] = await signIn('ben')
  await ben.goto('/management/goethe/users/users')
  await ben.waitForURL('**/news')
  // The address may change before anything is drawn, so a heading has to appear too.
  await ben.getByRole('heading').first().waitFor()
})
