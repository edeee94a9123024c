/*
 * Uses `KivoSelect` and `KivoGroupSelect` by mouse and keyboard and checks the values they report.
 * `openSelect` writes each reported value back, as a parent with `v-model` does, whereas
 * `openGroup` only records them, so that a test decides when the parent's value catches up.
 * Options can be filled in after mounting, because a selection is often known before its options
 * have been loaded.
 */
import { fireEvent, screen } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { open } from '@tests/open'
import KivoGroupSelect from './KivoGroupSelect.vue'
import KivoSelect from './KivoSelect.vue'

/**
 * The ids are 7, 8 and 9 for "7a", "7b" and "7c"; the tests below expect these keys.
 */
const grades = ['7a', '7b', '7c'].map((shortcut, index) => ({ id: index + 7, shortcut }))

/**
 * Mounts the select without options, which the caller sets through `options` later. `props` are
 * spread last and so win over the defaults.
 */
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

const option = (name: string) => screen.findByRole('option', { name })

it('finds the option of a key that was there before the options, and reports keys', async () => {
  const { user, held, options } = await openSelect(7, { resultKey: 'id' })
  expect(screen.queryByText('7a')).toBeNull()
  options.value = grades
  await screen.findByText('7a')
  // The same option is pressed twice: first it is chosen, then it is taken back, which reports
  // null.
  for (const [pressed, key] of [
    ['7c', 9],
    ['7c', null],
  ] as const) {
    await user.click(screen.getByRole('combobox'))
    await user.click(await option(pressed))
    expect(held.value).toBe(key)
    // The list must be gone before the next round, or the click on the field could meet one that
    // is still closing.
    await expect.poll(() => screen.queryByRole('option')).toBeNull()
  }
})

it('keeps the options back until something is typed, and lets several be chosen one after the other', async () => {
  const { user, held, options } = await openSelect([8], { resultKey: 'id', multiple: true, initialHideDropDown: true })
  options.value = grades
  await user.click(screen.getByRole('combobox'))
  await screen.findByRole('combobox', { name: /Suchen/ })
  expect(screen.queryByRole('option')).toBeNull()
  // All three names contain "7", so the list opens in full.
  await user.keyboard('7')
  await user.click(await option('7a'))
  await user.click(await option('7c'))
  // New keys follow the one already held in the order of the clicks, and the list stays open
  // between them.
  expect(held.value).toEqual([8, 7, 9])
})

it('shows nothing for a value that no option has any more, and lets the user go on', async () => {
  const { user, held, options } = await openSelect([7, 99], { resultKey: 'id', multiple: true })
  options.value = grades
  await screen.findByText('7a')
  // Only "7a" can be removed by a button; the key 99 has no option and must not leave an empty
  // entry behind.
  expect(screen.getAllByRole('button', { name: /Löschen/ })).toHaveLength(1)
  await user.click(screen.getByRole('combobox'))
  await user.click(await option('7c'))
  // The key without an option is dropped with the next choice, so [7, 99] becomes [7, 9].
  expect(held.value).toEqual([7, 9])
})

it('tells people of one name apart while one searches', async () => {
  // The index serves as id, so the two people named "Jakob" have 0 and 2.
  const people = ['Jakob', 'Leni', 'Jakob'].map((shortcut, id) => ({ id, shortcut }))
  const { user, held, options } = await openSelect(null, { resultKey: 'id', searchable: true })
  options.value = people
  await user.click(screen.getByRole('combobox'))
  await user.type(await screen.findByRole('combobox', { name: /Suchen/ }), 'jak')
  await expect.poll(() => screen.getAllByRole('option')).toHaveLength(2)
  // The second match has to report 2; a comparison by label would mix it up with the first.
  await user.click(screen.getAllByRole('option')[1]!)
  expect(held.value).toBe(2)
})

