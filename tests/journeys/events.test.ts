/*
 * Takes one event from the author's form to a guest's notifications and back to the author for a
 * change of its title. The author invites a group instead of a single person, and the guest's
 * session finds the event by the title typed at the start. In between, the test checks that the
 * dialogs keep what was typed and leave the address as it was.
 */
import { expect, it } from 'vitest'
import { expectNoBarriers, signIn } from '../support/journey.ts'

it('takes an event from its author to the guests, and lets her change it without leaving her page', async () => {
  const [anna, cora] = await signIn('anna', 'cora')
  await anna.getByRole('button', { name: 'Neu erstellen' }).click()
  await anna.getByRole('button', { name: 'Termin erstellen' }).click()
  const editor = anna.getByRole('dialog', { name: 'Neuer Termin' })
  await editor.getByRole('textbox', { name: 'Titel' }).fill('Lesenacht')
  await editor.getByRole('textbox', { name: 'Beschreibung' }).fill('Treffpunkt: **Bücherei**')
  await expectNoBarriers(anna)

  await editor.getByRole('button', { name: /Nur für mich/ }).click()
  await anna.getByRole('button', { name: 'Klassen' }).click()
  // With force, Playwright skips its checks whether the box itself can be clicked, for instance
  // when something is drawn over it.
  await anna.getByRole('checkbox', { name: /Eltern 7b/ }).check({ force: true })
  await expectNoBarriers(anna)
  // back to the first page, where everything still stands
  await anna.getByRole('button', { name: 'Teilnehmer hinzufügen' }).click()
  await editor.getByRole('button', { name: /1 Gruppe/ }).waitFor()
  expect(await editor.getByRole('textbox', { name: 'Titel' }).inputValue()).toBe('Lesenacht')
  await editor.getByRole('button', { name: 'Termin erstellen' }).click()
  await editor.waitFor({ state: 'detached' })
  // The closed editor must leave nothing behind in the query, or a reload could bring it back.
  expect(new URL(anna.url()).search).toBe('')

  // the notice about it leaves the next thing to create in reach
  await anna.getByText('Der Termin ist gespeichert.').waitFor()
  await anna.getByRole('button', { name: 'Neu erstellen' }).click()
  // A trial run does all the checks of a click without clicking. A notice lying over the button
  // would make it fail after two seconds.
  await anna.getByRole('button', { name: 'Krankmeldung einsenden' }).click({ trial: true, timeout: 2000 })

  await cora.goto('/notification-centre')
  await cora.getByRole('button', { name: /Lesenacht/ }).click()
  await cora.getByRole('dialog').getByText('Bücherei').waitFor()
  await expectNoBarriers(cora)

  await anna.goto('/calendar/7/list')
  await anna.getByRole('button', { name: /Lesenacht Eltern 7b/ }).click()
  const details = anna.getByRole('dialog', { name: 'Details zum Termin' })
  const edit = () => details.getByRole('button', { name: 'Termin bearbeiten' }).click()
  // Not bound to the details dialog, so it finds the title field wherever the editor is drawn.
  const name = anna.getByRole('textbox', { name: 'Titel' })
  await edit()
  await name.fill('Lange Lesenacht')
  await anna.getByRole('button', { name: 'Speichern' }).click()
  await details.getByRole('heading', { name: 'Lange Lesenacht' }).waitFor()

  // the back button closes the editor only
  await edit()
  await name.waitFor()
  await anna.goBack()
  await name.waitFor({ state: 'detached' })
  // Going back once must take away the editor but leave the details below it, with the title saved
  // before.
  await details.getByRole('heading', { name: 'Lange Lesenacht' }).waitFor()
})
