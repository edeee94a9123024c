import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { expectNoBarriers, sandbox, visit } from '../support/journey.ts'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const reach = async (page: Page, step: string) => {
  await page.waitForURL(`**/registration/${step}`)
  await page.getByRole('heading', { level: 1 }).waitFor()
  await expectNoBarriers(page)
}

/** From the letter to the password, which everybody does alike. */
async function register(code: string, kind: string): Promise<Page> {
  const page = await visit()
  await page.goto('/goethe/register/activate/null')
  await page.getByLabel('Aktivierungscode', { exact: true }).fill(code)
  await press(page, 'Account aktivieren')
  for (const step of [1, 2, 3]) {
    await reach(page, `intro-${kind}-${step}`)
    await press(page, 'Weiter')
  }
  await page.waitForURL('**/disclaimer')
  await page.getByRole('switch').press('Space')
  await press(page, 'Weiter')
  await reach(page, 'credentials')
  await press(page, 'Weiter')
  await press(page, 'Ja, stimmt')
  await reach(page, 'email')
  await page.getByLabel('E-Mail', { exact: true }).fill(`${code}@example.org`)
  await page.getByLabel('E-Mail wiederholen').fill(`${code}@example.org`)
  await press(page, 'Weiter')
  await reach(page, 'password')
  await page.getByLabel('Passwort', { exact: true }).fill('geheim-geheim')
  await page.getByLabel('Passwort wiederholen').fill('geheim-geheim')
  await press(page, 'Weiter')
  await press(page, 'Okay, weiter')
  return page
}

it('registers a pupil with the code of the letter, who can go back and correct something', async () => {
  const leni = await register('leni-2345-6789', 'student')
  await reach(leni, 'grade')
  await press(leni, 'Weiter')
  await reach(leni, 'confirmation')
  await leni.getByRole('button', { name: 'ändern E-Mail' }).click()
  await reach(leni, 'email')
  await leni.goBack()
  await reach(leni, 'confirmation')
  await press(leni, 'Registrieren')
  await leni.waitForURL('**/news')
  expect(sandbox.platform.person(20)).toMatchObject({ state: 'ACTIVE', email: 'leni-2345-6789@example.org', sex: 'f' })
})

it('registers a parent, and then the child', async () => {
  const paula = await register('paula2345678', 'parent')
  await reach(paula, 'confirmation')
  await press(paula, 'Weiter')
  await reach(paula, 'child-credentials')
  await press(paula, 'Weiter')
  await reach(paula, 'child-confirmation')
  await paula.getByText('Klasse 7b · Sie sind Mutter').waitFor()
  await press(paula, 'Account aktivieren')
  await paula.waitForURL('**/news')
  expect(sandbox.platform.person(22)!.children).toEqual([{ id: 20, relation: 'MOTHER' }])
})
