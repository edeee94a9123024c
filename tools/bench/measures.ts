import { chromium, type BrowserContextOptions, type Page } from 'playwright-core'
import { startServer } from '../../sandbox/server.ts'
import { chromiumPath } from '../chromium.ts'

export { held, memory } from './memory.ts'

export const sandbox = await startServer()
export const browser = await chromium.launch({ executablePath: chromiumPath() })

/** Opens an address on a phone, signed in when a name is given. */
export async function visit(path: string, name?: string, options?: BrowserContextOptions): Promise<Page> {
  const context = await browser.newContext({
    baseURL: sandbox.url,
    locale: 'de-DE',
    timezoneId: 'Europe/Berlin',
    viewport: { width: 412, height: 823 },
    reducedMotion: 'reduce',
    serviceWorkers: 'block',
    ...options,
  })
  // the compiler of this file wraps functions in a helper that pages don't have
  await context.addInitScript('globalThis.__name = (item) => item')
  const page = await context.newPage()
  if (name) {
    const reply = await page.request.post('/v1/auth/login', { data: { identifier: name, password: 'kivo' } })
    const { data } = (await reply.json()) as { data: { access_token: string } }
    await page.goto('/favicon.svg')
    await page.evaluate((token) => localStorage.setItem('auth_token', token), data.access_token)
  }
  await page.goto(path)
  await page.waitForLoadState('networkidle')
  return page
}

/** The figure in the middle of several tries. */
export const median = (values: number[]) =>
  [...values].sort((one, other) => one - other)[Math.floor(values.length / 2)]!

/** A phone of some years ago in a corridor. */
export async function slow(page: Page) {
  const session = await page.context().newCDPSession(page)
  await session.send('Network.enable')
  await session.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 150,
    downloadThroughput: (1.6 * 1024 * 1024) / 8,
    uploadThroughput: (750 * 1024) / 8,
  })
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
}

/** Until all that has changed by now is drawn. */
export const drawn = (page: Page) =>
  page.evaluate(() => new Promise((passed) => requestAnimationFrame(() => setTimeout(passed))))

/** The work that the page's thread has for something: scripts, styles and layout, in milliseconds. */
export async function workFor(page: Page, action: () => Promise<unknown>): Promise<number> {
  const session = await page.context().newCDPSession(page)
  await session.send('Performance.enable')
  const worked = async () => {
    const { metrics } = await session.send('Performance.getMetrics')
    return ['ScriptDuration', 'LayoutDuration', 'RecalcStyleDuration']
      .map((name) => metrics.find((metric) => metric.name === name)!.value * 1000)
      .reduce((sum, time) => sum + time, 0)
  }
  const before = await worked()
  await action()
  await drawn(page)
  const time = (await worked()) - before
  await session.detach()
  return time
}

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
