/*
 * Takes a mother through her accounts: she links a child, adds an account at another school, signs
 * out of one, and asks for her deletion only to stop it again. Some steps start from records that
 * the test reads or changes in the sandbox directly, and the last one is checked there too. A
 * second, short test opens the news about the app.
 */
import { expect, it } from 'vitest'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

it('links a child to a mother, leads her to another school and back, and takes back her wish to leave', async () => {
  const [cora] = await signIn('cora')
  // The record has the code without a hyphen, while the mother types `cems-code`. Both have to
  // count as the same.
  sandbox.platform.person(10)!.parent_code = 'cemscode'
  await cora.goto('/settings/9/family')
  await cora.getByRole('button', { name: 'Kind hinzufügen' }).click()
  await cora.getByLabel('Aktivierungscode').fill('cems-code')
  await cora.getByRole('button', { name: 'Weiter' }).click()
  await cora.getByText('Mutter', { exact: true }).click()
  await cora.getByRole('button', { name: 'Weiter' }).click()
  await cora.waitForURL('**/settings')
  await cora.getByRole('link', { name: /Verknüpfte Kinder/ }).click()
  await cora.getByText('Cem Yilmaz').waitFor()

  await cora.goto('/users-select')
  await cora.getByRole('link', { name: 'Account hinzufügen' }).click()
  await cora.getByRole('button', { name: /Weiteren Account/ }).click()
  // The name of the school comes from the record of the second account, so the search below fits
  // whatever the school is called there.
  const { name } = sandbox.platform.schools.find(({ id }) => id === sandbox.platform.person(24)!.school_id)!
  await cora.getByRole('searchbox').fill(name)
  await cora.getByRole('button', { name }).click()
  await cora.getByLabel('E-Mail oder Benutzername').fill('cora2')
  await cora.getByLabel('Passwort', { exact: true }).fill('kivo')
  // Enter in the password field has to send the form, without a click on a button.
  await cora.getByLabel('Passwort', { exact: true }).press('Enter')
  await cora.waitForURL('**/news**')
  await cora.getByRole('link', { name: 'Chats' }).waitFor()

  await cora.goto('/users-select')
  await cora.getByRole('heading', { name: 'Weitere Accounts' }).waitFor()
  await expectNoBarriers(cora)
  // what this account had still asked for
  expectErrors(/status of 401/)
  // Both accounts bear the same name, so there are two such buttons and the first is taken. The
  // count below expects one to be left.
  await cora.getByRole('button', { name: 'Abmelden Cora Keller' }).first().click()
  await cora.waitForURL('**/users-select?switchedAccounts=true')
  await cora.getByText('Emma Keller').waitFor()
  expect(await cora.getByRole('button', { name: 'Abmelden Cora Keller' }).count()).toBe(1)

  await cora.goto('/settings/9/delete-account')
  await cora.getByText('gesetzliche Frist').waitFor()
  await expectNoBarriers(cora)
  await cora.getByRole('button', { name: 'Weiter' }).click()
  await cora.getByLabel('Aktuelle E-Mail').waitFor()
  await expectNoBarriers(cora)
  // the back button leads to the question before, as the arrow does
  await cora.goBack()
  await cora.getByText('gesetzliche Frist').waitFor()
  await cora.getByRole('button', { name: 'Weiter' }).click()
  await cora.getByLabel('Aktuelle E-Mail').waitFor()
  // The address is left as it is, so this step has to go on without any typing.
  await cora.getByRole('button', { name: 'Weiter' }).click()
  await cora.getByLabel('Ihr eigenes Passwort').fill('kivo')
  await expectNoBarriers(cora)
  await cora.getByRole('button', { name: 'Löschung bestätigen' }).click()
  await cora.getByText('Die Löschanfrage wurde versendet.').waitFor()
  await expectNoBarriers(cora)

  await cora.goto('/settings')
  await cora.getByRole('button', { name: 'Ihr Account wird gelöscht' }).click()
  await cora.getByRole('button', { name: 'Löschung stoppen' }).click()
  // The window that asks for confirmation is picked by its question, since another dialog may be
  // open with a similar button.
  await cora.getByRole('dialog').filter({ hasText: 'Möchten Sie' }).getByRole('button', { name: 'Löschung' }).click()
  await cora.getByText('Die Löschung ist gestoppt').waitFor()
  // The screen alone could be wrong, so the record itself must have lost the date of the request.
  expect(sandbox.platform.person(9)!.deletion_requested_at).toBeNull()
})

it('tells what is new', async () => {
  const [anna] = await signIn('anna')
  await anna.goto('/release-notes')
  await anna.getByRole('heading', { name: 'Übersetzungen' }).waitFor()
  await expectNoBarriers(anna)
})
