/*
 * Builds the site with the sample schools switched on, serves it from a folder of its own and
 * generates schools in it through the browser. The hook fills the shared `site` before the tests
 * run; they take their address from it, and personOn asks its platform who a token belongs to. The
 * first test also checks that the description of the schools is loaded only when its page is
 * opened.
 */
import type { Page } from 'playwright-core'
import { beforeAll, expect, it } from 'vitest'
import { siteIn, startServer } from '../../sandbox/server.ts'
import { buildInto } from '../../tools/fresh-build.ts'
import { expectNoBarriers, visit } from '../support/journey.ts'

/** Only this build has the pages. */
const folder = 'node_modules/.cache/developers'
let site: Awaited<ReturnType<typeof startServer>>
beforeAll(async () => {
  // The server reads from this folder, so the build has to fill it first.
  buildInto(folder, { SAMPLE_SCHOOLS: 'true' })
  site = await startServer(0, () => siteIn(folder))
})

/** Who is signed in on a page, by his key in the sample school. */
async function personOn(page: Page): Promise<string | undefined> {
  // The token alone says nothing about the person, so the platform behind the site looks it up. Of
  // a username such as "admin.xyz" the part before the first dot remains, "admin"; when nobody is
  // found, the result is undefined.
  const token = await page.evaluate(() => localStorage.getItem('auth_token'))
  return site.platform.personBehind(`Bearer ${token}`)?.username.split('.')[0]
}

/** Whether a page has loaded the file that describes the sample schools. */
const knowsSchools = (page: Page) =>
  page.evaluate(async () => {
    // Lists what the current document has loaded so far, fetches those scripts once more and
    // searches their text for the name of one school.
    const files = performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('.js'))
    const sources = await Promise.all(files.map(async ({ name }) => (await fetch(name)).text()))
    return sources.some((source) => source.includes('onboardingSchoolKivoPlanner'))
  })

it('makes a school for a developer, who lands in it as its first user', async () => {
  const page = await visit({ baseURL: site.url })
  await page.getByRole('link', { name: 'Sample Schools' }).waitFor()
  // A script still on its way would not be listed yet, and the check for false would pass too
  // early.
  await page.waitForLoadState('networkidle')
  expect(await knowsSchools(page)).toBe(false)
  await page.getByRole('link', { name: 'Sample Schools' }).click()
  await page.getByRole('heading', { name: 'Generate a Sample School' }).waitFor()
  expect(await knowsSchools(page)).toBe(true)
  for (const panel of ['All Properties', 'Show OUTPUT', 'Monitor'])
    await page.getByRole('button', { name: panel }).click()
  await expectNoBarriers(page)

  await page.getByRole('link', { name: 'Data Syncronization' }).click()
  // the page before has such a button, too
  await page.getByRole('heading', { name: /^Generate\/Fetch/ }).waitFor()
  await page.getByRole('button', { name: 'Generate School' }).click()
  await page.getByText('POST /ed-fi/schools --data').waitFor()
  await expectNoBarriers(page)
  await page.goBack()
  await page.waitForURL(`${site.url}/`)

  await page.goto('/sample/build/sample-school')
  await page.getByRole('button', { name: 'Presets' }).click()
  await page.getByRole('menuitem', { name: 'sevenDaysWeekSchool' }).click()
  await page.getByRole('button', { name: 'Generate School' }).click()
  await page.waitForURL('**/news')
  await page.getByRole('link', { name: 'News' }).first().waitFor()
  expect(await personOn(page)).toBe('admin')
  // Each poll presses the keys again before it reads the token, so a press that comes before the
  // page listens does no harm.
  const second = () => page.keyboard.press('Alt+Digit2').then(() => personOn(page))
  await expect.poll(second).toBe('courseteacher')
})

it('makes a ready school at a click', async () => {
  const page = await visit({ baseURL: site.url })
  await page.goto('/sample/school')
  await page.getByRole('heading', { name: 'Choose a Sample School' }).waitFor()
  await expectNoBarriers(page)
  // Waiting starts before the click, otherwise the event could pass unnoticed.
  const download = page.waitForEvent('download')
  await page.getByRole('link', { name: 'Indiware VP - MOVED' }).click()
  expect((await download).suggestedFilename()).toBe('Vertretungsplan Schüler2021-08-04.xml')
  await page.getByRole('button', { name: 'onboardingSchoolTTPlanner' }).click()
  await page.waitForURL('**/onboarding/**')
})
