/*
 * Clicks a button that removes itself, then checks that the second click of the pair does not
 * reach the button beneath it, while a real double click there does.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { open } from '@tests/open'
import { useSecondPress } from './secondPress'

it('keeps a double press from what shows where its window was', async () => {
  const isOpen = ref(true)
  const pressed = vi.fn()
  const { user, screen } = await open({
    setup: () => (useSecondPress(), {}),
    render: () => [
      isOpen.value && h('button', { onClick: () => (isOpen.value = false) }, 'Speichern'),
      h('button', { onClick: pressed }, 'Löschen'),
    ],
  })
  const above = screen.getByText('Speichern')
  const below = screen.getByText('Löschen')
  await user.pointer([{ keys: '[MouseLeft]', target: above }])
  await expect.poll(() => above.isConnected).toBe(false)
  below.dispatchEvent(new MouseEvent('click', { detail: 2, bubbles: true }))
  expect(pressed).not.toHaveBeenCalled()
  await user.dblClick(below)
  // Both clicks count: the first one lands on `below`, which is still in the page at the second.
  expect(pressed).toHaveBeenCalledTimes(2)
})
