/*
 * Drives a real browser session through the history of the application: windows are opened by
 * clicks, the back button is pressed, and the number of visible layers and the address are
 * compared. Small curried helpers turn a click into a function of the page, so the tables can list
 * a journey as data and the test bodies run it step by step. The first table wants a window to
 * close without a new document and the next step to leave. The second counts steps after quick or
 * mixed moves, and the last test covers forms with unsaved text.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { uuid } from '../../sandbox/records/uuid.ts'
import { signIn } from '../support/journey.ts'

const school = `/management/${uuid('school', 3)}`
/**
 * Returns the click instead of doing it, so that a table row can hold it and the test can run it
 * on its own page later.
 */
const button = (name: string | RegExp) => (page: Page) => page.getByRole('button', { name }).first().click()
const entry = (name: string) => async (page: Page) => {
  await page.getByRole('menuitem', { name }).click()
  // else its menu would count as the window that it opens
  await page.getByRole('menuitem', { name }).waitFor({ state: 'detached' })
}
const filter = (page: Page) => page.getByText('Filter …').first().click()
const picture = (page: Page) => page.getByRole('article').locator('button:has(img[loading])').first().click()

/**
 * Only what is visible counts, as a closed window may still stand in the document.
 */
const layers = (page: Page) => page.locator('[role=dialog], .pswp, .dropdown-menu.show').filter({ visible: true })
/**
 * The query belongs to it, because one row starts at an address with `?entity=grades`.
 */
const address = (page: Page) => page.evaluate(() => location.pathname + location.search)

/**
 * Presses the back button of a mouse. The browser steps back from where it is on its way to, as for every press of a
 * person. `page.goBack()` names an entry instead, which the application may be on its way to as well.
 */
async function back(page: Page): Promise<void> {
  // A CDP session exists in Chromium only, so these journeys cannot run in another browser.
  const mouse = await page.context().newCDPSession(page)
  for (const type of ['mousePressed', 'mouseReleased'] as const)
    await mouse.send('Input.dispatchMouseEvent', { type, button: 'back', x: 1, y: 1 })
}

it.each<[who: string, at: string, ...presses: ((page: Page) => Promise<void>)[]]>([
  ['anna', '/channels', button('Menü')],
  ['anna', '/channels', button('Neu erstellen')],
  ['anna', '/channels/12/chat', button('Chat-Aktionen'), entry('Umfrage')],
  ['anna', '/news', picture],
  ['anna', '/settings/7', button(/^E-Mail/)],
  ['anna', '/cloud/files/12', button(/^Cloud, Aktionen: /)],
  ['anna', '/cloud/files/12', button(/^Cloud, Aktionen: /), entry('Verschieben')],
  ['anna', '/classbooks/2/overview/grades/details/10/absences?entity=grades', filter],
  ['cora', '/sicknotes/2/overview/', button('Neue Krankmeldung')],
  ['ada', `${school}/users/users`, button('Klassen: Alle')],
  ['ada', `${school}/users/users`, button('Menü öffnen oder schließen')],
  ['ada', `${school}/basedata/teacher`, button('Lehrkräfte hinzufügen')],
] as const)(
  'closes by one step back what %s has opened over %s, and leaves by the next',
  async (who, at, ...presses) => {
    const [page] = await signIn(who)
    // Puts an entry behind the tested address; the second step back has to end on it.
    await page.goto('/more')
    await page.goto(at)
    for (const press of presses) await press(page)
    // Exactly one: after `Chat-Aktionen` and `Umfrage` the menu has to be gone and the window
    // open.
    await expect.poll(() => layers(page).count()).toBe(1)
    // A document gets its time origin when it is loaded. The same value after the step back shows
    // that the window closed without a reload.
    const opened = await page.evaluate(() => performance.timeOrigin)
    await back(page)
    await expect.poll(() => layers(page).count()).toBe(0)
    expect(await address(page)).toBe(at)
    expect(await page.evaluate(() => performance.timeOrigin)).toBe(opened)
    await back(page)
    await expect.poll(() => address(page)).toBe('/more')
  },
)

async function menu(page: Page): Promise<void> {
  await button('Menü')(page)
  await layers(page).waitFor()
}
/**
 * Does not wait for the menu to go, so the next deed falls into the moment of closing.
 */
