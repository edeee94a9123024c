/*
 * Measures the chats in four ways: switching to a cached one, the memory left by opening twenty
 * again, typing in the channel search, and a new message in a very long chat. The first three
 * share one page and build on its state, so their order matters; the last has a page of its own.
 * Scripts in the page note times on window, and the functions here wait until those are set.
 */
import type { Page } from 'playwright-core'
import { post } from '../../../sandbox/chat.ts'
import { hold, holdTime } from '../hold.ts'
import { memory, sandbox, visit, workFor } from '../measures.ts'

const openChat = (page: Page, id: number) => page.locator(`a[href^="/channels/${id}/chat"]`).click()

/** Shows all channels at once, as after much scrolling. */
async function allChannels(page: Page) {
  await page.route(/\/channels\/chats\?/, (route) =>
    route.continue({ url: route.request().url().replace('limit=10', 'limit=200') }),
  )
  await page.goto('/channels')
  await page.locator('a[href^="/channels/"]').nth(199).waitFor()
}

/** From the tap on a chat that was open before until its last message is painted. */
async function switchChat(page: Page): Promise<number> {
  const last = sandbox.platform.channels.find(({ id }) => id === 12)!.messages.at(-1)!.content
  await page.evaluate((awaited) => {
    // Caught on the document in the capture phase, the click is seen before the link's own
    // handlers run. Its timeStamp has the same origin as performance.now(), so the two can be
    // subtracted.
    const start = (event: Event) => {
      const from = event.timeStamp
      const look = () => {
        if (!document.querySelector('[role=log]')?.textContent?.includes(awaited)) return requestAnimationFrame(look)
        // a message posted in a frame arrives after it is painted
        const { port1, port2 } = new MessageChannel()
        port1.onmessage = () => Object.assign(window, { switched: performance.now() - from })
        port2.postMessage(null)
      }
      requestAnimationFrame(look)
    }
    // Zero keeps waitForFunction waiting, so the figure of an earlier try can't be returned.
    Object.assign(window, { switched: 0 })
    document.addEventListener('click', start, { capture: true, once: true })
  }, last)
  await openChat(page, 12)
  const time = await page.waitForFunction(() => (window as unknown as { switched: number }).switched)
  await page.goBack()
  await page.locator('a[href^="/channels/12/"]').waitFor()
  return time.jsonValue()
}

/** From the arrival of a message on the socket until the layout of the chat is done. */
async function newMessage(page: Page, round: number): Promise<number> {
  const text = `Neue Nachricht ${round}`
  await page.evaluate((awaited) => {
    // Both go back to zero before the message is posted: notingArrivals writes arrived only while
    // it is zero, and a laidOut left over would end the wait at once.
    Object.assign(window, { arrived: 0, laidOut: 0 })
    const log = document.querySelector('[role=log]')!
    new MutationObserver((_, observer) => {
      if (!log.lastElementChild?.textContent?.includes(awaited)) return
      observer.disconnect()
      // Reading the height forces the layout now, so the time noted next includes it.
      void (log as HTMLElement).offsetHeight
      Object.assign(window, { laidOut: performance.now() })
    }).observe(log, { childList: true, subtree: true })
  }, text)
  const { platform } = sandbox
  const channel = platform.channels.find(({ id }) => id === 14)!
  post(platform, channel, platform.person(11)!, text)
  const time = await page.waitForFunction(() => {
    const { arrived, laidOut } = window as unknown as { arrived: number; laidOut: number }
    return laidOut && laidOut - arrived
  })
  return time.jsonValue()
}

/** Notes when the socket brings a message, before the application sees it. */
const notingArrivals = () => {
  const Original = WebSocket
  window.WebSocket = class extends Original {
    constructor(...options: ConstructorParameters<typeof Original>) {
      super(...options)
      // Added in the constructor, this listener runs before those that the application adds to the
      // finished socket.
      this.addEventListener('message', ({ data }) => {
        const view = window as unknown as { arrived: number }
        // each of the page's connections brings it
        if (!view.arrived && String(data).includes('chat.message.sent')) view.arrived = performance.now()
      })
    }
  }
}

async function openTwentyChats(page: Page) {
  for (let id = 20; id < 40; id++) {
    // Takes 20 to 33 as they are and turns 34 to 39 into 104 to 109.
    const target = id < 34 ? id : 70 + id
    await openChat(page, target)
    await page.getByRole('log').waitFor()
    await page.goBack()
    await page.locator(`a[href^="/channels/${target}/"]`).waitFor()
  }
}

const reader = await visit('/channels', 'anna')
await allChannels(reader)
// Opened once outside the measurement, so that even the first try finds the messages of chat 12
// cached.
await openChat(reader, 12)
await reader.getByRole('log').waitFor()
await reader.goBack()
await holdTime('switching to a chat with cached messages', 50, () => switchChat(reader), { tries: 9 })
await openTwentyChats(reader)
/**
 * Taken after a first round, so that only what the same twenty chats add when opened again is held
 * to the budget.
 */
const once = await memory(reader)
await openTwentyChats(reader)
hold('memory of 20 chats opened again', (await memory(reader)) - once, 1, 'MB')

const search = reader.getByRole('searchbox').or(reader.getByRole('textbox')).first()
const letters = 'klasse 7b'
await holdTime('typing in the search of 200 channels, per key', 16, async () => {
  await search.fill('')
  // Only busy time counts, not the pauses of 30 ms between keys: 90 ms of work for these 9
  // characters makes 10 ms per key.
  return (await workFor(reader, () => search.pressSequentially(letters, { delay: 30 }))) / letters.length
})

const listener = await visit('/favicon.svg', 'anna')
// The visit to the icon only signs in. The script and the route have to be in place before the
// chat is loaded, as they don't affect a page already open.
await listener.addInitScript(notingArrivals)
await listener.route(/messages\?page=1$/, (route) => route.continue({ url: `${route.request().url()}&limit=5000` }))
await listener.goto('/channels/14/chat')
await listener.locator('[role=log] [data-piece] > *').last().waitFor({ timeout: 120_000 })
await listener.waitForLoadState('networkidle')
await holdTime('a new message in a chat with 5,000 others', 10, (round) => newMessage(listener, round), { tries: 9 })
