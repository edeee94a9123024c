/*
 * Walks through the base data of one school in a single long test, in which later steps use
 * records that earlier ones have made. The teacher SCH1 and the subject Schach come first, because
 * the course is put together from them. Publishing, the settings and the school year follow, the
 * latter two in a narrow window. On the way, `expectNoBarriers` is run on tabs and open forms.
 */
import { expect, it } from 'vitest'
import type { Page } from 'playwright-core'
import { uuid } from '../../sandbox/records/uuid.ts'
import { expectNoBarriers, signIn } from '../support/journey.ts'

const base = `/management/${uuid('school', 3)}/basedata`
/**
 * The exact name matters: `Speichern` would otherwise match `Speichern und nächsten eintragen` as
 * well.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
/**
 * Leaves the list as it is after the choice; where several can be chosen, the caller has to close
 * it.
 */
const choose = async (page: Page, what: string, option: string) => {
  await page.getByRole('combobox', { name: what, exact: true }).click()
  await page.getByRole('option', { name: option, exact: true }).click()
}

it('takes a school from its first subject to a published course and the next school year', async () => {
  const [ada] = await signIn('ada')
  await ada.setViewportSize({ width: 1280, height: 800 })
  const tab = async (name: string) => {
    await ada.getByRole('link', { name, exact: true }).click()
    await expectNoBarriers(ada)
  }
  await ada.goto(`${base}/teacher`)
  await ada.getByRole('row', { name: /Anna Weber/ }).click()
  await press(ada, 'Mehr Angaben')
  await ada.getByLabel('Beschreibung').fill('Dienstags im Haus')
  await expectNoBarriers(ada)
  // The description has been changed, so Escape brings up a question first, and `Verwerfen` drops
  // the text.
  await ada.keyboard.press('Escape')
  await press(ada, 'Verwerfen')
  await press(ada, 'Lehrkräfte hinzufügen')
  await ada.getByLabel('Kürzel').fill('SCH1')
  await ada.getByLabel('Vorname').fill('Olaf')
  await ada.getByLabel('Nachname').fill('Schach')
  await ada.keyboard.press('Enter')
  // The window must be gone before the next tab is clicked.
  await ada.getByRole('dialog').waitFor({ state: 'detached' })

  await tab('Fächer')
  await press(ada, 'Fächer hinzufügen')
  await ada.getByLabel('Kürzel').fill('Schach')
  await expectNoBarriers(ada)
  await press(ada, 'Speichern und nächsten eintragen')
  await ada.getByText('Der Eintrag ist gespeichert.').waitFor()
  // The form stays open for the next entry, and the focus has to return to its first field, so
  // that somebody can type on without the mouse.
  await expect.poll(() => ada.getByLabel('Kürzel').evaluate((field) => field === document.activeElement)).toBe(true)
  await ada.keyboard.press('Escape')

  await tab('Kurse')
  await press(ada, 'Kurse hinzufügen')
  await choose(ada, 'Fach', 'Schach')
  await choose(ada, 'Lehrkraft', 'SCH1')
  // several can be chosen, so the list stays
  await ada.getByRole('combobox', { name: 'Lehrkraft', exact: true }).click()
  await choose(ada, 'Klasse', '7b')
  // several can be chosen, so the list stays
  await ada.getByRole('combobox', { name: 'Klasse', exact: true }).click()
  await expectNoBarriers(ada)
  await press(ada, 'Speichern')
  // Written in small letters on purpose: the search has to find SCH1 all the same.
  await ada.getByRole('searchbox').fill('sch1')
  // The name of the row joins subject, teacher and class, so this one match proves that all three
  // choices were saved.
  await ada.getByRole('row', { name: 'Schach SCH1 7b' }).click()
  await expectNoBarriers(ada)
  await ada.keyboard.press('Escape')

  await tab('Zeiten')
  await tab('Ferien')
  await ada.getByRole('searchbox').fill('')
  await press(ada, 'Ferien hinzufügen')
  await ada.getByRole('button', { name: /^Beginnt am:/ }).click()
  await press(ada, 'Übernehmen')
  await expectNoBarriers(ada)
  await ada.keyboard.press('Escape')
  await press(ada, 'Veröffentlichen')
  await ada.getByRole('dialog').getByText('Jetzt veröffentlichen?').waitFor()
  await expectNoBarriers(ada)
  // Looked up inside the dialog, since the button that opened it has the same name.
  await ada.getByRole('dialog').getByRole('button', { name: 'Veröffentlichen' }).click()
  await ada.getByText('Der Stundenplan ist veröffentlicht.').waitFor()

  await ada.setViewportSize({ width: 412, height: 823 })
  await expectNoBarriers(ada)
  await tab('Einstellungen')
  await ada.getByLabel('Tage pro Woche').fill('6')
  await press(ada, 'Speichern')
  await ada.getByText('Die Einstellungen sind gespeichert.').waitFor()
  await ada.getByRole('button', { name: /Schuljahr$/ }).click()
  await ada.getByText('Neues Schuljahr', { exact: true }).click()
  await ada.getByText('Neuer Stundenplan').waitFor()
  await expectNoBarriers(ada)
  // The form is sent just as it opens. The journey ends with the answer that this school year
  // exists already.
  await press(ada, 'Anlegen')
  await ada.getByText('Dieses Schuljahr gibt es schon.').waitFor()
})
