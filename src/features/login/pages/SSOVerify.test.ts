/*
 * Tests the page to which an identity provider sends people back with a code. When the exchange
 * works, the user is signed in and the window that opened this one gets the token. When it does
 * not, the opener hears nothing, no school is stored, and the user returns to the start with one
 * notice.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { open } from '@tests/open'
import * as notices from '@/core/notices/notices'
import type { Rule } from '../../../../sandbox/platform'
import { identitiesOf } from '../../../../sandbox/servers/identity'

const page = { template: '<RouterView />' }
const opener = { postMessage: vi.fn() }
afterEach(() => {
  window.opener = null
  opener.postMessage.mockClear()
})

it('exchanges the code once, and tells the window that asked for it', async () => {
  window.opener = opener
  const { router, platform, sent } = await open(page, { at: '/select-school' })
  identitiesOf(platform).set('c1', 7)
  await router.push('/sso-verify/goethe?code=c1&state=QOZ')
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
  expect(sent('POST', '/auth/login-idm')).toEqual([{ slink: 'goethe', code: 'c1' }])
  const message = { name: 'login-success', auth_token: localStorage.getItem('auth_token'), slink: 'goethe' }
  // The message is addressed to our own origin, the same one that useProviderSignIn demands of
  // what it receives.
  expect(opener.postMessage.mock.calls).toEqual([[message, location.origin]])
})

it.each([
  ['a code that is over', null],
  ['a second factor', 'email' as const],
  ['a platform that fails without a word', null, { path: '/auth/login-idm', status: 500, body: '<html>' }],
])('tells nobody but the user of a sign-in that ended with %s', async (_, mode, rule?: Rule) => {
  window.opener = opener
  const told = vi.spyOn(notices, 'notice').mockClear()
  const { router, platform } = await open(page, { at: '/select-school' })
  platform.person(7)!.tfa_mode = mode
  // In the other two cases c1 belongs to nobody, so the exchange cannot succeed; here the code is
  // good and the second factor alone stands in the way.
  if (mode) identitiesOf(platform).set('c1', 7)
  if (rule) platform.rules.push(rule)
  await router.push('/sso-verify/goethe?code=c1')
  await expect.poll(() => router.currentRoute.value.name).toBe('login-start')
  expect(opener.postMessage).not.toHaveBeenCalled()
  expect(localStorage.getItem('slink')).toBe(null)
  expect(told).toHaveBeenCalledTimes(1)
})
