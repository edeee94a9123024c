/*
 * Runs the search list against a fake server with five people and looks at what shows and which
 * requests went out. The pages say nothing of a total, so the list tells from their length alone
 * whether more may follow. Scrolling asks for the next page, while typing and Enter start a new
 * search. The last case sets a menu beside the list and holds the answer back.
 */
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { RequestError } from '@/core/http/requestError'
import { open } from '@tests/open'
import { scrollDown } from '@tests/sight'
import KivoMenu from '../primitives/KivoMenu.vue'
import KivoWaterfallSearch from './KivoWaterfallSearch.vue'
import { usePagedList, type Page } from './usePagedList'

const people = ['Anna', 'Ben', 'Cora', 'Dana', 'Emil'].map((name, id) => ({ id, name }))
type Person = (typeof people)[number]

/** Two people on a page. */
async function openList() {
  const fetch = vi.fn((page: number, search: string): Promise<Page<Person>> => {
    const found = people.filter(({ name }) => name.toLowerCase().includes(search))
    return Promise.resolve({ data: found.slice(page * 2 - 2, page * 2) })
  })
  const view = defineComponent(() => {
    // With 1 here, a page of two may have a next one, and a page of one or none is the last.
    const list = usePagedList({ fetch, pageSize: 1 })
    return () => h(KivoWaterfallSearch, { list }, { default: () => list.rows.value.map(({ name }) => h('p', name)) })
  })
  return { ...(await open(view)), fetch }
}

it('loads the next page whenever the end comes into view', async () => {
  const { screen, fetch } = await openList()
  await screen.findByText('Ben')
  expect(screen.queryByText('Cora')).toBeNull()
  scrollDown()
  await screen.findByText('Dana')
  scrollDown()
  await screen.findByText('Emil')
  // The third page held only Emil, so this scroll asks for nothing.
  scrollDown()
  expect(fetch).toHaveBeenCalledTimes(3)
})

it('searches once after the last key and at once on Enter, and says how many there are at least', async () => {
  const { screen, user, fetch } = await openList()
  const box = screen.getByRole('searchbox', { name: 'Suchen' })
  // This finds Anna and Dana, a full page, so their number is a minimum until the empty second
  // page settles it.
  await user.type(box, 'an')
  await expect.poll(() => screen.getByRole('status').textContent).toBe('Mindestens 2 Ergebnisse')
  scrollDown()
  await expect.poll(() => screen.getByRole('status').textContent).toBe('2 Ergebnisse')
  // Enter searches at once and clears the timer that typing x had set, so anx is asked for only
  // once.
  await user.type(box, 'x{Enter}')
  expect(fetch.mock.calls).toEqual([
    [1, ''],
    [1, 'an'],
    [2, 'an'],
    [1, 'anx'],
  ])
  await expect.poll(() => screen.getByRole('status').textContent).toContain('„anx“')
})

it('shows nothing as found when a search fails, and the rows again without it', async () => {
  const { screen, user, fetch } = await openList()
  await screen.findByText('Anna')
  const box = screen.getByRole('searchbox', { name: 'Suchen' })
  // The first failure is for cora, the second for the emptied box.
  fetch.mockRejectedValueOnce(new RequestError('The network is down.'))
  fetch.mockRejectedValueOnce(new RequestError('The network is down.'))
  await user.type(box, 'cora{Enter}')
  await screen.findByRole('button', { name: 'Neu laden' })
  // The rows stay in the document but hidden, as they answer the empty search and not cora.
  expect(screen.getByText('Anna').closest('[style*=none]')).not.toBeNull()
  await user.clear(box)
  await user.type(box, '{Enter}')
  await screen.findByRole('button', { name: 'Neu laden' })
  // This search failed as well, but the rows held are those of the empty search, so they may show.
  expect(screen.getByText('Anna').closest('[style*=none]')).toBeNull()
})

it('leaves a menu open that somebody opened before the list came', async () => {
  // Set when the list fetches, so that the test decides when the answer comes.
  let answer!: (page: Page<Person>) => void
  const view = defineComponent(() => {
    const list = usePagedList<Person>({ fetch: () => new Promise((resolve) => (answer = resolve)) })
    const rows = () => list.rows.value.map(({ name }) => h('p', name))
    return () => [
      h(KivoMenu, { label: 'Mehr' }, () => h('a', { role: 'menuitem' }, 'Hochladen')),
      h(KivoWaterfallSearch, { list }, { default: rows }),
    ]
  })
  const { screen, user } = await open(view)
  await user.click(screen.getByRole('button', { name: 'Mehr' }))
  await screen.findByRole('menuitem')
  answer({ data: people })
  await screen.findByText('Anna')
  // Gives a late reaction to the new rows time to close the menu; the lookup below throws if it
  // did.
  await new Promise((passed) => setTimeout(passed, 100))
  screen.getByRole('menuitem', { name: 'Hochladen' })
})
