/*
 * Opens pictures of the article about the Schulfest, once from inside a window and once without a
 * network for images. The first journey follows the keyboard focus through the viewer and back to
 * the window, the second the way from a failed picture to a drawn one.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { expectErrors, signIn } from '../support/journey.ts'

const focused = (page: Page, within: string) =>
  page.evaluate((selector) => Boolean(document.activeElement?.closest(selector)), within)

it('shows one viewer over a window, keeps the keyboard in it, and closes it alone', async () => {
  const [anna] = await signIn('anna')
  const article = anna.getByRole('article').filter({ hasText: 'Schulfest' }).first()
  await article.getByRole('button', { name: 'Übersetzung anzeigen' }).click()
  const translation = anna.locator('.modal')
  const viewer = anna.locator('.pswp')
  await translation.locator('button:has(img[loading])').first().dblclick()
  await viewer.waitFor()
  // A second viewer from the double click would need a moment to appear, and counting at once
  // could miss it.
  await anna.waitForTimeout(500)
  expect(await viewer.count()).toBe(1)
  for (let presses = 0; presses < 6; presses++) {
    await anna.keyboard.press('Tab')
    expect(await focused(anna, '.pswp')).toBe(true)
  }
  await anna.keyboard.press('Escape')
  await viewer.waitFor({ state: 'detached' })
  await anna.waitForTimeout(300)
  expect(await translation.isVisible()).toBe(true)
})

it('says so when a picture cannot be shown, and draws it when there is a network again', async () => {
  const [anna] = await signIn('anna')
  expectErrors(/ERR_/)
  // Aborts images alone; fallback hands other requests on, so the page itself still loads.
  await anna.route('**', (route) => (route.request().resourceType() === 'image' ? route.abort() : route.fallback()))
  await anna.goto('/')
  const button = anna.getByRole('article').filter({ hasText: 'Schulfest' }).locator('button:has(img[loading])').first()
  await button.click()
  await anna.getByText('Das konnten wir nicht laden').waitFor()
  await anna.unroute('**')
  // Going offline and back makes the browser fire its online event, with no reload of the page.
  await anna.context().setOffline(true)
  await anna.context().setOffline(false)
  // An image that has not loaded has a natural width of 0.
  const width = () => button.locator('img').evaluate((picture: HTMLImageElement) => picture.naturalWidth)
  await expect.poll(width).toBeGreaterThan(0)
})
