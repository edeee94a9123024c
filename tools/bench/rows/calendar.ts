/*
 * Measures how fast the calendar draws many appointments, first for a month and then for turning
 * weeks. Each part replaces the sandbox's appointments, opens a page on them and hands a measuring
 * function to holdTime, which repeats it and holds the median to a budget. The month counts the
 * work of the page's thread, the week the longest gap between two frames.
 */
import type { Page } from 'playwright-core'
import { holdTime } from '../hold.ts'
import { sandbox, slow, visit, workFor } from '../measures.ts'

const ANNA = 7

/** Fills the days from 1 March 2027 on, each with so many appointments one after the other. */
function fill(days: number, perDay: number): void {
  // With 10 per day, index 25 falls on 3 March from 02:30 to 03:00. Date.UTC carries days beyond
  // 31 into the next months. More than 47 per day would give an end of 24:00 or later.
  sandbox.platform.events = Array.from({ length: days * perDay }, (_, index) => {
    const date = new Date(Date.UTC(2027, 2, 1 + Math.floor(index / perDay))).toISOString().slice(0, 10)
    const minutes = (index % perDay) * 30
    const time = (after: number) =>
      `${date} ${[Math.floor((minutes + after) / 60), (minutes + after) % 60].map((part) => String(part).padStart(2, '0')).join(':')}:00`
    return {
      id: index + 1,
      user_id: ANNA,
      name: `Besprechung ${index + 1}`,
      begins_at: time(0),
      ends_at: time(30),
      is_all_day: false,
      category: 'MEETING' as const,
      location: null,
      description: null,
      channel_ids: [],
    }
  })
}

const press = (page: Page, name: string) =>
  page.evaluate((wanted) => {
    const buttons = [...document.querySelectorAll<HTMLElement>('button, [role="menuitem"]')]
    buttons.find(({ textContent }) => textContent?.trim() === wanted)!.click()
  }, name)

/** The longest frame from the press until all that comes after it is drawn. */
const longestFrame = (page: Page, name: string): Promise<number> =>
  page.evaluate(async (wanted) => {
    const frame = () => new Promise<number>(requestAnimationFrame)
    await frame()
    let last = await frame()
    const begun = last
    let longest = 0
    const buttons = [...document.querySelectorAll('button')]
    // The click runs within the frame noted in last, so the work of its handlers counts towards
    // the first gap.
    buttons.find(({ textContent }) => textContent?.trim() === wanted)!.click()
    while (last - begun < 1500) {
      const now = await frame()
      longest = Math.max(longest, now - last)
      last = now
    }
    return longest
  }, name)

fill(31, 10)
const month = await visit(`/calendar/${ANNA}/grid?viewType=day&startDate=2027-03-01`, 'anna')
await holdTime('a month of 310 appointments, drawn', 100, async () => {
  await press(month, 'Ansicht ändern')
  await month.getByRole('menuitem', { name: 'Monat' }).waitFor()
  const time = await workFor(month, async () => {
    await press(month, 'Monat')
    await month.locator('.time-grid-month .calendar-cell').first().waitFor()
  })
  await press(month, 'Ansicht ändern')
  await month.getByRole('menuitem', { name: 'Tag' }).waitFor()
  await press(month, 'Tag')
  await month.locator('.time-grid-hours').first().waitFor()
  return time
})

fill(70, 20)
const week = await visit(`/calendar/${ANNA}/grid?viewType=week&startDate=2027-03-29`, 'anna')
await week.locator('.swiper-slide').nth(2).waitFor({ state: 'attached' })
await slow(week)
// Even rounds go forward and odd ones back, so the tries swap between the week of 29 March and the
// next, both within the 70 filled days.
await holdTime('turning to a week of 140 appointments, longest frame, slow phone', 100, (round) =>
  longestFrame(week, round % 2 ? 'Zurückblättern' : 'Weiterblättern'),
)
