import type { Page } from 'playwright-core'
import { hold, holdTime } from '../hold.ts'
import { slow, visit } from '../measures.ts'

// Lara's class has 40 lessons a day, of which seven weeks are held.

/** From the press on the tab until the lessons are drawn. */
const open = (page: Page): Promise<number> =>
  page.evaluate(async () => {
    const frame = () => new Promise<number>(requestAnimationFrame)
    const tab = [...document.querySelectorAll<HTMLElement>('.nav-bar a, .nav-bar button')].find(({ textContent }) =>
      textContent?.includes('Stundenplan'),
    )!
    const from = performance.now()
    tab.click()
    while (!document.querySelector('.timetable-cell')) await frame()
    await frame()
    return performance.now() - from
  })

/** The longest frame from one press on "next" until the next week has come to rest. */
const turn = (page: Page): Promise<number> =>
  page.evaluate(async () => {
    const frame = () => new Promise<number>(requestAnimationFrame)
    const [, next] = document.querySelectorAll<HTMLElement>('.time-grid-buttons button')
    const end = performance.now() + 1500
    let last = await frame()
    let longest = 0
    next!.click()
    while (last < end) {
      const now = await frame()
      longest = Math.max(longest, now - last)
      last = now
    }
    return longest
  })

/** How much of the page changes while an unchanged plan comes again. */
async function changesOfRefresh(page: Page): Promise<number> {
  await page.evaluate(() => {
    const seen = { changes: 0 }
    const watcher = new MutationObserver((changes) => (seen.changes += changes.length))
    watcher.observe(document.body, { childList: true, attributes: true, characterData: true, subtree: true })
    Object.assign(window, { seen })
  })
  const reply = page.waitForResponse(/timetable\?begins_at/)
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await (await reply).finished()
  await page.waitForTimeout(500)
  return page.evaluate(() => (window as unknown as { seen: { changes: number } }).seen.changes)
}

const lara = await visit('/timetable', 'lara')
await lara.locator('.active-slide .timetable-cell').first().waitFor()
// until the pages beside it are at rest
await lara.locator('.swiper-slide.aside').first().waitFor({ state: 'attached' })
hold('parts of the page that an unchanged plan draws again', await changesOfRefresh(lara), 0, '')
await holdTime('the timetable opens with stored lessons', 100, async () => {
  await lara.goto('/news')
  await lara.waitForLoadState('networkidle')
  return open(lara)
})
await slow(lara)
await holdTime('longest frame as the next week comes, slow phone', 100, () => turn(lara))
