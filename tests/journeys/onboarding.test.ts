/*
 * Leads a newly activated school through its setup up to the news page. `activate` prepares the
 * school and its administrator, `press` clicks a button by its exact name, and `reach` confirms
 * each step before the test acts on it. Every step builds on the one before, so their order is
 * fixed. Halfway the administrator signs out, the platform's clock moves on by a day, and a new
 * session has to continue at the same step.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { clock } from '../../sandbox/clock.ts'
import { leadsOf } from '../../sandbox/records/lead.ts'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
/** A film opens by itself with most steps. */
async function reach(page: Page, title: string | RegExp, hasFilm = true): Promise<void> {
  // The film lies over the page and has to be closed first. For a step without one, `hasFilm` must
  // be false, or the click would wait for a button that never comes.
  if (hasFilm) await page.locator('#video-instructions-modal').getByRole('button').click()
  await page.getByRole('heading', { level: 1, name: title }).waitFor()
  // The page is checked for barriers only when no dialog is left on it.
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await expectNoBarriers(page)
}

/** A school that sales staff have activated, and its first administrator, who has registered. */
async function activate(): Promise<void> {
  const [olga] = await signIn('olga')
  const { uuid } = leadsOf(sandbox.platform).leads[0]!
  // The request below does not go through the page's own code, so the token is taken from its
  // storage and sent by hand.
  const token = await olga.evaluate(() => localStorage.getItem('auth_token'))
  const data = { contact_person_id: 1, school_contact_id: 'crm-1', school_type: 'GYMNASIUM', plz: '35037' }
  const reply = await olga.request.post(`/v1/leads/${uuid}/activate`, {
    headers: { authorization: `Bearer ${token}` },
    data: { ...data, locale: 'de', app_branding: 'FENRA' },
  })
  // A refused request does not throw here; without this line a failed activation would show up
  // later as a missing person or login.
  expect(reply.ok()).toBe(true)
  await olga.context().close()
  const ute = sandbox.platform.people.find(({ lastname }) => lastname === 'Sander')!
  // Writes to the sandbox's own record instead of filling in a registration, so that `signIn` can
  // use the account.
  Object.assign(ute, { state: 'ACTIVE', username: 'ute', password: 'kivo' })
}

it('leads a new school through its first day, which takes two', async () => {
  // the films are elsewhere
  expectErrors(/video\.kivo\.example/)
  await activate()
  const [ute] = await signIn('ute')
  await reach(ute, 'Herzlich willkommen!', false)
  await press(ute, 'Schule jetzt einrichten')
  await reach(ute, 'Schuldaten', false)
  // The school's details are not saved yet, and focus alone has to bring up the reason why
  // „Weiter“ does not go on.
  await ute.getByRole('button', { name: 'Weiter' }).focus()
  await ute.getByText('Bitte klicken Sie auf „Speichern“, um fortzufahren.').waitFor()
  await ute.getByLabel('Schulwebsite').fill('https://schiller.example')
  await press(ute, 'Speichern')
  await ute.getByText('Die Angaben zur Schule sind gespeichert.').waitFor()
  await press(ute, 'Weiter')

  await reach(ute, 'Accounts aus einer Liste anlegen')
  await ute.getByRole('link', { name: 'Ohne Namen' }).click()
  await reach(ute, 'Accounts anlegen', false)
  await ute.getByRole('spinbutton').first().fill('2')
  await press(ute, 'Accounts erstellen')
  await reach(ute, 'Sie haben es geschafft!', false)
  // Throws away the two accounts just made and returns to the choice of method, where three are
  // made instead.
  await press(ute, 'zurücksetzen')
  await reach(ute, 'Accounts aus einer Liste anlegen', false)
  await ute.getByRole('link', { name: 'Ohne Namen' }).click()
  await ute.getByRole('spinbutton').first().fill('3')
  await press(ute, 'Accounts erstellen')
  // Waits from before the click, since the download could otherwise begin unnoticed.
  const sheets = ute.waitForEvent('download')
  await ute.getByRole('link', { name: 'Zettel herunterladen' }).click()
  await sheets
  await press(ute, 'Weiter')

  await reach(ute, 'Stammdaten anlegen')
  await ute.setViewportSize({ width: 1280, height: 800 })
  await expectNoBarriers(ute)
  await press(ute, 'Abbrechen')
  await ute.getByRole('dialog').getByText('Möchten Sie später weitermachen?').waitFor()
  await expectNoBarriers(ute)
  await press(ute, 'Abmelden')
  await ute.waitForURL('**/login')
  await ute.context().close()

  // 24 hours from the real time, set before signing in so that the new session begins on the
  // second day.
  clock.move(new Date(Date.now() + 24 * 3_600_000))
  const [again] = await signIn('ute')
  await reach(again, 'Stammdaten anlegen')
  // This session opened at the later step, yet the back button has to lead to the one before it.
  await again.goBack()
  await reach(again, 'Sie haben es geschafft!', false)
  await again.goForward()
  await reach(again, 'Stammdaten anlegen')
  // The kind names both the link and the button, as in „Klassen“ and „Klassen hinzufügen“; the
  // keys are the labels of the fields to fill.
  for (const [kind, names] of [
    ['Lehrkräfte', { Kürzel: 'ABT', Vorname: 'Kim', Nachname: 'Abt' }],
    ['Klassen', { Kürzel: '5a' }],
  ] as const) {
    await again.getByRole('link', { name: kind, exact: true }).click()
    await press(again, `${kind} hinzufügen`)
    for (const [label, name] of Object.entries(names)) await again.getByLabel(label, { exact: true }).fill(name)
    await press(again, 'Speichern')
    await again.getByRole('dialog').waitFor({ state: 'detached' })
  }
  await press(again, 'Veröffentlichen und weiter')

  await reach(again, /^Buchen Sie ein Gespräch mit/)
  // The calendar is a document of its own, which locators of the page do not look into.
  await again.frameLocator('iframe').getByRole('button').click()
  await again.frameLocator('iframe').getByText('Der Termin steht.').waitFor()
  await again.getByRole('heading', { level: 1 }).click()
  // Matches only when the button has lost `aria-disabled`, so the click waits until the
  // appointment has completed the step.
  await again.locator('button:not([aria-disabled])', { hasText: 'Weiter' }).click()
  await reach(again, 'Herzlichen Glückwunsch!', false)
  await press(again, 'Fertig')
  await again.waitForURL('**/news')
  // The school from the activation is the last in the list, and its website was entered on the
  // first day.
  expect(sandbox.platform.schools.at(-1)).toMatchObject({ state: 'ACTIVE', url: 'https://schiller.example' })
})
