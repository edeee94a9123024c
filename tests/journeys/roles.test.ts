/*
 * Lets Ada create a role and change what it may do, first at desk size and then at phone size, and
 * lets Olga ask how many people a query finds. The phone part relies on what was saved at the
 * desk, and the last steps of Ada's journey give her the new role herself. Changes left unsaved
 * are tried both ways, kept once and discarded once.
 */
import { expect, it } from 'vitest'
import { uuid } from '../../sandbox/records/uuid.ts'
import { expectNoBarriers, signIn } from '../support/journey.ts'

const school = `/management/${uuid('school', 3)}`
const wide = { width: 1280, height: 800 }
const small = { width: 412, height: 823 }

it('lets an administrator say what roles, teachers and parents may do, on a desk and on a phone', async () => {
  const [ada] = await signIn('ada')
  await ada.setViewportSize(wide)
  await ada.goto(`${school}/roles`)
  await ada.getByRole('button', { name: 'Neue Rolle anlegen' }).click()
  // A locator is looked up anew at each use, so this one name serves for whichever dialog is open
  // at the time.
  const dialog = ada.getByRole('dialog')
  await dialog.getByRole('textbox', { name: 'Name' }).fill('Elternbeirat')
  await expectNoBarriers(ada)
  await dialog.getByRole('button', { name: 'Rolle anlegen' }).click()
  await ada.getByRole('heading', { name: 'Elternbeirat' }).waitFor()
  // The closing dialog has to be gone first, since the next wait for a dialog would otherwise find
  // the old one.
  await dialog.waitFor({ state: 'detached' })
  // This changes the role without saving, and leaving by the link below is what brings up the
  // question.
  await ada.getByText('News schreiben').click()
  await expectNoBarriers(ada)
  await ada.getByRole('link', { name: 'Rechte im Klassenbuch' }).click()
  await dialog.getByText('Änderungen speichern?').waitFor()
  await expectNoBarriers(ada)
  await dialog.getByRole('button', { name: 'Speichern', exact: true }).click()

  await ada.getByRole('button', { name: 'Als Elternteil …' }).click()
  await expectNoBarriers(ada)
  await ada.getByRole('button', { name: 'Abwesenheiten meiner Kinder ändern' }).click()
  await dialog.getByText('exportieren').click()
  await expectNoBarriers(ada)
  await dialog.getByRole('button', { name: 'Speichern' }).click()
  await dialog.waitFor({ state: 'detached' })
  await ada.getByRole('listitem').filter({ hasText: 'exportieren' }).waitFor()

  await ada.setViewportSize(small)
  // The page is loaded afresh, so what it shows now comes from the platform and not from the state
  // of the desk view.
  await ada.goto(`${school}/roles`)
  const role = ada.getByRole('button', { name: /^Elternbeirat/ })
  await role.click()
  // The switch is on only because the change was saved from the question when leaving.
  expect(await dialog.getByRole('switch', { name: /News schreiben/ }).isChecked()).toBe(true)
  await dialog.getByText('News schreiben').click()
  await expectNoBarriers(ada)
  // The press before turned the right off, so going back asks again, and this time the change is
  // dropped.
  await dialog.getByRole('button', { name: 'Zurück' }).click()
  await ada.getByRole('button', { name: 'Nicht speichern' }).click()
  // The question and the role can both be open for a moment, and waiting on a locator with two
  // matches would throw; first avoids that.
  await dialog.first().waitFor({ state: 'detached' })
  // and once more: it is no longer the open one
  await role.click()
  // Nothing was changed this time, so the dialog closes without a question.
  await dialog.getByRole('button', { name: 'Zurück' }).click()
  await dialog.waitFor({ state: 'detached' })

  await ada.goto(`${school}/channels`)
  await ada.getByRole('button', { name: 'Goethe-Schule' }).waitFor()
  await expectNoBarriers(ada)
  // she looks after groups that she does not belong to
  await ada.getByText('Klassen', { exact: true }).click()
  await ada.getByRole('button', { name: 'Klasse 7b' }).click()
  await ada.getByText('31 Mitglieder').waitFor()
  await expectNoBarriers(ada)
  await ada.goto('/users/self/roles')
  await ada.getByRole('checkbox', { name: /Elternbeirat/ }).check()
  await expectNoBarriers(ada)
  await ada.getByRole('button', { name: 'Rollen speichern' }).click()
  // Saving leads away from the page, to an address that is not fixed here.
  await ada.waitForURL((url) => !url.pathname.endsWith('/roles'))
})

it('tells staff how many people a push would reach', async () => {
  const [olga] = await signIn('olga')
  await olga.setViewportSize(wide)
  await olga.goto(`${school}/submit-query`)
  await olga.getByRole('textbox', { name: 'Titel' }).fill('Wartung am Samstag')
  await olga.getByRole('textbox', { name: 'Query' }).fill('grade:7b keller')
  await olga.getByRole('textbox', { name: 'Body' }).fill('Die App ruht bis 7 Uhr.')
  await expectNoBarriers(olga)
  await olga.getByRole('button', { name: 'Test query' }).click()
  // The query joins a class and a name, and one person fits it.
  await olga.getByText('Gefunden: 1').waitFor()
})
