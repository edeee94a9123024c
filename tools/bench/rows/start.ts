import { randomBytes } from 'node:crypto'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Page } from 'playwright-core'
import { scriptWeight, weightBudget } from '../../weight.ts'
import { drawRows, hold, holdTime } from '../hold.ts'
import { slow, visit } from '../measures.ts'

// What somebody sees who opens the application for the first time, on an old phone in a corridor.

/** A page that weighs what a first screen may, and draws some thousand rows by hand in place of the application. */
const script = `/* ${randomBytes(96 * 1024).toString('base64')} */ for (let time = 0; time < 5; time++) (${drawRows.toString()})(500)`
const plainSite = createServer(({ url }, reply) => {
  reply.setHeader('cache-control', 'max-age=3600')
  if (url === '/script.js') reply.setHeader('content-type', 'text/javascript').end(script)
  else reply.setHeader('content-type', 'text/html').end('<body><script src="/script.js"></script><h1>Da</h1>')
}).listen(0)
const plainUrl = `http://localhost:${(plainSite.address() as AddressInfo).port}/`

/** Until somebody sees the first element that fits the selector, in milliseconds from his opening the page. */
async function untilSeen(page: Page, address: string, selector: string): Promise<number> {
  await page.addInitScript((awaited) => {
    // the page looks for itself: questions from outside would take much of a slow phone's time
    const look = () => {
      if (![...document.querySelectorAll(awaited)].some((one) => one.checkVisibility()))
        return requestAnimationFrame(look)
      // a message posted in a frame arrives after it is painted
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = () => Object.assign(window, { seen: performance.now() })
      port2.postMessage(null)
    }
    look()
  }, selector)
  await slow(page)
  await page.goto(address, { waitUntil: 'commit' })
  const time = await page.waitForFunction(() => (window as unknown as { seen?: number }).seen, null, { polling: 500 })
  const seen = (await time.jsonValue())!
  await page.close()
  return seen
}

const plainStart = async () => untilSeen(await visit('/favicon.svg'), plainUrl, 'h1')
const plainVisitor = await visit(plainUrl)
/** Without a line to wait for, as for who comes back, a busy machine counts more. */
const plainReturn = async () => untilSeen(await plainVisitor.context().newPage(), plainUrl, 'h1')

const holdStart = (what: string, budget: number, address: string, selector: string, name?: string, locale = 'de-DE') =>
  holdTime(what, budget, async () => untilSeen(await visit('/favicon.svg', name, { locale }), address, selector), {
    tries: 3,
    yardstick: plainStart,
    yardstickTakes: 1400,
  })

const guest = await visit('/goethe/login')
hold('JavaScript before the sign-in page', await scriptWeight(guest), weightBudget.signInPage, 'KiB')
const newcomer = await visit('/', 'anna')
hold('JavaScript before the first signed-in screen', await scriptWeight(newcomer), weightBudget.firstScreen, 'KiB')

const logo = '.with-logo, .start__logo'
await holdStart('start page, logo', 900, '/', logo)
await holdStart('start page, readable', 1800, '/', 'h1')
await holdStart('start page in English, readable', 1800, '/', 'h1', undefined, 'en-GB')
await holdStart('sign-in form, ready to type', 1800, '/goethe/login', 'input[type=password]')
await holdStart('news, signed in for the first time: frame', 2200, '/news', 'nav a', 'anna')
await holdStart('news, signed in for the first time', 3000, '/news', 'article', 'anna')

// who comes back has the files in the browser, and the records of the last time
const visitor = await visit('/news', 'anna', { serviceWorkers: 'allow' })
await visitor.evaluate(() => navigator.serviceWorker.ready)
await visitor.waitForLoadState('networkidle')
await visitor.close()
const holdReturn = (what: string, budget: number, selector: string) =>
  holdTime(what, budget, async () => untilSeen(await visitor.context().newPage(), '/news', selector), {
    tries: 3,
    yardstick: plainReturn,
    yardstickTakes: 550,
  })
await holdReturn('news, second visit: frame', 800, 'nav a')
await holdReturn('news, second visit', 1500, 'article')
plainSite.close()
