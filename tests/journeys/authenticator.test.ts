/*
 * Fills the authenticator with one typed and one scanned key, sorts the codes and deletes one, and
 * looks at the same time at what the browser stores and what the sandbox keeps. A second test
 * opens the scanner without the installed camera.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { installCamera, shownCode } from '../support/camera.ts'
import { expectNoBarriers, sandbox, visit } from '../support/journey.ts'
import { keysOf } from '../../sandbox/servers/two-factor.ts'

const codes = (page: Page) => page.getByRole('button', { name: /^\d{3} \d{3}/ })
/**
 * The list in the browser's storage, or an empty one as long as nothing was stored.
 */
const stored = (page: Page) => page.evaluate(() => JSON.parse(localStorage.getItem('codes_2fa') ?? '[]') as object[])

it('shows the codes of a portal after its key was typed and another one scanned, and forgets what is deleted', async () => {
  const page = await visit()
  // Has to come before `goto`, because such a script runs only in documents that load after it.
  await page.addInitScript(installCamera, shownCode)
  await page.goto('/goethe/login')
  await page.getByRole('link', { name: 'Authentikator' }).click()
  await page.getByRole('button', { name: 'Code hinzufügen' }).click()
  await page.getByText('Setup-Schlüssel eingeben').waitFor()
  await expectNoBarriers(page)
  await page.getByText('Setup-Schlüssel eingeben').click()
  // Typed in groups of four, so the blanks must not spoil the key.
  await page.getByLabel('Setup-Schlüssel', { exact: true }).fill('abcd efgh ijkl mnop qrst uvwx yz23 4567')
  await page.getByLabel('Name', { exact: true }).fill('Getippt')
  await expectNoBarriers(page)
  await page.keyboard.press('Enter')
  await codes(page).filter({ hasText: 'Getippt' }).waitFor()

  await page.getByRole('link', { name: 'Code hinzufügen' }).click()
  await page.getByText('QR-Code scannen').click()
  await codes(page).filter({ hasText: 'Name des Codes' }).waitFor()
  expect(await codes(page).count()).toBe(2)
  await expectNoBarriers(page)

  await page.getByRole('button', { name: 'Bearbeiten' }).click()
  await expectNoBarriers(page)
  // Pressed by key and not by pointer, so sorting works without dragging.
  await page.getByRole('button', { name: '„Name des Codes“ nach oben schieben' }).press('Enter')
  await expect.poll(() => stored(page)).toMatchObject([{ name: 'Name des Codes' }, { name: 'Getippt' }])
  await page.getByRole('button', { name: 'Löschen Getippt' }).click()
  await page.getByRole('button', { name: 'Code entfernen' }).click()
  // The entry has an id and a name and nothing else, so a key in the browser's storage would fail
  // here.
  await expect.poll(() => stored(page)).toEqual([{ uuid: expect.any(String) as string, name: 'Name des Codes' }])
  // Two keys were added and one deleted, so the sandbox has to hold one.
  expect(keysOf(sandbox.platform).size).toBe(1)
})

it('tells who keeps the camera closed how to go on', async () => {
  const page = await visit()
  await page.goto('/goethe/authenticator/scan')
  await page.getByText('Die Kamera ist nicht freigegeben').waitFor()
  // Typing the key has to be offered as the other way.
  await page.getByText('Setup-Schlüssel eingeben').waitFor()
})
