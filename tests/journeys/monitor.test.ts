/*
 * Keeps a school's public display running through a simulated week and checks that it stays
 * readable and recovers from failures. The sandbox and the page each have a clock, and they must
 * move together: `pass` moves both and waits for the request this sets off, and `refresh` also
 * waits until the notice is gone. The second test rewrites the plan on its way to the page, to see
 * long comments scroll to their end.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { monitorsOf } from '../../sandbox/areas/monitor.ts'
import { clock } from '../../sandbox/clock.ts'
import { cancelNext } from '../../sandbox/records/lesson.ts'
import { memory } from '../../tools/bench/memory.ts'
import { expectErrors, expectNoBarriers, sandbox, visit } from '../support/journey.ts'

const path = '/public/monitors/single'
const SECOND = 1000
const HOUR = 3_600_000

/** Moves the clocks of the platform and of the display, which asks once more at that. */
async function pass(page: Page, time: number) {
  // Listening has to start before the clocks move, or a quick request could finish unseen and the
  // wait would time out.
  const reply = page.waitForEvent('requestfinished', (request) => request.url().includes(`${path}?`))
  // The platform moves first, so that the request set off by the page's clock is already answered
  // for the new time.
  clock.move(new Date(clock.time() + time))
  // A jump fires each due timer at most once, so three hours do not bring a request for every
  // three minutes skipped.
  await page.clock.fastForward(time)
  await reply
}

/** Until the next plan is drawn. */
async function refresh(page: Page, time = 180 * SECOND) {
  await pass(page, time)
  await page.locator('.monitor-notice').waitFor({ state: 'detached' })
}

/** What stands below the edge of its page, where nobody would ever see it. */
const hidden = (page: Page) =>
  page.evaluate(() => {
    // With the swiper's edge at 900, a row that ends at 900 still counts as visible and one that
    // ends at 901 does not.
    const isBelow = (row: Element) =>
      row.getBoundingClientRect().bottom > row.closest('.swiper')!.getBoundingClientRect().bottom
    const rows = [...document.querySelectorAll('.substitutions .swiper [data-key]')]
    // Without `rows`, an empty plan would pass as well, because it has nothing below the edge
    // either.
    return {
      rows: rows.length > 0,
      below: rows.filter(isBelow).length,
      scrolls: document.body.scrollHeight > innerHeight,
    }
  })

const dates = (page: Page) => page.locator('.substitutions header button').allInnerTexts()

it('shows the plan for a week that nobody watches', { timeout: 120_000 }, async () => {
  expectErrors(/401|ERR_|500/)
  clock.move(new Date('2027-03-08 07:00'))
  const page = await visit({ viewport: { width: 1920, height: 1080 } })
  // Has to be installed before the display loads, so that the timers it sets obey `fastForward`.
  await page.clock.install({ time: clock.today() })
  await page.goto('/monitor/view?token=halle')
  await page.locator('.swiper .monitor-card').first().waitFor()
  expect(await dates(page)).toEqual(['Montag, 08. März', 'Dienstag, 09. März'])
  await expectNoBarriers(page)
  const picture = page.locator('.monitor-news .swiper img').first()
  // The natural width is 0 until an image has loaded, and stays 0 for a broken one.
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)

  // a lesson is cancelled while the display hangs there
  cancelNext(sandbox.platform, 8)
  await refresh(page)
  await page.getByRole('button', { name: 'Montag' }).click()
  await page.locator('.swiper').getByText('Gerade eben gemeldet').first().waitFor({ state: 'attached' })

  // a refused token, once
  sandbox.platform.rules.push({ path, status: 401, times: 1 })
  // Uses `pass` because a refusal brings no new plan to wait for; 15 seconds later the rule is
  // used up and the plan arrives.
  await pass(page, 180 * SECOND)
  await refresh(page, 15 * SECOND)
  const day = await memory(page)

  // Eight jumps of three hours make a day, so 48 make six. From shortly after seven on Monday, six
  // jumps lead to Tuesday after one in the morning, and all 48 to Sunday, when Monday and Tuesday
  // are the days shown.
  for (let count = 1; count <= 6 * 8; count++) {
    await refresh(page, 3 * HOUR)
    expect(await hidden(page)).toEqual({ rows: true, below: 0, scrolls: false })
    if (count === 6) expect(await dates(page)).toEqual(['Dienstag, 09. März', 'Mittwoch, 10. März'])
  }
  expect(await dates(page)).toEqual(['Montag, 15. März', 'Dienstag, 16. März'])
  expect((await memory(page)) - day).toBeLessThan(2)

  // the line is gone for an hour, and later somebody withdraws the token
  await page.context().setOffline(true)
  // 240 short steps give the display's timers many chances to fire, where one jump would fire each
  // just once. `pass` would not do here, as no request finishes offline; so the platform's clock
  // follows separately.
  for (let time = 0; time < HOUR; time += 15 * SECOND) await page.clock.fastForward(15 * SECOND)
  clock.move(new Date(clock.time() + HOUR))
  expect(await hidden(page)).toMatchObject({ rows: true })
  await page.context().setOffline(false)
  await refresh(page)

  const monitor = monitorsOf(sandbox.platform).get('halle')!
  monitorsOf(sandbox.platform).delete('halle')
  await pass(page, 180 * SECOND)
  // it says so only until the next refresh begins
  let isTold = false
  const told = page
    .getByText(/konnte nicht geladen werden/)
    .waitFor({ timeout: 90_000 })
    .then(() => (isTold = true))
  // The notice may be gone again before a step ends, so `told` watches for it beside the steps.
  // Either of the two ends the race; if the notice never comes, `told` fails after 90 seconds and
  // the loop with it.
  while (!isTold) await Promise.race([told, pass(page, 15 * SECOND)])
  expect(await hidden(page)).toMatchObject({ rows: true })
  monitorsOf(sandbox.platform).set('halle', monitor)
  await refresh(page)
})

it('lets everybody read what the school has to say today, however much that is', async () => {
  const page = await visit({ viewport: { width: 1920, height: 1080 } })
  await page.clock.install()
  const sentence = 'Wegen der Proben für das Sommerfest ist die Aula in dieser Woche geschlossen.'
  // The real answer is fetched and just its header replaced, so the other parts of the plan stay
  // as the platform sent them.
  await page.route(`**${path}?*`, async (route) => {
    const reply = await route.fetch()
    const plan = (await reply.json()) as { data: { parts: { type: string; data: object }[] } }
    const header = plan.data.parts.find(({ type }) => type === 'HEADER')!
    header.data = { daily_comments: Array.from({ length: 6 }, () => ({ comment: sentence })) }
    await route.fulfill({ response: reply, json: plan })
  })
  await page.goto('/monitor/view?token=halle')
  const comments = page.locator('.comments p')
  await comments.waitFor()
  // The one pixel allows for fractions: 299.5 scrolled plus a height of 200 counts as the end of
  // 500.
  const place = () =>
    comments.evaluate(({ scrollTop, clientHeight, scrollHeight }) =>
      scrollTop === 0 ? 'begin' : scrollTop + clientHeight >= scrollHeight - 1 ? 'end' : 'middle',
    )
  const seen = new Set<string>()
  for (let turn = 0; turn < 8; turn++) {
    seen.add(await place())
    // Unlike `fastForward`, `runFor` fires every timer on the way, which scrolling in small steps
    // depends on.
    await page.clock.runFor(8 * SECOND)
  }
  expect(seen).toEqual(new Set(['begin', 'middle', 'end']))
})
