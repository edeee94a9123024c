/*
 * Checks where `KivoMenu` puts its open menu, and when the menu goes. The entries must appear
 * outside the list or bar around the button, yet within the `main` or dialog that belongs to it.
 * That makes replaced screens, the keyboard focus and the keys heard by a surrounding window the
 * delicate cases, and each has its test.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { BDropdownItem } from 'bootstrap-vue-next/components/BDropdown'
import { h, ref } from 'vue'
import { open } from '@tests/open'
import KivoMenu from './KivoMenu.vue'

const entry = () => h('a', { role: 'menuitem' }, 'Löschen')

it.each([
  ['the page', 'main', undefined],
  ['a dialog', 'div', 'dialog'],
])('opens within %s that its button belongs to, outside its list', async (_, tag, role) => {
  // For the page no role is set, and `main` serves as tag and as role below; the dialog is a `div`
  // found by its explicit role.
  const { screen, user } = await open(() => h(tag, { role }, h('ul', h('li', h(KivoMenu, { label: 'Mehr' }, entry)))))
  await user.click(await screen.findByRole('button', { name: 'Mehr' }))
  await within(screen.getByRole(role ?? tag)).findByRole('menuitem', { name: 'Löschen' })
  // Within the list the menu could be cut off or read as part of the row.
  expect(within(screen.getByRole('list')).queryByRole('menuitem')).toBeNull()
})

it('opens a menu of a bar within the screen below, also when that is another one by then', async () => {
  const name = ref('News')
  // The header is the same in each render, while the key on `main` makes Vue replace that element
  // when the name changes. The second opening must therefore find the new `main` and not hold on
  // to the one that has left the page.
  const bar = h('header', h(KivoMenu, { label: 'Mehr' }, entry))
  const view = () => [bar, h('main', { key: name.value }, name.value)]
  const { screen, user } = await open(view)
  const button = () => screen.findByRole('button', { name: 'Mehr' })
  const opened = () => within(screen.getByRole('main')).findByRole('menuitem')
  await user.click(await button())
  await opened()
  await user.keyboard('{Escape}')
  name.value = 'Chats'
  await screen.findByText('Chats')
  await user.click(await button())
  await opened()
})

it('gives the keyboard back to its button when an entry is chosen', async () => {
  const item = () => h(BDropdownItem, () => 'Kopieren')
  const { screen, user } = await open(() => h(KivoMenu, { label: 'Mehr' }, item))
  await user.click(await screen.findByRole('button', { name: 'Mehr' }))
  ;(await screen.findByRole('menuitem', { name: 'Kopieren' })).focus()
  await user.keyboard('{Enter}')
  // Polled, because the focus may come back only after the menu has begun to close.
  await expect.poll(() => document.activeElement?.textContent).toBe('Mehr')
})

it('lets the screen around an open menu change, and goes with it', async () => {
  const chat = ref('Klasse 7a')
  // The new key throws away the whole section with the menu's button in it, while the menu is
  // still open. An entry that outlives it would have no button left to close it.
  const view = () => h('section', { key: chat.value }, [chat.value, h(KivoMenu, { label: 'Mehr' }, entry)])
  const { screen, user } = await open(() => h('main', h(view)))
  await user.click(await screen.findByRole('button', { name: 'Mehr' }))
  await screen.findByRole('menuitem', { name: 'Löschen' })
  chat.value = 'Schulchor'
  await screen.findByText('Schulchor')
  expect(screen.queryByText('Klasse 7a')).toBeNull()
  expect(screen.queryByRole('menuitem')).toBeNull()
})

it.each([
  ['the keyboard goes on', '{Tab}'],
  ['Escape is pressed', '{Escape}'],
])('closes when %s, and the window around it stays', async (_, keys) => {
  const leave = vi.fn<() => void>()
  // Stands in for a window that closes on Escape. Its listener hears what bubbles up from inside,
  // so the menu has to keep the Escape that closes it to itself. The second button gives Tab a
  // place to go on to.
  const view = () =>
    h('div', { role: 'dialog', onKeydown: (event: KeyboardEvent) => void (event.key === 'Escape' && leave()) }, [
      h(KivoMenu, { label: 'Mehr' }, entry),
      h('button', 'Weiter'),
    ])
  const { screen, user } = await open(view)
  await user.click(await screen.findByRole('button', { name: 'Mehr' }))
  await screen.findByRole('menuitem', { name: 'Löschen' })
  await user.keyboard(keys)
  await expect.poll(() => screen.queryByRole('menuitem')).toBeNull()
  expect(leave).not.toHaveBeenCalled()
})
