/*
 * Follows a group from its creation to the moment a member leaves it, with a teacher and a student
 * in two sessions. The access code is the link between them: it is read from the teacher's dialog
 * and typed in by the student. The counts of members and the buttons on offer show what each may
 * do, before and after the student becomes an admin.
 */
import { expect, it } from 'vitest'
import { expectNoBarriers, signIn } from '../support/journey.ts'

it('lets a teacher create a group, which a student joins by its code, runs and leaves', async () => {
  const [anna, ben] = await signIn('anna', 'ben')

  await anna.goto('/channels')
  await anna.getByRole('link', { name: 'Chat erstellen' }).click()
  await anna.getByRole('button', { name: 'Eine Gruppe mit Chat erstellen' }).click()
  await anna.getByRole('button', { name: 'Okay, Gruppe mit Chat erstellen' }).click()
  await anna.getByLabel('Wie soll die Gruppe heißen?').fill('Kunst & Musik')
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Weiter' }).click()
  // Each search replaces the one before, so the first person must stay chosen while no longer
  // listed.
  for (const name of ['Cem Yilmaz', 'Cora Keller']) {
    await anna.getByRole('searchbox').fill(name)
    await anna.getByRole('checkbox', { name }).check()
  }
  await expectNoBarriers(anna)
  // the second press must not choose the person below the button
  await anna.getByRole('searchbox').fill('')
  await anna.getByRole('checkbox', { name: 'Greta Becker' }).waitFor()
  await anna.getByRole('button', { name: 'Zum nächsten Schritt' }).dblclick()
  await anna.getByRole('button', { name: 'Gruppe erstellen' }).click()

  await anna.waitForURL('**/channels')
  await anna.getByRole('searchbox').fill('Kunst')
  await anna.getByRole('link', { name: /Kunst & Musik/ }).click()
  await anna.getByRole('link', { name: /^Chat: Kunst & Musik/ }).click()
  // The two chosen people and the teacher herself make three; the student makes it four further
  // down.
  await anna.getByText('3 Mitglieder').waitFor()
  await anna.getByRole('tab', { name: 'Einstellungen' }).click()
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: /Zugangscode/ }).click()
  const code = await anna.getByRole('dialog').locator('.code').innerText()

  await ben.goto('/more/channels')
  await ben.getByRole('button', { name: 'Gruppe mit Code beitreten' }).click()
  await ben.getByLabel('Zugangscode eingeben').fill(code)
  await expectNoBarriers(ben)
  // Without exact, the name would also match the button "Gruppe mit Code beitreten", since
  // Playwright looks for a part of the name and ignores case.
  await ben.getByRole('button', { name: 'Beitreten', exact: true }).click()
  await ben.getByRole('link', { name: /^Chat: Kunst & Musik/ }).click()
  await ben.getByText('4 Mitglieder').waitFor()
  // Counted after the member list has come, as count() does not wait. A plain member gets no
  // actions for others.
  expect(await ben.getByRole('button', { name: /Aktionen für Mitglieder/ }).count()).toBe(0)

  // Closes the dialog with the code, which has stayed open over the tabs.
  await anna.keyboard.press('Escape')
  await anna.getByRole('tab', { name: 'Mitglieder' }).click()
  await anna.getByRole('button', { name: /Aktionen.*Ben/ }).click()
  await anna.getByRole('menuitem', { name: 'Zum Admin machen' }).click()
  await anna.getByRole('button', { name: /^Ben.*Gruppen-Admin/ }).waitFor()
  await expectNoBarriers(anna)

  // Loads the group anew with the student's new role; the button to add members then shows that it
  // has arrived.
  await ben.reload()
  await ben.getByRole('button', { name: 'Mitglieder hinzufügen' }).waitFor()
  await ben.getByRole('tab', { name: 'Einstellungen' }).click()
  await ben.getByRole('button', { name: 'Gruppe verlassen' }).click()
  await ben.getByRole('dialog').getByRole('button', { name: 'Verlassen' }).click()
  await ben.waitForURL('**/channels')
  // Once another chat is listed, the missing group is really gone and not just still loading.
  await ben.getByRole('link', { name: /Klasse 7b/ }).waitFor()
  expect(await ben.getByRole('link', { name: /Kunst & Musik/ }).count()).toBe(0)
})
