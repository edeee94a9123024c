/*
 * Mounts useSwUpdate in a bare app with a memory router and plays the browser's part by hand:
 * newVersion announces a waiting worker, takesOver reports the change of controller, and visit
 * changes the route. What the code does shows in the messages posted to the waiting worker and in
 * the addresses gathered in `loaded`. Time is faked, so the tests decide how late a takeover
 * comes.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, type App } from 'vue'
import { createMemoryHistory, createRouter, type Router } from 'vue-router'
import { loaded } from '@tests/loadPage'
import { useSwUpdate } from './useSwUpdate'

const page = { template: '<p />', render: () => null }
const container = new EventTarget()
const waiting = { postMessage: vi.fn() }
let app: App
let router: Router
let isSending = false

beforeEach(async () => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  // Must stand before the mount, since useSwUpdate looks for serviceWorker once, during setup.
  // Without configurable, the second test could not define it again.
  Object.defineProperty(navigator, 'serviceWorker', { value: container, configurable: true })
  loaded.length = 0
  const meta = { enableSwReload: true }
  router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/', name: 'feed', component: page, meta },
      { path: '/chats', name: 'channels', component: page, meta },
      { path: '/chats/:id', name: 'chat', component: page },
      { path: '/monitor', name: 'monitor', component: page, meta: { enableSwHotReload: true } },
    ],
  })
  await router.push('/')
  app = createApp({ setup: () => (useSwUpdate(() => isSending), () => null) }).use(router)
  app.mount(document.createElement('div'))
})
afterEach(() => {
  app.unmount()
  // Takes away a textarea that still has the focus, which would make the next test wait.
  document.body.replaceChildren()
  vi.useRealTimers()
})

const newVersion = () => document.dispatchEvent(new CustomEvent('swUpdated', { detail: { waiting } }))
const takesOver = () => container.dispatchEvent(new Event('controllerchange'))
const visit = async (path: string) => {
  await router.push(path)
  // Runs out the 500 ms that refreshSwContent waits after a navigation before it asks the worker.
  vi.advanceTimersByTime(500)
}

it('waits for the next change to a page that allows it, then starts the new version', async () => {
  newVersion()
  await visit('/chats/12')
  await visit('/?any=thing')
  // Same route name with another query: neither guard counts it as a change of page, so no second
  // message goes out.
  await visit('/?other=thing')
  expect(waiting.postMessage).toHaveBeenCalledExactlyOnceWith({ type: 'SKIP_WAITING' })
  takesOver()
  takesOver()
  expect(loaded).toEqual([location.href])
})

it('never interrupts somebody who writes', async () => {
  const field = document.body.appendChild(document.createElement('textarea'))
  newVersion()
  field.focus()
  await visit('/chats')
  expect(waiting.postMessage).not.toHaveBeenCalled()
  field.blur()
  await visit('/')
  expect(waiting.postMessage).toHaveBeenCalledOnce()
  field.focus()
  takesOver()
  expect(loaded).toEqual([])
  // Focus holds back the reload at takeover, but not the one at a page change, where only isBusy
  // is asked.
  await visit('/chats')
  expect(loaded).toEqual(['/chats'])
})

it('never interrupts what is being sent', async () => {
  isSending = true
  newVersion()
  await visit('/chats')
  expect(waiting.postMessage).not.toHaveBeenCalled()
  isSending = false
  await visit('/')
  isSending = true
  takesOver()
  await visit('/chats')
  expect([loaded, router.currentRoute.value.path]).toEqual([[], '/chats'])
  isSending = false
  await visit('/')
  expect(loaded).toEqual(['/'])
})

it('never interrupts somebody who reads since the browser took its time', async () => {
  newVersion()
  await visit('/chats')
  // 30 seconds exceed the PATIENCE of 5, so the takeover only marks the window as outdated.
  vi.advanceTimersByTime(30_000)
  takesOver()
  expect(loaded).toEqual([])
  await visit('/')
  expect(loaded).toEqual(['/'])
})

it('loads the next page anew when the browser still keeps the old version', async () => {
  newVersion()
  await visit('/chats')
  // No takeover came, yet asking alone has set isOutdated, so this navigation becomes a full load.
  await visit('/')
  expect(loaded).toEqual(['/'])
})

it('leaves a window alone that did not ask, until its page changes', async () => {
  newVersion()
  // Nobody asked here: askedAt is still -Infinity, and the takeover never counts as prompt.
  takesOver()
  await visit('/chats/12')
  expect(loaded).toEqual([])
  await visit('/chats')
  expect(loaded).toEqual(['/chats'])
})

it('lets who was asked, and has stayed, leave the page by the next press', async () => {
  newVersion()
  takesOver()
  await visit('/chats')
  expect([loaded, router.currentRoute.value.path]).toEqual([['/chats'], '/'])
  // The first press left `refreshing` set, so the guard lets this one through.
  await visit('/chats')
  expect(router.currentRoute.value.path).toBe('/chats')
})

it('takes the first version as it is', () => {
  // Without a swUpdated event there is no registration, and the takeover is ignored.
  takesOver()
  expect(loaded).toEqual([])
})

it('updates a monitor at once', async () => {
  await visit('/monitor')
  newVersion()
  vi.advanceTimersByTime(500)
  expect(waiting.postMessage).toHaveBeenCalledOnce()
  takesOver()
  expect(loaded).toEqual([location.href])
})
