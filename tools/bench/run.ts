import type { Page } from 'playwright-core'
import freshBuild from '../fresh-build.ts'
import { scriptWeight, weightBudget } from '../weight.ts'
import { allChannels, newMessage, notingArrivals, openChat, openTwentyChats, switchChat } from './chats.ts'
import { longestFrame, onSlowPhone, openLongList, renameRow, slowFrames } from './lists.ts'
import { browser, memory, repeat, slow, visit, workFor } from './measures.ts'

// Measures what people feel, in Chromium against the sandbox, and prints it beside what it may take.

freshBuild()

async function openSignIn(prepare = () => {}): Promise<Page> {
  const page = await visit('/favicon.svg')
  await page.addInitScript(prepare)
  await slow(await page.context().newCDPSession(page))
  await page.goto('/goethe/login')
  return page
}

/** Until somebody can type his name. */
async function signInForm(): Promise<number> {
  const page = await openSignIn(() => {
    // the page looks for itself: questions from outside would take much of a slow phone's time
    const look = () => {
      if (!document.querySelector('input[type=password]')?.checkVisibility()) return requestAnimationFrame(look)
      // a message posted in a frame arrives after it is painted
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = () => Object.assign(window, { formShown: performance.now() })
      port2.postMessage(null)
    }
    look()
  })
  const time = await page.waitForFunction(() => (window as unknown as { formShown?: number }).formShown, null, {
    polling: 500,
  })
  const shown = (await time.jsonValue())!
  await page.context().close()
  return shown / 1000
}

async function largestPaint(): Promise<number> {
  const page = await openSignIn()
  await page.waitForLoadState('networkidle')
  const time = await page.evaluate(
    () =>
      new Promise<number>((found) =>
        new PerformanceObserver((list) => found(list.getEntries().at(-1)!.startTime)).observe({
          type: 'largest-contentful-paint',
          buffered: true,
        }),
      ),
  )
  await page.context().close()
  return time / 1000
}

function add(what: string, measured: number, budget: number, unit: string) {
  const figure = (value: number) => `${value.toFixed(value < 10 ? 1 : 0)} ${unit}`.padStart(10)
  console.log(`${measured > budget ? '✗' : '✓'} ${what.padEnd(58)}${figure(measured)}  of ${figure(budget)}`)
}

try {
  const visitor = await visit('/goethe/login')
  add('JavaScript before the sign-in page', await scriptWeight(visitor), weightBudget.signInPage, 'KiB')
  const newcomer = await visit('/', 'anna')
  add('JavaScript before the first signed-in screen', await scriptWeight(newcomer), weightBudget.firstScreen, 'KiB')
  await newcomer.context().close()
  add('largest content of the sign-in page, slow phone', await repeat(3, largestPaint), 2, 's')
  add('form of the sign-in page, slow phone', await repeat(3, signInForm), 2.5, 's')

  const reader = await visit('/channels', 'anna')
  await allChannels(reader)
  await openChat(reader, 12)
  await reader.getByRole('log').waitFor()
  await reader.goBack()
  add('switching to a chat with cached messages', await repeat(9, () => switchChat(reader)), 50, 'ms')
  await openTwentyChats(reader)
  const once = await memory(reader)
  await openTwentyChats(reader)
  add('memory of 20 chats opened again', (await memory(reader)) - once, 1, 'MB')

  const search = reader.getByRole('searchbox').or(reader.getByRole('textbox')).first()
  await search.click()
  const letters = 'klasse 7b'
  const typing = await workFor(reader, () => search.pressSequentially(letters, { delay: 30 }))
  add('typing in the search of 200 channels, per key', typing / letters.length, 16, 'ms')
  await reader.context().close()

  const listener = await visit('/favicon.svg', 'anna')
  await listener.addInitScript(notingArrivals)
  await listener.route(/messages\?page=1$/, (route) => route.continue({ url: `${route.request().url()}&limit=5000` }))
  await listener.goto('/channels/14/chat')
  await listener.locator('[role=log] [data-piece] > *').nth(4999).waitFor({ state: 'attached', timeout: 120_000 })
  await listener.waitForLoadState('networkidle')
  add('a new message in a chat that shows 5,000', await repeat(9, (round) => newMessage(listener, round)), 10, 'ms')
  await listener.context().close()

  const list = await openLongList()
  add('one of 2,000 rows changes', await repeat(5, () => workFor(list, () => renameRow(list))), 10, 'ms')
  await onSlowPhone(list)
  add('slow frames while scrolling 2,000 rows, slow phone', await repeat(3, () => slowFrames(list)), 5, '%')
  add('longest frame as 20 rows join them, slow phone', await repeat(5, () => longestFrame(list)), 150, 'ms')
} finally {
  await browser.close()
}
process.exit()
