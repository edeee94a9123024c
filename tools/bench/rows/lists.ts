import type { Page } from 'playwright-core'
import { holdScrolling, holdTime } from '../hold.ts'
import { slow, visit, workFor } from '../measures.ts'

const rows = '.waterfall .kivo-group-item'

/** Presses a button without moving a mouse over thousands of rows. */
const press = (page: Page, name: string) =>
  page.evaluate((wanted) => {
    const button = [...document.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === wanted)
    button!.click()
  }, name)

/** The paged list of the gallery with 2,000 rows that have menus. */
async function openLongList(): Promise<Page> {
  const page = await visit('/design-system/lists', 'anna')
  await press(page, 'Close Sidebar')
  await press(page, 'Show 2,000 rows')
  await page.locator(rows).nth(1999).waitFor({ state: 'attached' })
  return page
}

/** The longest frame while the next page of 20 comes below all others. */
const longestFrame = (page: Page): Promise<number> =>
  page.evaluate(async (selector) => {
    const frame = () => new Promise<number>(requestAnimationFrame)
    const list = document.querySelector(selector)!.parentElement!
    const before = list.childElementCount
    list.closest('.waterfall')!.querySelector('.marker')!.scrollIntoView()
    await frame()
    let last = await frame()
    let longest = 0
    for (let after = 0; after < 5; after += Number(list.childElementCount > before)) {
      const now = await frame()
      longest = Math.max(longest, now - last)
      last = now
    }
    return longest
  }, rows)

const list = await openLongList()
await holdTime('one of 2,000 rows changes', 10, () => workFor(list, () => press(list, 'Rename the third')))
await slow(list)
await holdScrolling('slow frames while scrolling 2,000 rows, slow phone', 5, list)
await holdTime('longest frame as 20 rows join them, slow phone', 150, () => longestFrame(list))
