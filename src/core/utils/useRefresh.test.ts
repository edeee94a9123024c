/*
 * Checks with fake timers that an 'online' event during a running request leads to a second one at
 * once, and that a full minute then passes before the third.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useRefresh } from './useRefresh'

const scope = effectScope()
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

it('asks again when the network is back, also while a request of before still fails', async () => {
  vi.useFakeTimers()
  let fail = () => {}
  const work = vi.fn(() => new Promise<void>((done) => (fail = done)))
  const run = scope.run(() => useRefresh(work, () => true))!
  void run()
  window.dispatchEvent(new Event('online'))
  // The event has set the due time to 0, and the end of this first request must not push it back
  // by a minute.
  fail()
  await vi.advanceTimersByTimeAsync(10)
  expect(work).toHaveBeenCalledTimes(2)
  fail()
  await vi.advanceTimersByTimeAsync(59_000)
  expect(work).toHaveBeenCalledTimes(2)
  await vi.advanceTimersByTimeAsync(1000)
  expect(work).toHaveBeenCalledTimes(3)
})
