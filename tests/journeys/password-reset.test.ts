/*
 * Covers two ways back in for somebody who has lost the password: a link by mail, and the names of
 * people who can help. The first test uses the same link twice, and the second use has to be
 * refused with an explanation.
 */
import { expect, it } from 'vitest'
import { expectErrors, expectNoBarriers, sandbox, visit } from '../support/journey.ts'

it('gives who forgot the password a new one, once for each mail', async () => {
  // The second use of the link is answered with 400, which the browser reports as an error.
  expectErrors(/status of 400/)
  const anna = await visit()
  await anna.goto('/goethe/login')
  await anna.getByRole('link', { name: 'Passwort vergessen?' }).click()
  await anna.getByLabel('E-Mail', { exact: true }).fill(sandbox.platform.person(7)!.email)
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Passwort zurücksetzen' }).click()
  await anna.waitForURL('**/goethe/login')

  const link = new URL(sandbox.platform.mails.at(-1)!.link!)
  for (const isFirst of [true, false]) {
    // Takes just the path and the query, so the page opens on the host under test whatever host
    // the mail names.
    await anna.goto(link.pathname + link.search)
    await anna.getByLabel('Passwort', { exact: true }).fill('neues-geheimnis')
    await anna.getByLabel('Passwort wiederholen').fill('neues-geheimnis')
    if (isFirst) await expectNoBarriers(anna)
    await anna.locator('button[type=submit]').click()
    // it goes by itself
    if (!isFirst) await anna.getByText('Dieser Link gilt nicht mehr.').waitFor()
    if (!isFirst) await anna.getByText(/schon ein neues Passwort gewählt/).waitFor()
    await anna.waitForURL('**/goethe/login')
  }
  expect(sandbox.platform.person(7)!.password).toBe('neues-geheimnis')
})

it('names those who can help somebody without an e-mail address', async () => {
  const ben = await visit()
  await ben.goto('/login/goethe/lost')
  await ben.getByText('Ada Brandt').waitFor()
  await expectNoBarriers(ben)
})
