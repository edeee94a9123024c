/*
 * Drives the ways back by pushing addresses, and judges them by the route shown, the length of the
 * history or the position in its state. The composables need a setup to find the router, so small
 * screens hand the function made there to a variable, which the test calls later.
 */
import { expect, it, vi } from 'vitest'
import { open } from '@tests/open'
import { closeWindow, openWindow } from './addressWindow'
import { useWayBack, useWayOut, useWayTo } from './useWayBack'

let back: () => Promise<void>
const screenBelow = (parent?: { name: string }) => ({
  setup() {
    back = useWayBack(parent)
    return () => null
  },
})

it.each([
  ['its parent screen', { name: 'settings-overview-01' }, 'settings-overview-01'],
  ['the first tab', undefined, 'feed'],
])('leads who came by a link to %s, and never back to the link', async (_, parent, name) => {
  const { router } = await open(screenBelow(parent), { as: 'anna', at: '/help' })
  const entries = history.length
  await back()
  expect(router.currentRoute.value.name).toBe(name)
  // A replacement keeps the length, while a push would have added an entry.
  expect(history.length).toBe(entries)
})

it('goes one step back, however often it is pressed while the screen before is on its way', async () => {
  const { router } = await open(screenBelow(), { as: 'anna', at: '/more' })
  await router.push('/settings')
  await router.push('/help')
  // Holds each navigation for 30 ms, so that the second press, after about 15 ms, still finds the
  // first one running and shares its promise. Two separate steps would end at /more.
  router.beforeEach(() => new Promise((passed) => setTimeout(passed, 30)))
  const first = back()
  await new Promise((passed) => setTimeout(passed, 15))
  await Promise.all([first, back()])
  expect(router.currentRoute.value.path).toBe('/settings')
  await back()
  expect(router.currentRoute.value.path).toBe('/more')
})

it('closes a window that lives in the address by two quick presses, and leaves the page where it is', async () => {
  const { router } = await open(() => null, { as: 'anna', at: '/more' })
  await router.push('/settings')
  await openWindow(router, { logout: '1' })
  await openWindow(router, { page: '2' })
  const first = closeWindow(router, 'logout')
  await Promise.all([first, closeWindow(router, 'logout')])
  // a second way back would come later
  await new Promise((passed) => setTimeout(passed, 50))
  expect(router.currentRoute.value.fullPath).toBe('/settings')
})

it('works again after the browser has brought the page back', async () => {
  const { router } = await open(screenBelow(), { as: 'anna', at: '/more' })
  await router.push('/settings')
  // The first call moves nothing, so no navigation ends the wait. Only the pageshow event does,
  // and it frees the router for the second press.
  const go = vi.spyOn(router, 'go').mockImplementationOnce(() => {})
  const left = back()
  dispatchEvent(new Event('pageshow'))
  await left
  await back()
  expect(go).toHaveBeenCalledTimes(2)
  expect(router.currentRoute.value.path).toBe('/more')
})

it('leads back to a screen that lies several steps behind, so that nothing in between stays behind the back button', async () => {
  let toMore!: () => Promise<void>
  const screen = () => {
    toMore = useWayTo({ name: 'more' })
    return () => null
  }
  const { router } = await open({ setup: screen }, { as: 'anna', at: '/more' })
  const { position } = history.state as { position: number }
  for (const address of ['/settings', '/help', '/settings']) await router.push(address)
  await toMore()
  expect(router.currentRoute.value.path).toBe('/more')
  // From position p the three pushes lead to p + 3, and three steps back reach p again. A push to
  // /more would show the same path at p + 4, which the path alone cannot tell.
  expect(history.state).toMatchObject({ position })
})

it('stays at the screen to which it would lead, however often somebody was there before', async () => {
  let leave!: () => Promise<void>
  const screen = () => {
    leave = useWayOut({ name: 'more' })
    return () => null
  }
  const { router } = await open({ setup: screen }, { as: 'anna', at: '/more' })
  // Now /more is the current page and also lies two entries behind. Without the comparison of
  // paths, leaving would go back those two steps.
  for (const address of ['/settings', '/more']) await router.push(address)
  const { position } = history.state as { position: number }
  await leave()
  expect(history.state).toMatchObject({ position })
})
