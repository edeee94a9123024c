/*
 * Checks the calendar against a fixed set of events and a fixed time, so that counts and dates can
 * be written down as plain numbers. `openCalendar` lays the events into the sandbox, signs in,
 * stops the clock and opens a view. The tests then compare how the views split long events, how
 * paging reacts to quick or overlapping input, and what remains visible when requests fail. The
 * date on show is read from the address, not from the heading.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import type { Event } from '../../sandbox/records/event.ts'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

/**
 * Owner of the events and also part of the calendar's address; the two have to agree.
 */
const ANNA = 7
const event = (id: number, name: string, begins_at: string, ends_at: string): Event => ({
  id,
  name,
  begins_at: `2027-${begins_at}`,
  ends_at: `2027-${ends_at}`,
  user_id: ANNA,
  is_all_day: false,
  category: 'MEETING',
  location: null,
  description: null,
  channel_ids: [12],
})

/** Opens Anna's calendar on Wednesday, 10 March 2027. */
async function openCalendar(view: string, name = 'anna'): Promise<Page> {
  // Replaces what the sandbox held, and does so before the page loads, so the counts below depend
  // on these nine events alone.
  sandbox.platform.events = [
    event(1, 'Wochenendfahrt', '03-12 14:00:00', '03-14 16:00:00'),
    event(2, 'Lesenacht', '03-09 22:00:00', '03-10 02:00:00'),
    event(3, 'Projektwochen', '03-10 00:00:00', '03-23 23:59:59'),
    ...Array.from({ length: 6 }, (_, index) =>
      event(10 + index, `Gespräch ${index + 1}`, '03-11 10:00:00', '03-11 11:00:00'),
    ),
  ]
  const [page] = await signIn(name)
  // Has to come before `goto`, so that the page takes this as today from its first moment. Timers
  // still run.
  await page.clock.setFixedTime(new Date('2027-03-10T09:20:00+01:00'))
  await page.goto(`/calendar/${ANNA}/${view}`)
  return page
}

it('shows what lasts over midnight, a weekend and two weeks, and six at once, in each view', async () => {
  const page = await openCalendar('grid?viewType=week')
  const grid = page.locator('.active-slide')
  const shown = (name: string | RegExp) => grid.getByRole('button', { name })
  const choose = async (view: string) => {
    await page.getByRole('button', { name: 'Ansicht ändern' }).click()
    await page.getByRole('menuitem', { name: view }).click()
  }
  // Friday to Sunday makes three pieces. This one is polled because the events arrive after the
  // page; the counts below can then be read directly.
  await expect.poll(() => shown('Wochenendfahrt').count()).toBe(3)
  expect(await grid.locator('.time-grid-header button').count()).toBe(7)
  // 22:00 to 02:00 touches two days and gives two pieces, while the project weeks form a single
  // bar.
  expect(await shown('Lesenacht').count()).toBe(2)
  expect(await shown('Projektwochen').count()).toBe(1)
  expect(await shown(/Gespräch/).count()).toBe(6)
  const [wide, narrow] = await Promise.all([shown('Projektwochen').boundingBox(), shown('Gespräch 6').boundingBox()])
  // The bar runs from Wednesday to Sunday, five columns, and each of the six talks gets about a
  // sixth of one column. That makes a ratio near 30, so 20 leaves room for gaps.
  expect(wide!.width).toBeGreaterThan(narrow!.width * 20)
  await expectNoBarriers(page)

  await choose('Tag')
  // the week still shows for a moment
  await expect.poll(() => shown('Lesenacht').count()).toBe(1)
  expect(await grid.locator('.calendar-cell').allTextContents()).toEqual(['Projektwochen', 'Lesenacht'])
  await expectNoBarriers(page)

  await choose('Monat')
  // Seven events touch 11 March, the project weeks and six talks; two are shown and five are
  // counted.
  await grid.getByText('+5').waitFor()
  // One bar for each week it touches: those of 8, 15 and 22 March.
  expect(await grid.getByText('Projektwochen').count()).toBe(3)
  await expectNoBarriers(page)
  await shown(/Donnerstag, 11. März/).click()
  await shown('Gespräch 6').click()
  await page.getByRole('dialog').getByText('10:00 - 11:00').waitFor()
  await page.goBack()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await page.getByRole('button', { name: 'Zurück', exact: true }).click()
  await grid.getByText('+5').waitFor()

  await choose('Liste')
  const list = page.locator('.calendar-list')
  await list.getByRole('button', { name: 'Lesenacht' }).first().waitFor()
  // A list has no bars, so the event stands under each of its days, 10 to 23 March, both included.
  expect(await list.getByRole('button', { name: 'Projektwochen' }).count()).toBe(14)
  expect(await list.getByRole('button', { name: 'Wochenendfahrt' }).count()).toBe(3)
  await expectNoBarriers(page)
})

