/*
 * Drives the help pages and the feedback form in a browser, against a sandbox platform whose rules
 * and mails the tests reach directly. The first test lets one report about a news item fail and
 * sends it again; the second goes from a search to an answer and on to the support form. Both end
 * by reading the last mail in the sandbox, so no other mail may be sent between the press of the
 * button and that look.
 */
import { expect, it } from 'vitest'
import { expectErrors, expectNoBarriers, sandbox, signIn, visit } from '../support/journey.ts'

it('takes a report about a news item, and keeps its text until it has arrived', async () => {
  expectErrors(/500/)
  const [ben] = await signIn('ben')
  const news = ben.getByRole('article').filter({ hasText: 'Schulfest: Wer hilft mit?' })
  await news.getByRole('button', { name: 'Aktionen' }).click()
  await ben.getByRole('menuitem', { name: 'Inhalt melden' }).click()
  await ben.getByRole('heading', { name: 'Inhalt melden' }).waitFor()
  await ben.getByText('Es geht um „Schulfest: Wer hilft mit?“.').waitFor()
  await expectNoBarriers(ben)

  // One request is answered with 500 and the rule is then used up, so the second press gets
  // through without any clean-up.
  sandbox.platform.rules.push({ path: '/services/support/feedback', status: 500, times: 1 })
  const text = ben.getByLabel('Was stimmt damit nicht?')
  await text.fill('Dieser Aufruf ist nicht echt.')
  await ben.getByRole('button', { name: 'Absenden' }).click()
  await ben.getByText('nicht angekommen').waitFor()
  await expectNoBarriers(ben)
  // The second press sends the field as it stands, so a form that had emptied itself would lose
  // the report here.
  expect(await text.inputValue()).toBe('Dieser Aufruf ist nicht echt.')

  await ben.getByRole('button', { name: 'Absenden' }).click()
  await ben.getByText('Nachricht ist bei uns angekommen').waitFor()
  expect(sandbox.platform.mails.at(-1)).toMatchObject({ to: 'support@kivo.example' })
  await text.waitFor({ state: 'detached' })
})

it('helps somebody to find an answer, whether he is signed in or not', async () => {
  const [anna] = await signIn('anna')
  // The visitor comes first and anna last, because the steps after the loop go on from the answer
  // open on her page.
  for (const page of [await visit(), anna]) {
    await page.goto('/help')
    await page.getByRole('button', { name: 'Chats und Gruppen' }).waitFor()
    await expectNoBarriers(page)
    await page.getByRole('searchbox', { name: 'Themen durchsuchen' }).fill('lesebestätigung')
    // The title does not contain the word searched for, so a search through titles alone would not
    // find it.
    await page.getByRole('button', { name: 'Wer hat meine News gelesen?' }).click()
    await page.getByText('„Liste anzeigen“ nennt die Namen').waitFor()
    await expectNoBarriers(page)
  }
  await anna.getByRole('button', { name: 'Zurück' }).click()
  const found = anna.getByRole('button', { name: 'Wer hat meine News gelesen?' })
  await found.waitFor()
  expect(await anna.getByRole('searchbox').inputValue()).toBe('lesebestätigung')

  await found.click()
  await anna.getByRole('link', { name: 'Support kontaktieren' }).click()
  await anna.getByLabel('Ihr Feedback').fill('Die Liste ist leer.')
  await anna.getByRole('button', { name: 'Absenden' }).click()
  // Looks up the last mail anew at each poll, since it may arrive some time after the click.
  const subject = () => sandbox.platform.mails.at(-1)?.subject
  await expect.poll(subject).toBe('Feedback: News und Umfragen von anna.weber@goethe.example')
  await anna.waitForURL('**/settings*')
})
