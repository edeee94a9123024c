import type { Page } from 'playwright-core'
import { slow, visit } from './measures.ts'

const rows = '.waterfall .kivo-group-item'

/** Presses a button without moving a mouse over thousands of rows. */
const press = (page: Page, name: string) =>
  page.evaluate((wanted) => {
    const button = [...document.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === wanted)
    button!.click()
  }, name)

/** The paged list of the gallery with 2,000 rows that have menus. */
export async function openLongList(): Promise<Page> {
  const page = await visit('/design-system/lists', 'anna')
  await press(page, 'Close Sidebar')
  await press(page, 'Show 2,000 rows')
  await page.locator(rows).nth(1999).waitFor({ state: 'attached' })
  return page
}

export const renameRow = (page: Page) => press(page, 'Rename the third')

export const onSlowPhone = async (page: Page) => slow(await page.context().newCDPSession(page))

/** How many of 100 frames take more than 50 ms while somebody scrolls as fast as a thumb can. */
export const slowFrames = (page: Page): Promise<number> =>
  page.evaluate(async () => {
    const frame = () => new Promise<number>(requestAnimationFrame)
    const count = 300
    let slow = 0
    let last = await frame()
    for (let y = 0; y < count; y++) {
      scrollTo(0, y * 100)
      const now = await frame()
      if (now - last > 50) slow++
      last = now
    }
    return (slow / count) * 100
  })

/** The longest frame while the next page of 20 comes below all others. */
export const longestFrame = (page: Page): Promise<number> =>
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
