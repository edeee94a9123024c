/*
 * Uploads a timetable, turns it into a period of its own and saves it, with one failure on the
 * way. Changes collect on the page until they are saved, so following a link or choosing another
 * year first asks what to do with them. The test saves through that question twice: the first
 * attempt fails and must keep everything, the second succeeds and moves on.
 */
import { expect, it } from 'vitest'
import { uuid } from '../../sandbox/records/uuid.ts'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

const address = `/management/${uuid('school', 3)}/periods/schoolyears/2`
const periods = '/timetables/3/years/2/periods'

it('makes a timetable that comes two weeks after the first a period of its own', async () => {
  const [ada] = await signIn('ada')
  await ada.setViewportSize({ width: 1280, height: 800 })
  const token = await ada.evaluate(() => localStorage.getItem('auth_token'))
  const plan = { name: 'Neu.xml', mimeType: 'text/xml', buffer: Buffer.from('<plan/>') }
  const headers = { authorization: `Bearer ${token}` }
  // Sent before the page is opened, so the new timetable is already waiting when it loads.
  await ada.request.post('/sandbox/timetable/upload/asc/web-1.0.0', { headers, multipart: { plan } })

  await ada.goto(address)
  const press = (name: string | RegExp) => ada.getByRole('button', { name }).click()
  await ada.getByText('Ein neuer Stundenplan ist da.').waitFor()
  await expectNoBarriers(ada)
  await press('Änderungen ansehen')
  await ada.getByRole('button', { name: /^34 Unterrichtsstunden/ }).waitFor()
  await expectNoBarriers(ada)
  // the days that somebody chose outlast a look at the details
  const dialog = ada.getByRole('dialog')
  await dialog.getByRole('button', { name: 'Bis' }).click()
  // The day chosen here has to come back in the new period, there written as „30.07.“.
  await dialog.getByRole('button', { name: /30\. Juli/ }).click()
  await press('Übernehmen')
  await press(/^34 Unterrichtsstunden/)
  await ada.getByText('Hinzugefügt', { exact: true }).first().waitFor()
  await expectNoBarriers(ada)
  await dialog.getByRole('button', { name: 'Schließen' }).click()
  await press('Neue Periode anlegen')
  // The new period is called „Periode X“ until it is saved; loaded again afterwards, it is
  // „Periode 3“.
  const added = ada.getByRole('region', { name: 'Periode X' })
  await added.getByText('Neu.xml').waitFor()
  await added.getByText(/^30\.07\./).waitFor()
  await expectNoBarriers(ada)

  // a refusal loses neither the page nor what was changed
  expectErrors(/500/)
  // Restricted to PUT, so it strikes the saving and leaves reading from the same path alone.
  sandbox.platform.rules.push({ method: 'PUT', path: periods, status: 500, times: 1 })
  await ada.getByRole('link', { name: 'Exporte' }).click()
  await dialog.getByText('Änderungen speichern?').waitFor()
  await expectNoBarriers(ada)
  await dialog.getByRole('button', { name: 'Speichern', exact: true }).click()
  await dialog.waitFor({ state: 'detached' })
  await ada.getByRole('heading', { name: 'Periode X' }).waitFor()
  // The link to the exports was clicked, but the failed saving has to keep the address where it
  // was.
  expect(new URL(ada.url()).pathname).toBe(address)

  // another year asks too, and comes once all is saved
  await press(/Schuljahr$/)
  await ada.getByRole('menuitem').last().click()
  // The rule is used up by now, so the same unsaved changes go through and the chosen year opens.
  await dialog.getByRole('button', { name: 'Speichern', exact: true }).click()
  await ada.waitForURL('**/schoolyears/1')
  await ada.getByRole('heading', { name: 'Periode 1' }).waitFor()
  // Loads the first year again, so the period shown comes from the platform and not from what the
  // page remembered.
  await ada.goto(address)
  await ada.getByRole('region', { name: 'Periode 3' }).getByText('Neu.xml').waitFor()

  // The last steps run at the size of a phone, so that the narrow layout is checked for barriers
  // too.
  await ada.setViewportSize({ width: 412, height: 823 })
  await press('Vergangene Perioden anzeigen')
  await press('Stundenplan Erster Stundenplan')
  await ada.getByRole('button', { name: 'Auswählen: Neu.xml' }).waitFor()
  await expectNoBarriers(ada)
})
