/*
 * Runs tasks that complain, fail or work, and looks at what becomes of their notices. A task
 * remembers its own complaints from one run to the next, so the order of the runs decides what is
 * closed.
 */
import { notify } from '@kyvg/vue3-notification'
import { expect, it, vi } from 'vitest'
import { complaints, notice } from '@/core/notices/notices'
import { tellOnce } from '@/core/notices/tellOnce'
import { RequestError } from './requestError'
import { useTask } from './useTask'

it('takes back what it complained about as soon as it works, or complains anew', async () => {
  const close = vi.spyOn(notify, 'close')
  let complaint: string | undefined = 'Wrong password.'
  const { run } = useTask(() => Promise.resolve(complaint && notice({ type: 'error', text: complaint })))
  notice({ type: 'error', text: 'Something else' })
  await run()
  // The other notice was told before the run began, so the task does not count it among its own.
  expect(close).not.toHaveBeenCalled()
  complaint = 'No connection.'
  await run()
  expect(close).toHaveBeenCalledTimes(1)
  complaint = undefined
  await run()
  expect(close).toHaveBeenCalledTimes(2)
})

it('says again what it has taken back', async () => {
  const before = complaints.length
  let works = false
  const { run } = useTask(() => (works ? Promise.resolve() : Promise.reject(new RequestError('Network Error'))))
  await run()
  works = true
  await run()
  works = false
  await run()
  // One from the first run and one from the third, which has the same text: the success between
  // them has withdrawn the first.
  expect(complaints.length - before).toBe(2)
})

it('leaves standing what is as true as before, also when the work has told it by itself', async () => {
  const close = vi.spyOn(notify, 'close').mockClear()
  const { run } = useTask(() => Promise.resolve(tellOnce('No connection.')))
  await run()
  // `tellOnce` adds no notice this time but raises `repeats`, by which the task knows that its
  // complaint still holds.
  await run()
  expect(close).not.toHaveBeenCalled()
})
