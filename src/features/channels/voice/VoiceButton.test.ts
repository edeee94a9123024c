/*
 * Checks that a quick double press on the button counts once, so that sending a recording doesn't
 * begin the next.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { open } from '@tests/open'
import VoiceButton from './VoiceButton.vue'

it('sends a recording with a double press and begins no other one', async () => {
  const inProgress = ref(true)
  const pressed = vi.fn(() => (inProgress.value = !inProgress.value))
  const { user, screen } = await open(() =>
    h(VoiceButton, { inProgress: inProgress.value, ready: inProgress.value, onClick: pressed }),
  )
  const button = screen.getByRole('button')
  await user.dblClick(button)
  expect(pressed).toHaveBeenCalledTimes(1)
  await user.pointer([{ target: document.body }])
  await user.tripleClick(button)
  // It was false before the three presses, so a recording begun by them must have ended too.
  expect(inProgress.value).toBe(false)
})