const close = (page: Page) => page.keyboard.press('Escape')
const news = (page: Page) => page.locator('a[href="/news"]').first().click()
const reload = (page: Page) => page.reload()
/** The menu has gone by then, or the browser would take the step back before for this one. */
async function forward(page: Page): Promise<void> {
  await layers(page).waitFor({ state: 'detached' })
  await page.goForward()
}
/** The second press does not wait for what the first one does. */
const backTwice = (page: Page) => Promise.all([back(page), back(page)])

// Before the deeds, the history ends with /news, /more, /channels. With menu, close, back, back,
// the closed menu must not cost a step: the first one leads to /more, the second to /news. With
// menu, back, back, the first step takes the menu and the second leads to /more.
it.each<[what: string, deeds: ((page: Page) => Promise<unknown>)[], ends: string, open: number]>([
  ['back, right after a menu has closed', [menu, close, back], '/more', 0],
  ['back twice after that', [menu, close, back, back], '/news', 0],
  ['back twice after that, without a pause', [menu, close, backTwice], '/news', 0],
  ['a link', [menu, close, news], '/news', 0],
  ['the next window', [menu, close, button('Neu erstellen')], '/channels', 1],
  ['the next window, and back', [menu, close, button('Neu erstellen'), back], '/channels', 0],
  ['a reload, and back', [menu, close, reload, back], '/more', 0],
  ['a reload with an open menu, and back', [menu, reload, back], '/more', 0],
  ['back, as soon as a menu is open', [menu, back], '/channels', 0],
  ['back twice with an open menu', [menu, back, back], '/more', 0],
  ['back twice with an open menu, without a pause', [menu, backTwice], '/more', 0],
  ['forward, which opens no menu again', [menu, back, forward], '/channels', 0],
  ['back after that', [menu, back, forward, back], '/more', 0],
])('counts %s', async (_, deeds, ends, open) => {
  const [page] = await signIn('anna')
  await page.goto('/news')
  for (const tab of ['/more', '/channels']) {
    await page.locator(`a[href="${tab}"]`).first().click()
    // Without this wait the next click could come before the entry for this tab exists, and the
    // steps would be counted from a shorter history.
    await page.waitForURL(tab)
  }
  for (const deed of deeds) await deed(page)
  // Address and layers are compared as a pair, so the right address with a window still open goes
  // on polling.
  await expect.poll(async () => [await address(page), await layers(page).count()]).toEqual([ends, open])
})

it('asks before a step back loses what somebody has written, and takes another one for a no', async () => {
  const [cora, anna] = await signIn('cora', 'anna')
  await cora.goto('/more')
  await cora.goto('/sicknotes/2/overview/')
  await button('Neue Krankmeldung')(cora)
  await cora.getByRole('button', { name: /^Emma Keller/ }).click()
  const reason = cora.getByLabel('Begründung')
  await reason.fill('Fieber')
  await cora.getByRole('dialog').getByRole('button', { name: /^Bis/ }).click()
  await expect.poll(() => layers(cora).count()).toBe(2)
  // Two layers are open at first, the form and what `Bis` has opened. The first step closes the
  // upper one (1), the second brings up the question (2), the third counts as a no (1), and the
  // fourth asks again (2).
  for (const left of [1, 2, 1, 2]) {
    await back(cora)
    await expect.poll(() => layers(cora).count()).toBe(left)
    expect(await reason.inputValue()).toBe('Fieber')
  }
  await cora.getByRole('dialog').last().getByRole('button', { name: 'Verwerfen' }).click()
  await expect.poll(() => layers(cora).count()).toBe(0)
  // A single step must be enough here, although several were taken back before.
  await back(cora)
  await expect.poll(() => address(cora)).toBe('/more')

  // the address has this one
  await anna.goto('/channels')
  await button('Neu erstellen')(anna)
  await button(/Termin/)(anna)
  const title = anna.getByRole('dialog').getByRole('textbox').first()
  await title.fill('Elternabend')
  // Only the form is open this time, so the first step asks at once.
  for (const left of [2, 1, 2]) {
    await back(anna)
    await expect.poll(() => layers(anna).count()).toBe(left)
    expect(await title.inputValue()).toBe('Elternabend')
  }
  await anna.getByRole('dialog').last().getByRole('button', { name: 'Verwerfen' }).click()
  await expect.poll(() => layers(anna).count()).toBe(0)
  expect(await address(anna)).toBe('/channels')
})
