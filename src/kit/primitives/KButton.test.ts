/*
 * Checks that the buttons ignore presses while busy and can still be found by name. The state is
 * read from `ariaDisabled`, as a busy button has to stay focusable, which a natively disabled one
 * would not.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { open } from '@tests/open'
import KButton from './KButton.vue'
import KIconButton from './KIconButton.vue'

it('keeps the focus while it is at work, and hears no second press', async () => {
  const busy = ref(false)
  const pressed = vi.fn()
  const submitted = vi.fn((event: Event) => event.preventDefault())
  // The form listens for clicks too, so one press counts twice in `pressed`: at the button and, by
  // bubbling, at the form. A press that is merely not reported by the button would still show up
  // there.
  const { screen, user } = await open(() =>
    h('form', { onSubmit: submitted, onClick: pressed }, [
      h(KButton, { type: 'submit', busy: busy.value, onClick: pressed }, () => 'Save'),
    ]),
  )
  const calls = () => [pressed.mock.calls.length, submitted.mock.calls.length]
  const button = screen.getByRole('button', { name: 'Save' })
  await user.click(button)
  expect(calls()).toEqual([2, 1])

  busy.value = true
  await vi.waitFor(() => expect(button.ariaDisabled).toBe('true'))
  await user.click(button)
  await user.keyboard('{Enter}')
  expect(calls()).toEqual([2, 1])
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Save' }))

  busy.value = false
  await vi.waitFor(() => expect(button.ariaDisabled).toBeNull())
  await user.keyboard('{Enter}')
  // Enter works again without a new focus and adds two clicks and one submit to the former [2, 1].
  expect(calls()).toEqual([4, 2])
})

it('says what an icon is for', async () => {
  const pressed = vi.fn()
  const { screen, user } = await open(() =>
    h(KIconButton, { icon: 'icon-delete-o', label: 'Delete the link', busy: true, onClick: pressed }),
  )
  await user.click(screen.getByRole('button', { name: 'Delete the link' }))
  expect(pressed).not.toHaveBeenCalled()
})
