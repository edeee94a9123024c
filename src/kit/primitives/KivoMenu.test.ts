import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { BDropdownItem } from 'bootstrap-vue-next/components/BDropdown'
import { h } from 'vue'
import { open } from '@tests/open'
import KivoMenu from './KivoMenu.vue'

const entry = () => h('a', { role: 'menuitem' }, 'Löschen')

it.each([
  ['the page', 'main', undefined],
  ['a dialog', 'div', 'dialog'],
])('opens within %s that its button belongs to, outside its list', async (_, tag, role) => {
  const { screen, user } = await open(() => h(tag, { role }, h('ul', h('li', h(KivoMenu, { label: 'Mehr' }, entry)))))
  await user.click(await screen.findByRole('button', { name: 'Mehr' }))
  await within(screen.getByRole(role ?? tag)).findByRole('menuitem', { name: 'Löschen' })
  expect(within(screen.getByRole('list')).queryByRole('menuitem')).toBeNull()
})

it('gives the keyboard back to its button when an entry is chosen', async () => {
  const item = () => h(BDropdownItem, () => 'Kopieren')
  const { screen, user } = await open(() => h(KivoMenu, { label: 'Mehr' }, item))
  await user.click(await screen.findByRole('button', { name: 'Mehr' }))
  ;(await screen.findByRole('menuitem', { name: 'Kopieren' })).focus()
  await user.keyboard('{Enter}')
  await expect.poll(() => document.activeElement?.textContent).toBe('Mehr')
})
