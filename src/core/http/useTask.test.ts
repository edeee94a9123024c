import { notify } from '@kyvg/vue3-notification'
import { expect, it, vi } from 'vitest'
import { notice } from '@/core/notices/notices'
import { useTask } from './useTask'

it('takes back what it complained about as soon as it works', async () => {
  const close = vi.spyOn(notify, 'close')
  let isTaken = true
  const { run } = useTask(() => Promise.resolve(isTaken && notice({ type: 'error', text: 'This name is taken.' })))
  notice({ type: 'error', text: 'Something else' })
  await run()
  await run()
  expect(close).not.toHaveBeenCalled()
  isTaken = false
  await run()
  expect(close).toHaveBeenCalledTimes(2)
})
