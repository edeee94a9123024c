/*
 * Runs through the pages of the design system as a user with a phone, a keyboard or a broken
 * network would. openGallery signs in and clears the sidebar away, and most tests start from the
 * page it returns. They then check the widgets for barriers, width, visible focus, and where the
 * focus goes after something closes. The last test goes through a form of several steps instead
 * and signs in by itself.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { expectErrors, expectNoBarriers, signIn } from '../support/journey.ts'

async function openGallery(name: string): Promise<Page> {
  const [page] = await signIn('anna')
  await page.goto(`/design-system/${name}`)
  await page.getByRole('button', { name: 'Close Sidebar' }).click()
  // The sidebar is a dialog too, and while it is shown, a search for a dialog would find it.
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
  return page
}

it('shows every widget without barriers, and nothing wider than a phone', async () => {
  const page = await openGallery('typography')
  const names = [
    'Inputs',
    'Controls',
    'Colors',
    'Toggles',
    'Badges',
    'Navigations',
    'Cells',
    'Lists',
    'Grids',
    'Toasts',
    'Icons',
    'Modals',
  ]
  // Typography is already open, but goes through the sidebar like the others, so that its own link
  // is tested as well.
  for (const name of ['Typography', ...names]) {
    await page.getByRole('button', { name: 'Toggle Sidebar' }).click()
    await page.getByRole('link', { name, exact: true }).click()
    await page.getByRole('button', { name: 'Close Sidebar' }).click()
    await page.getByRole('heading', { level: 1, name, exact: true }).waitFor()
    await expectNoBarriers(page)
    // The name stands beside the width only so that a failure tells which page it was. Something
    // 430 pixels wide that sticks out would give 430 instead of 412.
    expect([name, await page.evaluate(() => document.documentElement.scrollWidth)]).toEqual([name, 412])
  }
})

it('gives the focus back to the button that opened a modal, and fills the footer from its body', async () => {
  const page = await openGallery('modals')
  const opener = page.getByRole('button', { name: 'KivoModal', exact: true })
  await opener.click()
  const modal = page.getByRole('dialog', { name: 'Rename the group' })
  await modal.locator('.modal-footer').getByRole('button', { name: 'Save' }).waitFor()
  await expectNoBarriers(page)
  await page.keyboard.press('Escape')
  await modal.waitFor({ state: 'detached' })
  // Compares the element itself, since another button could carry the same text.
  expect(await opener.evaluate((button) => button === document.activeElement)).toBe(true)

  await page.getByRole('button', { name: 'KivoConfirmModal' }).click()
  await page.getByRole('button', { name: 'Keep it' }).click()
  await page.getByText('Answer: Keep it').waitFor()

  // The first round switches the hint on and stores "true". The second opens the modal again and
  // switches it off, which works only if the stored state was taken over; it then stores "false".
  for (const shown of [true, false]) {
    await page.getByRole('button', { name: 'With a switch' }).click()
    await page.getByRole('dialog').getByText("Don't ask again").first().click()
    expect(await page.evaluate(() => localStorage.getItem('design-system-hint'))).toBe(String(shown))
    await page.getByRole('button', { name: 'Abbrechen' }).click()
    await page.getByRole('dialog').waitFor({ state: 'detached' })
  }
})

it('fills a tall window, goes on while the user scrolls, and gets over a lost network', async () => {
  const page = await openGallery('lists')
  // the others show what a list does without rows
  const list = page.locator('.waterfall').last()
  const rows = list.getByText(/^Pupil \d+$/)
  await rows.first().waitFor()
  // In a window this tall the user has nothing to scroll at first, so the list has to go on
  // loading by itself until there are more than 50 rows.
  await page.setViewportSize({ width: 412, height: 10_000 })
  await expect.poll(() => rows.count()).toBeGreaterThan(50)
  await page.setViewportSize({ width: 412, height: 823 })

  await page.getByRole('button', { name: 'Take the network down' }).click()
  const retry = list.getByRole('alert').getByRole('button')
  // Scrolls again at every poll, because rows that still arrive push the marker further down. It
  // ends when the failed loading shows its button.
  const scrollDown = async () => {
    await list.locator('.marker').scrollIntoViewIfNeeded()
    return retry.isVisible()
  }
  await expect.poll(scrollDown).toBe(true)
  // Counted while the network is down, so any further row must come from the retry.
  const before = await rows.count()
  await page.getByRole('button', { name: 'Bring the network back' }).click()
  await retry.click()
  await expect.poll(() => rows.count()).toBeGreaterThan(before)
})

it('opens each modal by keyboard, names it, and goes back to its button', async () => {
  const page = await openGallery('modals')
  const openers = page.locator('.sample button.btn-primary, .sample button.btn-primary-light')
  // Read before the first modal opens, so the loop does not depend on what the page shows later.
  const names = (await openers.allTextContents()).map((name) => name.trim())
  expect(names.length).toBeGreaterThan(20)
  for (const name of names) {
    const opener = openers.filter({ hasText: name }).first()
    await opener.press('Enter')
    // Dialogs that are in the document but hidden are left out, otherwise the locator could match
    // several and fail.
    const modal = page.getByRole('dialog').filter({ visible: true })
    await modal.waitFor()
    await expectNoBarriers(page)
    await page.keyboard.press('Escape')
    // a form that would lose what was written goes only by its own button
    if (name === 'Custom header Modal 3') await modal.getByRole('button', { name: 'Abbrechen' }).press('Enter')
    await modal.waitFor({ state: 'detached' })
    // The focus may return a moment after the modal has gone, hence the poll. The message names
    // the modal that failed.
    await expect
      .poll(() => opener.evaluate((button) => button === document.activeElement), { message: name })
      .toBe(true)
  }
})

it('brings the calendar at the next opening when the network was gone at the first', async () => {
  const page = await openGallery('modals')
  // One pattern serves three times: for the errors to put up with, for the request to block and
  // for lifting the block again.
  const calendar = /KivoDatePickerRaw/
  expectErrors(calendar)
  await page.route(calendar, (request) => request.abort())
  await page.getByRole('button', { name: 'Modal with button 3' }).click()
  const date = page.locator('.date-time .date')
  const day = page.getByRole('button', { name: /15\. / })
  // Set up before the click and awaited after it, so the count of days further down is taken when
  // the loading has really failed.
  const failed = page.waitForEvent('requestfailed')
  await date.click()
  await failed
  // Even without its calendar the dialog can be closed, which the second opening needs.
  await page.getByRole('button', { name: 'Übernehmen' }).click()
  expect(await day.count()).toBe(0)
  await page.unroute(calendar)
  await date.click()
  await day.waitFor()
})

it('keeps the place of who uses menus, calendars and lists of choices by keyboard', async () => {
  const page = await openGallery('cells')
  // Returns the unfinished poll, not a result: a caller has to add toBe(true) and await it, or
  // nothing is checked.
  const hasFocus = (control: Locator) => expect.poll(() => control.evaluate((one) => one === document.activeElement))
  await page.getByRole('button', { name: 'Options' }).first().press('Enter')
  const item = page.locator('.dropdown-item').first()
  await item.waitFor()
  await page.keyboard.press('ArrowDown')
  await hasFocus(item).toBe(true)
  await page.keyboard.press('Escape')
  await hasFocus(page.getByRole('button', { name: 'Options' }).first()).toBe(true)

  await page.goto('/design-system/inputs')
  await page.getByRole('button', { name: 'Close Sidebar' }).click()
  const date = page.getByRole('button', { name: /^From/ })
  await date.press('Enter')
  await expectNoBarriers(page)
  await page.getByRole('dialog').getByRole('button', { name: 'Nächster Monat' }).press('Enter')
  await page.keyboard.press('Escape')
  // Changing the month inside the calendar moves the focus around, yet Escape has to lead back to
  // the field.
  await hasFocus(date).toBe(true)

  const select = page.getByRole('combobox', { name: 'Email address:' })
  await select.focus()
  await page.keyboard.press('ArrowDown')
  await page.getByRole('dialog', { name: 'Email address:' }).getByRole('option').first().waitFor()
  await expectNoBarriers(page)
  await page.keyboard.press('ArrowDown')
  await page.keyboard.press('Enter')
  await hasFocus(select).toBe(true)
  // the three selects show one value
  await expect.poll(() => page.getByRole('combobox').filter({ hasText: 'One class' }).count()).toBe(3)
})

/** What has the focus looks different from what has not: itself, or what is drawn in its place. */
const unmarked = `(async () => {
  const still = document.createElement('style')
  still.textContent = '*, ::before, ::after { transition: none !important }'
  document.head.append(still)
  const rest = () => new Promise((done) => setTimeout(done))
  const look = (control) =>
    [control, control.nextElementSibling, control.parentElement, control.parentElement.parentElement]
      .filter(Boolean)
      .flatMap((part) => [getComputedStyle(part), getComputedStyle(part, '::after')])
      .map(({ boxShadow, outline, outlineStyle }) => [boxShadow, outlineStyle !== 'none' && outline].join())
      .join()
  const missed = []
  for (const control of document.querySelectorAll('a[href], button, input, select, textarea')) {
    if (control.disabled || !control.checkVisibility()) continue
    control.focus({ preventScroll: true })
    await rest()
    const marked = look(control)
    if (document.activeElement !== control) continue
    control.blur()
    await rest()
    if (marked === look(control)) missed.push(control.outerHTML.slice(0, 200))
  }
  return missed
})()`

