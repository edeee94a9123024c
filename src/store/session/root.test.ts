/*
 * Runs the root store against a test platform that records requests and answers by rules. The
 * cases follow a cleared token into the next request and into storage, a push token into its
 * registration, and two school lookups that overlap. Each one opens the application first and
 * takes the store after that.
 */
import { expect, it, vi } from 'vitest'
import { send } from '@/core/http/http'
import { errorReporter } from '@/core/notices/errorReporter'
import { open } from '@tests/open'
import { useRootStore } from './root'

const page = () => null

it('sends nothing in the name of a token that was cleared', async () => {
  const { platform } = await open(page, { as: 'anna' })
  useRootStore().setToken({ authToken: null })
  // Drops the requests of the opening, so that received[0] is the one sent below.
  platform.received = []
  await send({ url: '/users/self' }).catch(() => {})
  expect(platform.received[0]?.headers).not.toHaveProperty('authorization')
  expect(localStorage.getItem('auth_token')).toBeNull()
})

it('registers the phone for push messages, and reports a refusal without its token', async () => {
  const { platform, sent } = await open(page, { as: 'anna' })
  const crumb = vi.spyOn(errorReporter, 'addBreadcrumb')
  const report = vi.spyOn(errorReporter, 'throwError')
  const root = useRootStore()
  expect(await root.savePushToken()).toBe(false)
  expect(sent('POST', '/users/7/devices')).toEqual([])

  expect(await root.savePushToken({ token: 'push token', consentState: 'granted' })).toBe(true)
  expect(sent('POST', '/users/7/devices')).toMatchObject([
    { token: 'push token', push_notification_consent: 'granted', type: 'web' },
  ])

  // The count runs on through both rounds: 0 after the 500, then 1 after the 400, the only status
  // that is reported.
  for (const status of [500, 400]) {
    platform.rules.push({ path: '/users/7/devices', status, times: 1 })
    expect(await root.savePushToken({ token: 'push token' })).toBe(false)
    expect(report).toHaveBeenCalledTimes(status === 400 ? 1 : 0)
  }
  expect(report).toHaveBeenCalledWith('Device Push Token invalid')
  expect(crumb.mock.calls.flat().map(({ category }) => category)).toEqual(['native_push', 'native_response'])
  expect(JSON.stringify(crumb.mock.calls)).not.toContain('push token')
})

it('stays with the school chosen last, whichever is found first', async () => {
  const { platform, router } = await open(page, { at: '/help/start' })
  const root = useRootStore()
  // Holds back one answer, that for nowhere, which is asked for first. By the time it fails, slink
  // is goethe, and neither school nor route may change.
  platform.rules.push({ path: '/find-schools', status: 500, delay: 100, times: 1 })
  const earlier = root.loadSchool('nowhere')
  await root.loadSchool('goethe')
  await earlier
  expect([root.school?.slink, router.currentRoute.value.path]).toEqual(['goethe', '/help/start'])
})
