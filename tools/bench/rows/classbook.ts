/*
 * Measures the work of adding ten lessons to a list of 500, and of typing into a text field while
 * ten more arrive. A route handler rewrites the list's requests: the first page is made large, and
 * later ones are held until answer() lets them go. So a scroll can ask for lessons first, and the
 * timing begins only with their release. Both measurements share one page, and the second goes on
 * with the list as the first left it.
 */
import type { Page } from 'playwright-core'
import { holdTime } from '../hold.ts'
import { drawn, visit, workFor } from '../measures.ts'

const rows = '.entry'
const shown = 500

/** The lessons of all classes, 500 of them at once; each next page still has 10. */
async function openChronicle(): Promise<{ page: Page; answer: () => void }> {
  const page = await visit('/favicon.svg', 'anna')
  let answer = () => {}
  await page.route('**/classbooks/2/entries?*', async (route) => {
    const url = new URL(route.request().url())
    const number = Number(url.searchParams.get('page'))
    if (number === 1) url.searchParams.set('limit', String(shown))
    if (number > 1) {
      // Pages of ten have to go on after the 500: page 2 becomes 2 - 1 + 50 = 51, which is lessons
      // 501 to 510.
      url.searchParams.set('page', String(number - 1 + shown / 10))
      await new Promise<void>((wanted) => (answer = wanted))
    }
    await route.continue({ url: url.href })
  })
  await page.goto('/classbooks/2/overview/grades/details/allGrades/entries/entries?entity=grades')
  await page
    .locator(rows)
    .nth(shown - 1)
    .waitFor({ state: 'attached' })
  // Reads the variable anew at each call, as every held request stores its own resolver there;
  // handing out its present value would give the empty function.
  return { page, answer: () => answer() }
}

const seeEnd = (page: Page) =>
  page.evaluate(() => [...document.querySelectorAll('.waterfall .marker')].at(-1)!.scrollIntoView())

const { page, answer } = await openChronicle()
let count = shown
const asked = () => page.waitForRequest((request) => /entries\?.*page=[2-9]/.test(request.url()))

await holdTime('10 lessons join the 500 of a class book', 5, async () => {
  // Listening starts before the scroll, or the request could pass unnoticed.
  const request = asked()
  await page.evaluate(() => scrollTo(0, 0))
  await seeEnd(page)
  await request
  // that more is asked for shows first, which is no part of their joining
  await drawn(page)
  // Rows stay from round to round, so the first waits for the 510th (index 509), the next for the
  // 520th.
  count += 10
  return workFor(page, async () => {
    answer()
    await page
      .locator(rows)
      .nth(count - 1)
      .waitFor({ state: 'attached' })
  })
})

await page.evaluate(() => scrollTo(0, 0))
const request = asked()
await seeEnd(page)
await request
await page
  .getByRole('button', { name: /Deutsch 7b/ })
  .first()
  .click()
await page.getByRole('button', { name: 'Bemerkung hinzufügen' }).click()
const text = page.getByRole('textbox', { name: 'Bemerkung schreiben …' })
await text.focus()
const keys = 'Hat vorgelesen. '
await holdTime('a key in a notice while the list behind it grows', 16, async () => {
  const work = await workFor(page, async () => {
    answer()
    await page.keyboard.type(keys, { delay: 10 })
  })
  return work / keys.length
})
