import { chromium, type CDPSession, type Page } from 'playwright-core'
import { startServer } from '../../sandbox/server.ts'
import { chromiumPath } from '../chromium.ts'

export const sandbox = await startServer()
export const browser = await chromium.launch({ executablePath: chromiumPath() })

/** Opens an address on a phone, signed in when a name is given. */
export async function visit(path: string, name?: string): Promise<Page> {
  const context = await browser.newContext({
    baseURL: sandbox.url,
    locale: 'de-DE',
    timezoneId: 'Europe/Berlin',
    viewport: { width: 412, height: 823 },
    reducedMotion: 'reduce',
    serviceWorkers: 'block',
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

const median = (values: number[]) => values.sort((one, other) => one - other)[Math.floor(values.length / 2)]!
/** The figure in the middle of several tries. */
export const repeat = async (times: number, measure: (round: number) => Promise<number>) => {
  const values: number[] = []
  for (let round = 0; round < times; round++) values.push(await measure(round))
  return median(values)
}

/** A phone of some years ago in a corridor. */
export async function slow(session: CDPSession) {
  await session.send('Network.enable')
  await session.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 150,
    downloadThroughput: (1.6 * 1024 * 1024) / 8,
    uploadThroughput: (750 * 1024) / 8,
  })
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
}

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
  const time = (await worked()) - before
  await session.detach()
  return time
}

/** What the page holds in memory once all waste is gone, in MB. */
export async function memory(page: Page): Promise<number> {
  const session = await page.context().newCDPSession(page)
  await session.send('HeapProfiler.enable')
  await session.send('HeapProfiler.collectGarbage')
  const { usedSize } = await session.send('Runtime.getHeapUsage')
  await session.detach()
  return usedSize / 1024 / 1024
}
