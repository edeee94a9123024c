/*
 * Checks that the platform's reply to `isTrackable` starts or stops the counting, with spies on
 * the analytics and a rule that answers for user 8.
 */
import { open } from '@tests/open'
import { expect, it, vi } from 'vitest'
import { analytics } from '@/native/analytics/analytics'
import { me } from './me'
import { isTrackable } from './tracking'

it('counts as the platform has decided, not as it was asked', async () => {
  const { platform } = await open(() => null, { as: 'ben' })
  const start = vi.spyOn(analytics, 'startTracking').mockResolvedValue()
  const stop = vi.spyOn(analytics, 'stopTracking')
  const answer = (is_trackable: boolean) => {
    const body = { status: 'SUCCESS', data: { id: 8, is_trackable }, meta: {} }
    platform.rules = [{ method: 'PUT', path: '/users/8/change-statistics', status: 200, body }]
  }
  answer(true)
  await isTrackable(true)
  expect([start.mock.calls.length, stop.mock.calls.length, me.value?.is_trackable]).toEqual([1, 0, true])
  answer(false)
  // Asks for counting again, but the answer is no: starts stay at 1, stops rise to 1.
  await isTrackable(true)
  expect([start.mock.calls.length, stop.mock.calls.length, me.value?.is_trackable]).toEqual([1, 1, false])
})