it('is used by keyboard alone: a letter searches, Enter chooses, Escape leaves the window around it open', async () => {
  const leave = vi.fn<(event: KeyboardEvent) => void>()
  // what begins with the letter comes first
  const names = ['Zwergäpfel', 'Äpfel', 'Birnen'].map((name) => ({ name }))
  const chosen = ref<object>()
  const { user } = await open(() =>
    // as windows do, on the way down
    h('div', { role: 'dialog', onKeydownCapture: (event: KeyboardEvent) => event.key === 'Escape' && leave(event) }, [
      h(KivoSelect, {
        options: names,
        label: 'name',
        'aria-label': 'Obst',
        modelValue: chosen.value,
        'onUpdate:modelValue': (value?: unknown) => void (chosen.value = value as object),
      }),
    ]),
  )
  const field = await screen.findByRole('combobox', { name: 'Obst' })
  await user.tab()
  expect(document.activeElement).toBe(field)
  // "a" also finds "ä", which leaves "Zwergäpfel" and "Äpfel". The latter begins with it and moves
  // to the top, so Enter takes `names[1]`, although it is second in the options.
  await user.keyboard('a')
  await option('Äpfel')
  expect(screen.queryByRole('option', { name: 'Birnen' })).toBeNull()
  // Enter that ends a composed word, as Safari says it
  fireEvent.keyDown(document.activeElement!, { key: 'Enter', keyCode: 229 })
  // That Enter belongs to the input method and must not choose anything yet.
  expect(chosen.value).toBeUndefined()
  await user.keyboard('{Enter}')
  expect(chosen.value).toEqual(names[1])
  expect(document.activeElement).toBe(field)
  await user.keyboard('{ArrowDown}')
  await option('Birnen')
  await user.keyboard('{Escape}')
  await expect.poll(() => screen.queryByRole('option')).toBeNull()
  // The dialog listens in the capture phase, before the event gets to the field, so stopping
  // Escape only at the field would come too late. The focus has to be on the field again.
  expect([document.activeElement, leave.mock.calls]).toEqual([field, []])
})

/**
 * The first option has a `uuid` beside its `id`, and it is the `uuid` that gets reported; the
 * others report their `id`.
 */
const categories = [
  { name: 'Test', uuid: 'a', id: 1 },
  { name: 'Geheim', id: 2, hidden: true },
  { name: 'Notiz', id: 3 },
]

/**
 * Reported values are collected but not written to `given`, like a parent whose value arrives
 * late.
 */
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
  // The hidden option is left out here, so two of the three remain.
  expect(screen.getAllByRole('radio')).toHaveLength(2)
  await user.click(screen.getByRole('radio', { name: 'Notiz' }))
  screen.getByRole('radio', { name: 'Test' }).focus()
  await user.keyboard('{Enter}')
  // The first "a" is reported on mounting without any click, 3 comes from the mouse and the last
  // "a" from Enter.
  expect(reported).toEqual(['a', 3, 'a'])
})

it('loses no quick click while the address still has the former selection', async () => {
  const { screen, user, reported, given } = await openGroup([], { multiSelect: true })
  for (const name of ['Test', 'Notiz']) await user.click(screen.getByRole('checkbox', { name }))
  // The parent catches up with the first click only, when two have been made. The next click must
  // still build on ["a", 3] and not on this older value, else 3 would be lost.
  given.value = ['a']
  await user.click(screen.getByRole('checkbox', { name: 'Geheim' }))
  expect(reported).toEqual([['a'], ['a', 3], ['a', 3, 2]])
})

it('takes what was written for the choice, also when the mouse has left the list meanwhile', async () => {
  const { user, held, options } = await openSelect([], { resultKey: 'id', multiple: true, searchable: true })
  options.value = grades
  await user.click(screen.getByRole('combobox'))
  const search = await screen.findByRole<HTMLInputElement>('combobox', { name: /Suchen/ })
  for (const name of ['7b', '7c']) {
    await user.type(search, name)
    await expect.poll(() => screen.getAllByRole('option')).toHaveLength(1)
    // Says that the mouse has left the box around the search field. The single match has to stay
    // the one that Enter takes, though nothing is pointed at any more.
    search.closest('label')!.parentElement!.dispatchEvent(new MouseEvent('pointerleave'))
    await user.keyboard('{Enter}')
    // The field is emptied after each choice, so that "7c" isn't typed behind "7b".
    expect(search.value).toBe('')
  }
  expect(held.value).toEqual([8, 9])
})
