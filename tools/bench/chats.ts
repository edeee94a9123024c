import type { Page } from 'playwright-core'
import { post } from '../../sandbox/chat.ts'
import { sandbox } from './measures.ts'

export const openChat = (page: Page, id: number) => page.locator(`a[href^="/channels/${id}/chat"]`).click()

/** Shows all channels at once, as after much scrolling. */
export async function allChannels(page: Page) {
  await page.route(/\/channels\/chats\?/, (route) =>
    route.continue({ url: route.request().url().replace('limit=10', 'limit=200') }),
  )
  await page.goto('/channels')
  await page.locator('a[href^="/channels/"]').nth(199).waitFor()
}

/** From the tap on a chat that was open before until its last message is painted. */
export async function switchChat(page: Page): Promise<number> {
  const last = sandbox.platform.channels.find(({ id }) => id === 12)!.messages.at(-1)!.content
  await page.evaluate((awaited) => {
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
export async function newMessage(page: Page, round: number): Promise<number> {
  const text = `Neue Nachricht ${round}`
  await page.evaluate((awaited) => {
    Object.assign(window, { arrived: 0, laidOut: 0 })
    const log = document.querySelector('[role=log]')!
    new MutationObserver((_, observer) => {
      if (!log.lastElementChild?.textContent?.includes(awaited)) return
      observer.disconnect()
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
export const notingArrivals = () => {
  const Original = WebSocket
  window.WebSocket = class extends Original {
    constructor(...options: ConstructorParameters<typeof Original>) {
      super(...options)
      this.addEventListener('message', ({ data }) => {
        const view = window as unknown as { arrived: number }
        // each of the page's connections brings it
        if (!view.arrived && String(data).includes('chat.message.sent')) view.arrived = performance.now()
      })
    }
  }
}

export async function openTwentyChats(page: Page) {
  for (let id = 20; id < 40; id++) {
    const target = id < 34 ? id : 70 + id
    await openChat(page, target)
    await page.getByRole('log').waitFor()
    await page.goBack()
    await page.locator(`a[href^="/channels/${target}/"]`).waitFor()
  }
}
