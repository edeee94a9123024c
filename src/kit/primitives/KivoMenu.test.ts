import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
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
