/*
 * Checks that a switch shows the user's wish while saving is still under way. The fake setting
 * leaves each call of `save` open until the test answers it, so the states in between can be
 * looked at. `stored` is what the platform holds, and it comes back to the row as `modelValue`.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { RequestError } from '@/core/http/requestError'
import { open } from '@tests/open'
import KSwitchRow from './KSwitchRow.vue'

/** A setting of the platform, which answers when it is told to. */
async function openSetting() {
  const stored = ref(false)
  const answers: ((works: boolean) => void)[] = []
  const save = vi.fn(async (on: boolean) => {
    // Refusal throws before `stored` changes, so the row gets no new value that could set it back.
    if (!(await new Promise<boolean>((answer) => answers.push(answer)))) throw new RequestError('refused')
    stored.value = on
  })
  const page = await open(() => h(KSwitchRow, { title: 'Mute', modelValue: stored.value, save }))
  const row = page.screen.getByRole<HTMLInputElement>('switch', { name: 'Mute' })
  const answer = async (works: boolean) => {
    // The next call may start just after the last one has ended, so its answer has to be waited
    // for.
    await vi.waitFor(() => expect(answers).not.toEqual([]))
    answers.shift()!(works)
  }
  return { ...page, row, stored, save, answer }
}

it('holds the last of several quick changes, which go out one after the other', async () => {
  const { user, row, save, answer, stored } = await openSetting()
  await user.click(row)
  await user.click(row)
  await user.click(row)
  expect(row.checked).toBe(true)
  expect(save).toHaveBeenCalledTimes(1)
  for (const _ of [1, 2, 3]) {
    await answer(true)
    // The second answer stores false, yet the row must not flicker back, as the last click asked
    // for true.
    expect(row.checked).toBe(true)
  }
  await vi.waitFor(() => expect(save.mock.calls).toEqual([[true], [false], [true]]))
  await vi.waitFor(() => expect(stored.value).toBe(true))
})

it('goes back when the platform refuses, and follows what changes elsewhere', async () => {
  const { user, row, answer, stored } = await openSetting()
  await user.click(row)
  expect(row.checked).toBe(true)
  await answer(false)
  await vi.waitFor(() => expect(row.checked).toBe(false))
  stored.value = true
  await vi.waitFor(() => expect(row.checked).toBe(true))
})