// The script above focuses and blurs each visible control and compares shadow and outline of the
// control, its next sibling and two ancestors, ::after included. If both looks are equal, the
// control is reported with the first 200 characters of its markup. Transitions are switched off
// there, since a style read halfway through a change would prove nothing.
it.each(['none', 'active'] as const)('marks what has the focus, with contrast colours: %s', async (forcedColors) => {
  const page = await openGallery('typography')
  await page.emulateMedia({ forcedColors, reducedMotion: 'reduce' })
  for (const name of ['inputs', 'controls', 'toggles', 'navigations', 'toasts']) {
    await page.goto(`/design-system/${name}`)
    await page.getByRole('button', { name: 'Close Sidebar' }).click()
    // A key press makes the browser treat the focus as moved by keyboard. Without it, styles under
    // :focus-visible might not apply when the script sets the focus.
    await page.keyboard.press('Tab')
    // An empty list means that no control was missed; the name tells which page a failure belongs
    // to.
    expect([name, await page.evaluate(unmarked)]).toEqual([name, []])
  }
})

it('goes one step with a double press, and says what is missing', async () => {
  const [page] = await signIn('anna')
  await page.goto('/design-system/steps/bare')
  await page.locator('.next-button').waitFor()
  await expectNoBarriers(page)
  await page.goto('/design-system/steps/foot')
  await page.getByLabel('Name').fill('Anna')
  const next = page.locator('.next-button')
  // If both presses counted, the form would run past the waiting step.
  await next.dblclick()
  await page.waitForURL('**/wait')
  await expectNoBarriers(page)
  await page.getByText('The platform knows.').waitFor()
  // The first press is refused and stays on the step; the same button pressed again goes on.
  await next.click()
  await page.getByText('The platform has refused.').waitFor()
  await next.click()
  await page.waitForURL('**/reason')
  // The focus alone has to bring up the reason, so that it can be reached without a mouse.
  await next.focus()
  await page.getByRole('tooltip').getByText('Please say why.').waitFor()
  await page.keyboard.press('Escape')
  await page.getByRole('tooltip').waitFor({ state: 'detached' })
  await expectNoBarriers(page)
})
