/*
 * Olga edits the name, a setting and the sign-in settings of a school, and Ada then opens the page
 * with further offers for it. Olga's tabs are visited in one go on one page, and the sandbox is
 * read directly to see what was stored. The viewport shrinks halfway, so the later tabs are
 * checked at phone size.
 */
import { expect, it } from 'vitest'
import { uuid } from '../../sandbox/records/uuid.ts'
import { expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

it('lets staff keep a school, and gives its administrator what she needs, on a desk and on a phone', async () => {
  const [olga, ada] = await signIn('olga', 'ada')
  await olga.setViewportSize({ width: 1280, height: 800 })
  // Opens a tab and waits for a text that belongs to its content, so that the barriers are not
  // checked on the tab before.
  const tab = async (name: string, sign: string) => {
    await olga.getByRole('link', { name, exact: true }).last().click()
    await olga.getByText(sign, { exact: true }).first().waitFor()
    await expectNoBarriers(olga)
  }
  await olga.goto(`/management/${uuid('school', 3)}/school-data/edit-school`)
  await olga.getByLabel('Einrichtungs-Name').fill('Goethe-Schule an der Lahn')
  await olga.getByRole('button', { name: /^Schulsprache/ }).click()
  await olga.getByRole('dialog').getByText('Italienisch').waitFor()
  await expectNoBarriers(olga)
  await olga.keyboard.press('Escape')
  await olga.getByRole('dialog').waitFor({ state: 'detached' })
  await olga.getByRole('button', { name: 'Speichern' }).click()
  await olga.getByText('Die Angaben zur Schule sind gespeichert.').waitFor()

  await tab('Einstellungen', 'Chats, News und Kalender')
  // The search has to leave a single switch, because focusing a locator with more than one match
  // throws.
  await olga.getByRole('searchbox').fill('anklopfen')
  const knocking = olga.getByRole('switch')
  await knocking.focus()
  await olga.keyboard.press('Space')
  await expect.poll(() => sandbox.platform.schools[1]!.properties['knocking.enabled']).toBe(false)
  // Storing the setting must not redraw the switch in a way that loses the keyboard focus.
  expect(await knocking.evaluate((element) => element === document.activeElement)).toBe(true)
  await olga.setViewportSize({ width: 412, height: 823 })
  await expectNoBarriers(olga)

  await tab('Authentifizierungseinstellungen', 'Zieltreiber')
  await olga.getByRole('combobox', { name: 'Zieltreiber' }).click()
  await olga.getByRole('option', { name: 'ldap' }).click()
  await olga.getByLabel('Base DN').waitFor()
  await expectNoBarriers(olga)
  // Read after the other tabs, so it also shows that their changes left the new name alone.
  expect(sandbox.platform.schools[1]!.name).toBe('Goethe-Schule an der Lahn')

  await ada.goto(`/management/${uuid('school', 3)}/school-additional-content`)
  await ada.getByRole('button', { name: 'Kontakt aufnehmen' }).click()
  await ada.getByRole('dialog').getByText('Rückruf buchen').waitFor()
  await expectNoBarriers(ada)
})
