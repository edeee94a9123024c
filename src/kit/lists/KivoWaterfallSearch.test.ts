import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { t } from '@/core/text/texts'
import { open } from '@tests/open'
import KivoWaterfallSearch from './KivoWaterfallSearch.vue'

interface Row {
  id: number
}
type Answer = { data: Row[] } | Error

let sight: IntersectionObserverCallback
beforeEach(() => {
  globalThis.IntersectionObserver = class {
    constructor(callback: IntersectionObserverCallback) {
      sight = callback
    }
    observe() {}
    disconnect() {}
  } as never
})
const scrollDown = () => sight([{ isIntersecting: true } as IntersectionObserverEntry], {} as IntersectionObserver)

const rowsFrom = (first: number, count: number): Answer => ({
  data: Array.from({ length: count }, (_, index) => ({ id: first + index })),
})

async function openList(props: object, ...answers: (Answer | Promise<Answer>)[]) {
  const fetch = vi.fn<(page: number, search: string) => Promise<{ data: Row[] } | undefined>>(async () => {
    const answer = await answers.shift()
    if (answer instanceof Error) throw answer
    return answer
  })
  const rows = ref<Row[]>([])
  const list = defineComponent(
    () => () =>
      h(
        KivoWaterfallSearch,
        {
          customFetchMethod: fetch,
          modelValue: rows.value,
          'onUpdate:modelValue': (held: unknown[]) => (rows.value = held as Row[]),
          ...props,
        },
        { default: () => rows.value.map(({ id }) => h('li', id)) },
      ),
  )
  const page = await open(list)
  const shown = () => rows.value.length
  await vi.waitFor(() => expect(fetch).toHaveBeenCalled())
  return { ...page, fetch, shown, settled: () => new Promise((passed) => setTimeout(passed)) }
}

it('loads the next page on scrolling, until one is not full', async () => {
  const { fetch, shown, settled } = await openList({ pageSize: 9 }, rowsFrom(0, 10), rowsFrom(10, 10), rowsFrom(20, 4))
  for (const expected of [10, 20, 24, 24]) {
    await settled()
    expect(shown()).toBe(expected)
    scrollDown()
  }
  expect(fetch.mock.calls.map(([page]) => page)).toEqual([1, 2, 3])
})

it('keeps the rows when a page fails, and tries that page again', async () => {
  const { fetch, shown, screen, user, settled } = await openList(
    {},
    rowsFrom(0, 5),
    rowsFrom(5, 5),
    new Error('offline'),
    rowsFrom(10, 5),
  )
  for (let page = 1; page < 3; page++) {
    await settled()
    scrollDown()
  }
  await user.click(await screen.findByRole('button', { name: t('ui.connection_lost.button_text') }))
  expect(shown()).toBe(10)
  await vi.waitFor(() => expect(shown()).toBe(15))
  expect(fetch.mock.calls.map(([page]) => page)).toEqual([1, 2, 3, 3])
})

it('searches once after the last key, at once on Enter, and drops the answer of an earlier search', async () => {
  let answerFirst = (_: Answer) => {}
  const first = new Promise<Answer>((answer) => (answerFirst = answer))
  const { fetch, shown, screen, user, settled } = await openList({}, first, rowsFrom(0, 3), rowsFrom(0, 0))
  const box = screen.getByRole('searchbox', { name: 'Suchen' })
  await user.type(box, 'ab')
  await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(2))
  await settled()
  answerFirst(rowsFrom(0, 50))
  await settled()
  expect(shown()).toBe(3)
  await user.type(box, 'c{Enter}')
  expect(fetch.mock.calls.map(([, search]) => search)).toEqual(['', 'ab', 'abc'])
  await vi.waitFor(() => expect(screen.getByRole('status').textContent).toContain('„abc“'))
})

it('adds what is new when it refreshes by itself', async () => {
  const { shown } = await openList({ autoFetchWithInterval: 20 }, rowsFrom(0, 2), rowsFrom(0, 2), rowsFrom(1, 3))
  await vi.waitFor(() => expect(shown()).toBe(4))
})
