import type { Page } from 'playwright-core'

async function cleaned(page: Page) {
  const session = await page.context().newCDPSession(page)
  await session.send('HeapProfiler.enable')
  await session.send('HeapProfiler.collectGarbage')
  return session
}

/** What the page holds in memory once all waste is gone, in MB. */
export async function memory(page: Page): Promise<number> {
  const session = await cleaned(page)
  const { usedSize } = await session.send('Runtime.getHeapUsage')
  await session.detach()
  return usedSize / 1024 / 1024
}

/** How many elements, texts and listeners it holds, also of screens that nobody sees any more. */
export async function held(page: Page): Promise<{ nodes: number; jsEventListeners: number }> {
  const session = await cleaned(page)
  const counted = await session.send('Memory.getDOMCounters')
  await session.detach()
  return counted
}
