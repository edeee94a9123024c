/*
 * Checks the start of the application while parts of it are late or missing: the first requests
 * must not wait for the main script nor be repeated by it, and a failed part must leave the tabs
 * usable. Routes on the script files cause both conditions.
 */
import { expect, it } from 'vitest'
import { expectErrors, sandbox, signInHere, visit } from '../support/journey.ts'

const asked = (path: string) => sandbox.platform.received.filter((request) => request.path === path).length

it.each([
  ['/goethe/login', undefined, ['/find-schools?slink=goethe'], 'Passwort vergessen?'],
  ['/news', 'anna', ['/users/self', '/users/7/feed/news?page=1'], 'Schulfest: Wer hilft mit?'],
])(
  'asks for the first answers of %s before the application is there, and only once',
  async (path, name, first, seen) => {
    const page = await visit()
    if (name) await signInHere(page, name)
    // Signing in may have asked for the same paths, so counting starts here.
    sandbox.platform.received = []
    let arrive = () => {}
    const arrived = new Promise<void>((pass) => (arrive = pass))
    await page.route(/assets\/start-[^/]*js$/, async (route) => {
      await arrived
      await route.continue()
    })
    // Waiting for the usual load event would hang, as the start script is held until `arrive()`.
    await page.goto(path, { waitUntil: 'commit' })
    await expect.poll(() => first.map(asked)).toEqual(first.map(() => 1))
    arrive()
    await page.getByText(seen).first().waitFor()
    await page.waitForLoadState('networkidle')
    expect(first.map(asked)).toEqual(first.map(() => 1))
  },
)

it('has its tabs before the news come, and fetches these again after a broken line', async () => {
  expectErrors(/ERR_FAILED|imported module/)
  const page = await visit()
  await signInHere(page, 'anna')
  await page.route(/assets\/feed-[^/]*js/, (route) => route.abort())
  await page.goto('/news')
  const retry = page.getByRole('main').getByRole('button', { name: 'Neu laden' })
  await retry.waitFor()
  expect(await page.getByRole('navigation').getByRole('link', { name: 'Chats' }).isVisible()).toBe(true)
  // Lifted before the click, or the second try would fail like the first.
  await page.unroute(/assets\/feed-[^/]*js/)
  await retry.click()
  await page.getByText('Schulfest: Wer hilft mit?').first().waitFor()
})
