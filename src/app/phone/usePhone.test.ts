/*
 * Plays the native side of an Android phone: calls the function that usePhone leaves on the window
 * and watches where the page goes. The details of each push come from a rule of the sandbox
 * platform, so one test can go through a push with a target, one without and one that cannot be
 * fetched.
 */
import { expect, it, vi } from 'vitest'
import { installPhone } from '@tests/phone'
import { open } from '@tests/open'
import { complaints } from '@/core/notices/notices'
import { analytics } from '@/native/analytics/analytics'
import { nativeBridge } from '@/native/bridge/nativeBridge'
import { useMultiUsersStore } from '@/store/session/multiUsers'
import { usePhone } from './usePhone'

const Page = { setup: usePhone, template: '<i />' }

it('leads from a push message to its screen, in the account that it is for', async () => {
  installPhone({ system: 'android', version: '3.4.3' })
  // Shortcuts that fail must not keep the push messages from working.
  vi.spyOn(nativeBridge, 'setNativeShortcuts').mockRejectedValue(new Error('This phone has none.'))
  const { router, platform } = await open(Page, { as: 'anna' })
  // The envelope in which the platform wraps its data.
  const body = (data: object) => ({ status: 'SUCCESS', data, meta: {} })
  platform.rules.push({ path: '/push/push-details', status: 200, body: body({ user_id: 7, uri: '/settings' }) })
  const accounts = useMultiUsersStore()
  const selectUser = vi.spyOn(accounts, 'selectUser').mockResolvedValue()

  // The function appears some time after mounting, and a call before that would fail.
  await expect.poll(() => window.setAndroidPushData).toBeTypeOf('function')
  // Handed over as JSON text here and as an object further down; both forms have to work. The
  // space in the token must arrive encoded, as a%20b.
  window.setAndroidPushData!('{"cache_token":"a b"}')
  await expect.poll(() => router.currentRoute.value.path).toBe('/settings')
  expect(platform.received.map(({ path }) => path)).toContainEqual(expect.stringContaining('cache_token=a%20b'))
  expect(selectUser).not.toHaveBeenCalled()

  // With account 9 stored beside 7, the way leads through selectUser, which gets both the user and
  // the path. It is mocked, so no account is really changed.
  accounts.storedUsers = { ...accounts.storedUsers, 9: { ...accounts.storedUsers[7]!, id: 9, uuid: 'cora' } }
  window.setAndroidPushData!({ cache_token: 'c' })
  await expect.poll(() => selectUser.mock.calls).toEqual([[{ userId: 7, path: '/settings' }]])

  // about nothing that one could open
  const counted = vi.spyOn(analytics, 'addEvent')
  // Takes out all former rules and leaves this one, whose answer has no data and therefore no
  // address to open.
  platform.rules.splice(0, Infinity, { path: '/push/push-details', status: 200, body: { status: 'SUCCESS', meta: {} } })
  window.setAndroidPushData!('')
  await expect.poll(() => counted.mock.calls).toContainEqual(['push-redirect'])

  // somewhere without a network
  const told = complaints.length
  // Status 0 stands for a request without any answer. The user is told so exactly once.
  platform.rules.splice(0, Infinity, { path: '/push/push-details', status: 0 })
  window.setAndroidPushData!({ cache_token: 'd' })
  await expect.poll(() => complaints.length).toBe(told + 1)
})
