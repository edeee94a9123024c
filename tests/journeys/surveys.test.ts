/*
 * Plays a survey between two people who have the same chat open, from writing it to seeing the
 * result. Neither page is reloaded, so survey and answer have to arrive by themselves.
 */
import { expect, it } from 'vitest'
import { expectNoBarriers, signIn } from '../support/journey.ts'

it('lets a teacher ask her class, and shows her each answer as it comes', async () => {
  const [anna, ben] = await signIn('anna', 'ben')
  await Promise.all([anna.goto('/channels/12/chat'), ben.goto('/channels/12/chat')])
  // Typed but not sent, to see at the end that making a survey leaves it alone.
  await anna.getByLabel('Neue Nachricht').fill('Bis morgen!')
  await anna.getByRole('button', { name: 'Chat-Aktionen', exact: true }).click()
  await anna.getByRole('menuitem', { name: 'Umfrage' }).click()
  await anna.getByRole('textbox', { name: 'Frage 1' }).fill('Wohin geht die Klassenfahrt?')
  await anna.getByPlaceholder('Antwort hinzufügen').first().fill('Ans Meer')
  await anna.getByPlaceholder('Antwort hinzufügen').nth(1).fill('In die Berge')
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Weiter' }).click()
  await anna.getByText('Ergebnisse zeigen').click()
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Umfrage speichern' }).click()

  const card = { hasText: 'Wohin geht die Klassenfahrt?' }
  const asked = ben.getByRole('article').filter(card)
  await asked.getByText('In die Berge').click()
  await expectNoBarriers(ben)
  await asked.getByRole('button', { name: 'Antwort senden' }).click()
  await asked.getByText('Sie haben schon teilgenommen').waitFor()

  // Ben's is the only answer, so his choice has 1 of 1, which is 100%.
  await anna.getByRole('article').filter(card).getByText('100%').waitFor()
  // what she was writing is still there
  expect(await anna.getByLabel('Neue Nachricht').inputValue()).toBe('Bis morgen!')
})