it.each(['reduce', 'no-preference'] as const)('turns by finger, button and key, motion: %s', async (reducedMotion) => {
  const page = await openCalendar('grid?viewType=week')
  await page.emulateMedia({ reducedMotion })
  // The setting changed after the page had loaded; the reload lets the calendar start with it.
  await page.reload()
  // Gives the first day on show as the address has it, for a week its Monday.
  const title = () => page.evaluate(() => new URLSearchParams(location.search).get('startDate'))
  const settled = () => page.waitForTimeout(300)
  await page.locator('.swiper-slide').nth(2).waitFor({ state: 'attached' })
  await settled()
  // The presses do not wait for each other. From 8 March three weeks on is 29 March; a lost press
  // would end on 22 March.
  for (let press = 0; press < 3; press++) await page.getByRole('button', { name: 'Weiterblättern' }).click()
  await expect.poll(title).toBe('2027-03-29')
  await page.keyboard.press('ArrowLeft')
  await expect.poll(title).toBe('2027-03-22')
  await settled()

  await page.mouse.move(300, 500)
  await page.mouse.down()
  // Dragging 220 pixels to the left turns one week on, to 29 March. The key pressed during that
  // movement adds another, hence 5 April.
  await page.mouse.move(80, 500, { steps: 5 })
  await page.mouse.up()
  // while the page is still on its way
  await page.keyboard.press('ArrowRight')
  await expect.poll(title).toBe('2027-04-05')
  await page.keyboard.press('ArrowLeft')
  await expect.poll(title).toBe('2027-03-29')
  // the same while the device is turned
  const { width, height } = page.viewportSize()!
  await page.keyboard.press('ArrowRight')
  // Width and height change places while the page turns; the step must count once, neither lost
  // nor doubled.
  await page.setViewportSize({ width: height, height: width })
  await expect.poll(title).toBe('2027-04-05')
  await page.setViewportSize({ width, height })
  await page.keyboard.press('ArrowLeft')
  await expect.poll(title).toBe('2027-03-29')

  const day = page.locator('.active-slide').getByRole('button', { name: /Mittwoch, 31. März/ })
  await day.focus()
  await page.keyboard.press('Enter')
  await expect.poll(() => page.url()).toContain('viewType=day')
  await expect.poll(title).toBe('2027-03-31')
  await page.getByRole('button', { name: 'Zu heute springen' }).press('Enter')
  await expect.poll(title).toBe('2027-03-10')
  const event = page.locator('.active-slide').getByRole('button', { name: 'Lesenacht' })
  await event.press('Enter')
  await page.getByRole('dialog').getByRole('heading', { name: 'Lesenacht' }).waitFor()
  const isInside = () => page.evaluate(() => Boolean(document.activeElement?.closest('[role="dialog"]')))
  await expect.poll(isInside).toBe(true)
  // Inside the dialog the arrow must not turn the calendar behind it, which the date at the end
  // confirms.
  await page.keyboard.press('ArrowRight')
  await page.keyboard.press('Escape')
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  expect(await title()).toBe('2027-03-10')
})

it('shows a month without a network as it was, and says so where nothing is known', async () => {
  expectErrors(/ERR_INTERNET_DISCONNECTED|ERR_FAILED/)
  const page = await openCalendar('grid?viewType=month')
  const grid = page.locator('.active-slide')
  // The month has to be loaded once before the requests are cut, or there would be nothing to show
  // after the reload.
  await grid.getByText('Projektwochen').first().waitFor()
  await page.route('**/v1/channels/calendars/**', (request) => request.abort())
  await page.reload()
  await grid.getByText('Projektwochen').first().waitFor()
  await page.getByText('Die Daten konnten nicht aktualisiert werden.').waitFor()
  // April has not been on show yet, so the calendar has to say that it cannot load it.
  await page.getByRole('button', { name: 'Weiterblättern' }).click()
  await page.getByRole('heading', { name: 'Das konnten wir nicht laden' }).waitFor()
  await expectNoBarriers(page)

  // with the line back, the calendar may be faster than the finger
  await page.getByRole('button', { name: 'Neu laden' }).click()
  await page.unroute('**/v1/channels/calendars/**')
  // No second press follows, so the heading has to go without one.
  await page.getByRole('heading', { name: 'Das konnten wir nicht laden' }).waitFor({ state: 'detached' })
})
