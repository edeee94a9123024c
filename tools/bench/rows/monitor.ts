/*
 * Measures a monitor's refresh with a large plan, and the memory that a thousand refreshes leave
 * behind. Two plans are fetched once and then served in turn from memory, while a controlled clock
 * jumps ahead instead of waiting three minutes for each refresh.
 */
import type { Page } from 'playwright-core'
import { hold, holdTime } from '../hold.ts'
import { memory, visit, workFor } from '../measures.ts'

const path = '**/public/monitors/single?*'
const display = { viewport: { width: 1920, height: 1080 } }
const REFRESH = 180_000

/** A display that gets the plans of two weeks in turn, so that each refresh brings another one. */
async function openDisplay(token: string): Promise<{ page: Page; refresh: () => Promise<void> }> {
  const page = await visit('/favicon.svg', undefined, display)
  // Has to come before the application loads, so that its timers run on this clock.
  await page.clock.install()
  const plans: string[] = []
  for (const date of ['2027-03-08', '2027-03-15']) {
    const headers = { authorization: `Bearer ${token}` }
    const reply = await page.request.get(`/v1/public/monitors/single?substitution_date=${date}`, { headers })
    plans.push(await reply.text())
  }
  let asked = 0
  // The first load takes plan 0, the first refresh plan 1, the second plan 0 again.
  await page.route(path, (route) => route.fulfill({ json: JSON.parse(plans[asked++ % 2]!) as object }))
  await page.goto(`/monitor/view?token=${token}`)
  await page.locator('.monitor-card').first().waitFor({ state: 'attached' })
  return {
    page,
    async refresh() {
      // Waiting begins before the clock jumps, as the jump itself sets off the request.
      const reply = page.waitForResponse(path)
      await page.clock.fastForward(REFRESH)
      await (await reply).finished()
      await page.locator('.monitor-notice').waitFor({ state: 'detached' })
    },
  }
}

const large = await openDisplay('gross')
await holdTime('the plan of 40 classes with 40 lessons a day, for two days', 100, () =>
  workFor(large.page, large.refresh),
)
await large.page.context().close()

const { page, refresh } = await openDisplay('halle')
// Ten refreshes come before the first reading, so that what they fill once does not count as
// growth; with the 990 below they make 1,000.
for (let count = 0; count < 10; count++) await refresh()
const before = await memory(page)
for (let count = 0; count < 990; count++) await refresh()
hold('memory of the monitor after 1,000 refreshes', (await memory(page)) - before, 2, 'MB')
