/*
 * Checks `inRounds` with rounds that the test ends by hand, through the functions collected in
 * `ends`.
 */
import { expect, it } from 'vitest'
import { inRounds } from './inRounds'

it('asks once at a time, and once more for all who asked meanwhile, also after a failure', async () => {
  const ends: ((failed: boolean) => void)[] = []
  const ask = inRounds(
    () => new Promise<number>((done, fail) => ends.push((failed) => (failed ? fail(new Error()) : done(ends.length)))),
  )
  const first = ask()
  const second = ask()
  const third = ask()
  expect(ends).toHaveLength(1)
  ends[0]!(true)
  await expect(first).rejects.toThrow()
  await expect.poll(() => ends).toHaveLength(2)
  // Round two is already running, so this call has to wait for a third.
  const fourth = ask()
  ends[1]!(false)
  // Both shared round two, which answers with the rounds begun so far.
  expect(await Promise.all([second, third])).toEqual([2, 2])
  await expect.poll(() => ends).toHaveLength(3)
  ends[2]!(false)
  expect(await fourth).toBe(3)
})
