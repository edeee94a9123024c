/*
 * Holds the answers of `fetch` back, so that the test decides in which order they arrive. A new
 * `id` starts another load, and each load adds one entry to `answers`.
 */
import { expect, it } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { RequestError } from './requestError'
import { useLoad } from './useLoad'

it('shows only the latest answer, and nothing of what was there before', async () => {
  const id = ref(1)
  const answers: { resolve: (text: string) => void; reject: (failure: Error) => void }[] = []
  const fetch = () => new Promise<string>((resolve, reject) => answers.push({ resolve, reject }))
  const scope = effectScope()
  const { data, failed, load } = scope.run(() => useLoad(() => id.value, fetch))!
  answers[0]!.resolve('one')
  await expect.poll(() => data.value).toBe('one')

  id.value = 2
  await nextTick()
  expect(data.value).toBeUndefined()
  id.value = 3
  await nextTick()
  answers[2]!.reject(new RequestError())
  await expect.poll(() => failed.value).toBe('unreachable')
  // The answer for id 2 comes after id 3 has failed; its load is no longer the latest, so it is
  // dropped.
  answers[1]!.resolve('two')
  const again = load()
  expect(failed.value).toBe(false)
  answers[3]!.resolve('three')
  await again
  expect([data.value, failed.value]).toEqual(['three', false])
  scope.stop()
})
