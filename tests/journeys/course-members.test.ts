/*
 * Follows memberships of one course through two signed-in sessions. The teacher adds two people in
 * one go, then shortens the stay of one and takes the other back; after that the pupil opens the
 * same address and is sent elsewhere. The steps build on each other, because the later ones find
 * their rows by the names added at first.
 */
import { expect, it } from 'vitest'
import { expectNoBarriers, signIn } from '../support/journey.ts'

const address = '/classbooks/2/overview/courses/details/1000/users'

it('lets a teacher say who belongs to a course and how long, and a pupil see the rest', async () => {
  const [anna, ben] = await signIn('anna', 'ben')

  await anna.goto(address)
  await anna.getByText('Zu dieser Zeit frei').waitFor()
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Zur Liste' }).click()
  const dialog = anna.getByRole('dialog', { name: 'Zum Kurs hinzufügen' })
  for (const name of ['Felix Becker', 'Sophie Heinrich']) await dialog.getByRole('checkbox', { name }).check()
  await dialog.getByRole('button', { name: /^Im Kurs von/ }).click()
  // Opens on top of the first dialog. A locator is looked up anew at each use, so this one also
  // serves below, where the end of the stay is chosen.
  const calendar = anna.getByRole('dialog', { name: 'Datum auswählen' })
  await expectNoBarriers(anna)
  await calendar.getByRole('button', { name: 'Ab Beginn' }).click()
  await calendar.getByRole('button', { name: 'Übernehmen' }).click()
  await dialog.getByText('Beginn des Schuljahres').waitFor()
  await dialog.getByRole('button', { name: '2 Personen zum Kurs hinzufügen' }).click()
  await dialog.waitFor({ state: 'detached' })

  const actionsOf = (name: string) => anna.getByRole('button', { name: `Kursmitgliedschaft, Aktionen: ${name}` })
  await actionsOf('Felix Becker').click()
  await expectNoBarriers(anna)
  await anna.getByRole('menuitem', { name: 'Kursmitgliedschaft bearbeiten', exact: true }).click()
  await anna.getByRole('button', { name: /Ende des Schuljahres/ }).click()
  await calendar.getByRole('button', { name: /15\. Juli/ }).click()
  await calendar.getByRole('button', { name: 'Übernehmen' }).click()
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Zeitraum speichern' }).click()
  await anna.getByText(/Schuljahres bis 15\.07\./).waitFor()

  await actionsOf('Sophie Heinrich').click()
  await anna.getByRole('menuitem', { name: /^Kursmitgliedschaft zurücknehmen/ }).click()
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Zurücknehmen' }).click()
  // count() does not wait, so the row has to be gone before the other one is counted.
  await actionsOf('Sophie Heinrich').waitFor({ state: 'detached' })
  expect(await actionsOf('Felix Becker').count()).toBe(1)

  await ben.goto(address)
  // The redirect comes first: on a page still loading, the button would be missing for the wrong
  // reason.
  await ben.waitForURL(/entries\/entries/)
  expect(await ben.getByRole('button', { name: 'Mitglieder' }).count()).toBe(0)
  await expectNoBarriers(ben)
})
