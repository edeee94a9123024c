/*
 * Walks new people from the code in their letter to an active account, and checks the outcome on
 * the person in the sandbox. A shared part covers the steps up to the password and hands back the
 * page, after which the pupil, the teacher and the parent go their own ways. The last journey
 * opens such a letter in the browser of somebody already signed in. Steps are waited for by their
 * address, so their order in the tests is the order the app has to keep.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { expectNoBarriers, sandbox, signIn, visit } from '../support/journey.ts'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const reach = async (page: Page, step: string) => {
  // The address can change before the step is drawn, so the heading is waited for before the
  // barriers are checked and the text is read.
  await page.waitForURL(`**/registration/${step}`)
  await page.getByRole('heading', { level: 1 }).waitFor()
  await expectNoBarriers(page)
  const text = await page.locator('body').innerText()
  // A page that speaks to a pupil may not use the formal address: a text with both "Schülerin" and
  // "Ihnen" fails. Pages without that word are not judged.
  if (text.includes('Schülerin')) expect(text).not.toMatch(/\b(Sie|Ihnen|Ihre?[mnrs]?)\b/)
}

/** From the letter to the password, which everybody does alike, with an address or a user name. */
async function register(code: string, kind: string, username?: string): Promise<Page> {
  const page = await visit()
  await page.goto('/goethe/register/activate/null')
  await page.getByLabel('Aktivierungscode', { exact: true }).fill(code)
  await press(page, 'Account aktivieren')
  // The kind becomes part of the address, so a student passes intro-student-1, intro-student-2 and
  // intro-student-3.
  for (const step of [1, 2, 3]) {
    await reach(page, `intro-${kind}-${step}`)
    // who presses twice goes one step
    await page.getByRole('button', { name: 'Weiter', exact: true }).dblclick()
  }
  await page.waitForURL('**/disclaimer')
  await page.getByRole('switch').press('Space')
  await press(page, 'Weiter')
  await reach(page, 'credentials')
  await press(page, 'Weiter')
  await press(page, 'Ja, stimmt')
  await reach(page, 'email')
  // With a user name the address is skipped, which takes a second press to confirm and leads to a
  // step of its own.
  if (username) {
    await press(page, 'Überspringen')
    await press(page, 'Trotzdem überspringen')
    await reach(page, 'username')
  }
  const name = username ? 'Benutzername' : 'E-Mail'
  await page.getByLabel(name, { exact: true }).fill(username ?? `${code}@example.org`)
  await page.getByLabel(`${name} wiederholen`).fill(username ?? `${code}@example.org`)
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
  // Correcting a step from the confirmation leaves it one step back in the history, so going back
  // returns there and not to an earlier step.
  await leni.goBack()
  await reach(leni, 'confirmation')
  await press(leni, 'Registrieren')
  await leni.waitForURL('**/news')
  expect(sandbox.platform.person(20)).toMatchObject({ state: 'ACTIVE', email: 'leni-2345-6789@example.org', sex: 'f' })
})

it('registers a teacher without an address, with a sign in the timetable and a class', async () => {
  // This code is typed without hyphens, the pupil's with them, and both are accepted.
  const timo = await register('timo23456789', 'teacher', 'timo.berg')
  await reach(timo, 'roles')
  await press(timo, 'Lehrkraft')
  await press(timo, 'Weiter')
  await reach(timo, 'shortcuts')
  await timo.getByRole('combobox').click()
  await timo.getByRole('option', { name: 'BRG' }).click()
  await press(timo, 'Weiter')
  await reach(timo, 'teaching')
  await timo.getByRole('combobox').click()
  await timo.getByRole('option', { name: '7b' }).click()
  await press(timo, 'Weiter')
  await reach(timo, 'confirmation')
  // The match is exact, so the full name and the user name have to stand there as entries of their
  // own.
  for (const entered of ['Timo Berg', 'timo.berg', 'BRG', '7b'])
    await timo.getByText(entered, { exact: true }).waitFor()
  await press(timo, 'Registrieren')
  await timo.waitForURL('**/news')
  expect(sandbox.platform.person(21)).toMatchObject({ state: 'ACTIVE', username: 'timo.berg', email: '' })
})

it('registers a parent, then both children, and one more', async () => {
  const paula = await register('paula2345678', 'parent')
  await reach(paula, 'confirmation')
  await press(paula, 'Weiter')
  await reach(paula, 'child-credentials')
  await press(paula, 'Weiter')
  await reach(paula, 'child-confirmation')
  await paula.getByText('Klasse 7b · Sie sind Mutter').waitFor()
  await paula.getByText('Klasse 5a · Sie sind Mutter').waitFor()
  // The code is stored as cemscode and typed as cems-code below, so the hyphen must not matter. It
  // has to be set before it is checked.
  sandbox.platform.person(10)!.parent_code = 'cemscode'
  await press(paula, 'Weiteres Kind hinzufügen')
  await paula.getByLabel('Aktivierungscode', { exact: true }).fill('cems-code')
  await press(paula, 'Code prüfen')
  // A double click must not link the child twice, which the count of POST requests confirms once
  // Cem is listed.
  await paula.getByRole('button', { name: 'Kind hinzufügen', exact: true }).dblclick()
  await paula.getByRole('button', { name: 'ändern Cem Yilmaz' }).waitFor()
  const links = sandbox.platform.received.filter((sent) => sent.method === 'POST' && sent.path === '/users/22/childs')
  expect(links).toHaveLength(1)
  await press(paula, 'Account aktivieren')
  await paula.waitForURL('**/news')
  // The two children from the letter come first and the added one last; toEqual compares the order
  // too.
  expect(sandbox.platform.person(22)!.children).toEqual([
    { id: 20, relation: 'MOTHER' },
    { id: 25, relation: 'MOTHER' },
    { id: 10, relation: 'MOTHER' },
  ])
})

it('opens a letter where a parent is signed in whose other child still waits', async () => {
  const [dora] = await signIn('dora')
  // Dora lands on this page after the sign-in because a child of hers is still to be added.
  await dora.waitForURL('**/add-child/**')
  // what is asked for after her family
  const counted = () => sandbox.platform.received.filter(({ path }) => path === '/users/self/activity-summary').length
  await expect.poll(counted).toBeGreaterThan(0)
  const before = counted()
  // The answer to the school search is held until the returned function is called. The page thus
  // asks for Dora's activity before it knows the school of the letter, an order that could
  // otherwise vary from run to run.
  const school = sandbox.platform.hold('/find-schools')
  await dora.goto('/goethe/register/activate/leni-2345-6789')
  await expect.poll(counted).toBeGreaterThan(before)
  school()
  await press(dora, 'Account aktivieren')
  // The letter wins over the waiting child: the steps for Leni begin, and Dora is not sent back to
  // add-child.
  await reach(dora, 'intro-student-1')
})
