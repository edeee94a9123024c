/*
 * Checks what list rows, list headings and switches turn into for their users. Rows are judged by
 * the element and classes they render, switches by their checked state and the events they send.
 * The switch tests cover both ways of a two-way binding, from the user and from the parent.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { open } from '@tests/open'
import KivoList from './KivoList.vue'
import KivoListItem from './KivoListItem.vue'
import KivoSwitch from './KivoSwitch.vue'

// Each case gives a name, the props, the expected tag, whether the row reacts to hovering and
// whether it shows a chevron. `preventHover` takes away the hover class alone; the row stays a
// button with its chevron.
it.each([
  ['text', {}, 'LI', false, false],
  ['button', { onClick: () => {} }, 'BUTTON', true, true],
  ['quiet button', { onClick: () => {}, preventHover: true }, 'BUTTON', false, true],
  ['link', { link: '/more' }, 'A', true, true],
  ['link to elsewhere', { link: 'https://example.org' }, 'A', true, false],
  ['given element', { element: 'div' }, 'DIV', false, false],
])('is a row as its caller uses it: %s', async (_, props, element, hoverable, chevron) => {
  await open(() => h(KivoListItem, { title: 'Klasse 7b', ...props }))
  const row = document.querySelector('.kivo-group-item')!
  expect(row.tagName).toBe(element)
  expect(row.classList.contains('hoverable')).toBe(hoverable)
  expect(Boolean(row.querySelector('.icon-chevron-right'))).toBe(chevron)
})

it('has a button beside its title', async () => {
  const link = vi.fn()
  const { screen, user } = await open(() => h(KivoList, { title: 'Chats', link: 'Alle', onLink: link }))
  await screen.findByRole('group', { name: 'Chats' })
  await user.click(screen.getByRole('button', { name: 'Alle' }))
  expect(link).toHaveBeenCalledOnce()
})

// Neither switch gets an id from its caller, so each has to tie its label to its own input, or a
// press on "Bild" could reach the first one.
it('leaves the other switch alone when one is pressed by its label', async () => {
  const { screen, user } = await open(() => ['Ton', 'Bild'].map((labelText) => h(KivoSwitch, { labelText })))
  await user.click(screen.getByText('Bild'))
  expect(screen.getAllByRole<HTMLInputElement>('switch').map(({ checked }) => checked)).toEqual([false, true])
})

it('switches, tells it once, and follows its value without a word', async () => {
  const on = ref(false)
  // Writes the value back as a parent with `v-model` does, so `on` is true after the click.
  const tell = vi.fn((value: boolean) => void (on.value = value))
  const { screen, user } = await open(() =>
    h(KivoSwitch, { modelValue: on.value, 'onUpdate:modelValue': tell, labelText: 'Ton' }),
  )
  const input = screen.getByRole<HTMLInputElement>('switch', { name: 'Ton' })
  await user.click(input)
  expect(tell.mock.calls).toEqual([[true]])
  // The change comes from the parent this time: the input must follow, but an event would only
  // echo what the parent knows.
  on.value = false
  await vi.waitFor(() => expect(input.checked).toBe(false))
  expect(tell).toHaveBeenCalledOnce()
})
