/*
 * Checks how a chosen period becomes seconds, and that the dialog saves only a valid change of
 * mode.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { channels } from '@/models/chat/channels'
import { open } from '@tests/open'
import ChatTwowayModal from './ChatTwowayModal.vue'
import { intervalOf } from './interval'

// Months are not equally long: one counts 31 days, 31 * 86,400 = 2,678,400, and two count 59, 59 *
// 86,400 = 5,097,600.
it.each([
  [30, 'minute', 1800],
  [1, 'week', 604_800],
  [1, 'month', 2_678_400],
  [2, 'month', 5_097_600],
] as const)('counts %i %s as %i seconds', (count, period, seconds) => {
  expect(intervalOf(count, period)).toBe(seconds)
})

it('opens a chat for a time, and offers nothing while the chosen mode is the present one', async () => {
  const done = vi.fn()
  const channel = channels.make({ id: 13, is_twoway: false })
  const { screen, user, sent } = await open(() => h(ChatTwowayModal, { channel, onSave: done }), { as: 'anna' })
  expect(screen.queryByRole('spinbutton')).toBeNull()

  await user.click(screen.getByRole('radio', { name: /Offener Chat/ }))
  const count = screen.getByRole('spinbutton')
  await user.clear(count)
  await user.type(count, '12345{Enter}')
  // 12345 is refused, so Enter must not save.
  expect(done).not.toHaveBeenCalled()

  await user.clear(count)
  await user.type(count, '2{Enter}')
  await expect.poll(() => done).toHaveBeenCalledOnce()
  // The period was left as it stood, in minutes: 2 * 60 = 120.
  expect(sent('PUT', '/channels/13/oneway')).toEqual([{ is_twoway: true, interval: 120 }])
})
