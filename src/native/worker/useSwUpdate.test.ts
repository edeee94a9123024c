import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, type App } from 'vue'
import { createMemoryHistory, createRouter, type Router } from 'vue-router'
import { useSwUpdate } from './useSwUpdate'

const page = { template: '<p />', render: () => null }
const container = new EventTarget()
const waiting = { postMessage: vi.fn() }
const assign = vi.fn()
const reload = vi.fn()
let app: App
let router: Router

beforeEach(async () => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  Object.defineProperty(navigator, 'serviceWorker', { value: container, configurable: true })
  vi.stubGlobal('location', { ...location, assign, reload })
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
  app = createApp({ setup: () => (useSwUpdate(), () => null) }).use(router)
  app.mount(document.createElement('div'))
})
afterEach(() => {
  app.unmount()
  document.body.replaceChildren()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

const newVersion = () => document.dispatchEvent(new CustomEvent('swUpdated', { detail: { waiting } }))
const takesOver = () => container.dispatchEvent(new Event('controllerchange'))
const visit = async (path: string) => {
  await router.push(path)
  vi.advanceTimersByTime(500)
}

it('waits for the next change to a page that allows it, then starts the new version', async () => {
  newVersion()
  await visit('/chats/12')
  await visit('/?any=thing')
  await visit('/?other=thing')
  expect(waiting.postMessage).toHaveBeenCalledExactlyOnceWith({ type: 'SKIP_WAITING' })
  takesOver()
  takesOver()
  expect(reload).toHaveBeenCalledOnce()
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
  expect(reload).not.toHaveBeenCalled()
  await visit('/chats')
  expect(assign).toHaveBeenCalledExactlyOnceWith('/chats')
})

it('leaves a window alone that did not ask, until its page changes', async () => {
  newVersion()
  takesOver()
  await visit('/chats/12')
  expect([reload.mock.calls.length, assign.mock.calls.length]).toEqual([0, 0])
  await visit('/chats')
  expect(assign).toHaveBeenCalledWith('/chats')
})

it('takes the first version as it is', () => {
  takesOver()
  expect(reload).not.toHaveBeenCalled()
})

it('updates a monitor at once', async () => {
  await visit('/monitor')
  newVersion()
  vi.advanceTimersByTime(500)
  expect(waiting.postMessage).toHaveBeenCalledOnce()
  takesOver()
  expect(reload).toHaveBeenCalledOnce()
})
