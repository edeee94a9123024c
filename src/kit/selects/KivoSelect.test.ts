import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { open } from '@tests/open'
import KivoGroupSelect from './KivoGroupSelect.vue'
import KivoSelect from './KivoSelect.vue'

const grades = ['7a', '7b', '7c'].map((shortcut, index) => ({ id: index + 7, shortcut }))

async function openSelect(value: unknown, props: object) {
  const held = ref(value)
  const options = ref<object[]>([])
  const page = await open(
    defineComponent(
      () => () =>
        h(KivoSelect, {
          options: options.value,
          label: 'shortcut',
          trackBy: 'id',
          modelValue: held.value,
          'onUpdate:modelValue': (value: unknown) => (held.value = value),
          ...props,
        }),
    ),
  )
  return { ...page, held, options }
}

it('finds the option of a key that was there before the options, and reports keys', async () => {
  const { screen, user, held, options } = await openSelect(7, { resultKey: 'id' })
  expect(screen.queryByText('7a')).toBeNull()
  options.value = grades
  await screen.findByText('7a')
  await user.click(screen.getByRole('combobox'))
  await user.click(within(await screen.findByRole('listbox')).getByText('7c'))
  expect(held.value).toBe(9)
  await user.click(screen.getByRole('combobox'))
  await user.click(within(await screen.findByRole('listbox')).getByText('7c'))
  expect(held.value).toBeNull()
})

it('keeps the options back until something is typed', async () => {
  const { screen, user, held, options } = await openSelect([8], {
    resultKey: 'id',
    multiple: true,
    initialHideDropDown: true,
  })
  options.value = grades
  const box = screen.getByRole('combobox')
  const hidden = () => document.querySelector('.multiselect__content-wrapper')?.classList.contains('d-none')
  await user.click(box)
  expect(hidden()).toBe(true)
  await user.keyboard('7')
  expect(hidden()).toBe(false)
  await user.keyboard('{Backspace}')
  expect(hidden()).toBe(false)
  await user.click(within(await screen.findByRole('listbox')).getByText('7a'))
  expect(held.value).toEqual([8, 7])
})

it('shows nothing for a value that no option has any more, and lets the user go on', async () => {
  const { screen, user, held, options } = await openSelect([7, 99], { resultKey: 'id', multiple: true })
  options.value = grades
  await screen.findByText('7a')
  expect(document.querySelectorAll('.multiselect__tag')).toHaveLength(1)
  await user.click(screen.getByRole('combobox'))
  await user.click(within(await screen.findByRole('listbox')).getByText('7c'))
  expect(held.value).toEqual([7, 9])
})

const categories = [
  { name: 'Test', uuid: 'a', id: 1 },
  { name: 'Geheim', id: 2, hidden: true },
  { name: 'Notiz', id: 3 },
]

async function openGroup(value: (string | number)[] | string, props: object) {
  const reported: unknown[] = []
  const given = ref(value)
  const page = await open(
    defineComponent(
      () => () =>
        h(KivoGroupSelect, {
          options: categories,
          modelValue: given.value,
          'onUpdate:modelValue': (value: unknown) => reported.push(value),
          ...props,
        }),
    ),
  )
  return { ...page, reported, given }
}

it('begins a group with its first option where one must be chosen', async () => {
  const { screen, user, reported } = await openGroup('', { selectOneOnload: true })
  expect(screen.getAllByRole('radio')).toHaveLength(2)
  await user.click(screen.getByRole('radio', { name: 'Notiz' }))
  screen.getByRole('radio', { name: 'Test' }).focus()
  await user.keyboard('{Enter}')
  expect(reported).toEqual(['a', 3, 'a'])
})

it('loses no quick click while the address still has the former selection', async () => {
  const { screen, user, reported, given } = await openGroup([], { multiSelect: true })
  for (const name of ['Test', 'Notiz']) await user.click(screen.getByRole('checkbox', { name }))
  given.value = ['a']
  await user.click(screen.getByRole('checkbox', { name: 'Geheim' }))
  expect(reported).toEqual([['a'], ['a', 3], ['a', 3, 2]])
})

it('keeps the focus of who chooses by keyboard, and opens again on a key', async () => {
  const options = ['7a', '7b'].map((name) => ({ name }))
  const { screen, user } = await open(() => h(KivoSelect, { options, label: 'name', 'aria-label': 'Klasse' }))
  const field = await screen.findByRole('combobox', { name: 'Klasse' })
  await user.tab()
  await expect.poll(() => field.getAttribute('aria-expanded')).toBe('true')
  for (const key of ['{Escape}', '{ArrowDown}', '{Enter}']) {
    await user.keyboard(key)
    await expect.poll(() => field.getAttribute('aria-expanded')).toBe(String(key === '{ArrowDown}'))
    expect(document.activeElement).toBe(field)
  }
})
