/*
 * Draws the table in a document and uses it as people do, by mouse and keyboard. The cases share a
 * handful of grades whose names need care in sorting, and hand them over as plain rows or through
 * a paged list with two on a page. They cover sorting, ticking across pages, opening rows, and
 * where the focus goes when rows vanish.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { open } from '@tests/open'
import type { Column } from './column'
import KivoTable from './KivoTable.vue'
import { usePagedList } from './usePagedList'

/**
 * The index becomes the id, so 7b has 1, Ämter-AG has 2 and the empty name has 3.
 */
const grades = ['10a', '7b', 'Ämter-AG', '', 'Bus-AG', '7a'].map((name, id) => ({ id, name }))
type Grade = (typeof grades)[number]
const columns: Column<Grade>[] = [{ key: 'name', label: 'Klasse', sort: true }]
const cells = () => [...document.querySelectorAll('td:last-child')].map((cell) => cell.textContent?.trim())

it('sorts as people do, up at first and down next, and leaves what is empty at the end', async () => {
  const { screen, user } = await open(() => h(KivoTable<Grade>, { rows: grades, columns }))
  const heading = await screen.findByRole('button', { name: 'Klasse' })
  await user.click(heading)
  expect(cells()).toEqual(['7a', '7b', '10a', 'Ämter-AG', 'Bus-AG', ''])
  await user.click(heading)
  // This is no mere reversal of the order above: the empty name stays last.
  expect(cells()).toEqual(['Bus-AG', 'Ämter-AG', '10a', '7b', '7a', ''])
  expect(screen.getByRole('columnheader').getAttribute('aria-sort')).toBe('descending')
})

it('keeps what was ticked on another page, and opens a row by press and key but not by its box', async () => {
  const ticked = ref<(string | number)[]>([])
  const onOpen = vi.fn<(row: Grade) => void>()
  const { screen, user } = await open(
    defineComponent(() => {
      const list = usePagedList<Grade>({
        // Page 2 is slice(2, 4), the rows with the ids 2 and 3.
        fetch: (page) => Promise.resolve({ data: grades.slice(page * 2 - 2, page * 2), meta: { last_page: 3 } }),
      })
      return () =>
        h(KivoTable<Grade>, {
          list,
          columns,
          onOpen,
          ticked: ticked.value,
          'onUpdate:ticked': (ids?: (string | number)[]) => void (ticked.value = ids ?? []),
        })
    }),
  )
  await user.click(await screen.findByRole('checkbox', { name: '7b' }))
  await user.click(within(screen.getByRole('navigation')).getByRole('button', { name: '2' }))
  await screen.findByText('Ämter-AG')
  await user.click(screen.getByRole('checkbox', { name: 'Alle auswählen' }))
  // 1 was ticked on the first page; 2 and 3 are the rows of the second.
  expect(ticked.value).toEqual([1, 2, 3])
  expect(onOpen).not.toHaveBeenCalled()
  await user.click(screen.getByText('Ämter-AG'))
  screen.getByText('Ämter-AG').closest('tr')!.focus()
  await user.keyboard('{Enter}')
  // One call comes from the press and one from Enter, both with the row of id 2.
  expect(onOpen.mock.calls).toEqual([[grades[2]], [grades[2]]])
})

it('leaves the keyboard where it was when the row that it was in goes', async () => {
  const rows = ref(grades.slice(0, 3))
  const { screen } = await open(() =>
    h(
      KivoTable<Grade>,
      { rows: rows.value, columns },
      { 'cell-name': ({ row }: { row: Grade }) => h('button', row.name) },
    ),
  )
  const button = (name: string) => screen.findByRole('button', { name })
  ;(await button('7b')).focus()
  // The row that moves up into the gap takes over the focus. When the last row goes, further down,
  // the one before it does.
  rows.value = rows.value.filter(({ name }) => name !== '7b')
  await expect.poll(() => document.activeElement?.textContent).toBe('Ämter-AG')
  rows.value = rows.value.slice(0, 1)
  await expect.poll(() => document.activeElement?.textContent).toBe('10a')
})
