/*
 * Tests the paged list without drawing it: a queue of prepared answers stands in for the server,
 * and the cases compare the rows held with the pages asked for. Nothing loads until a case calls
 * reload or open. Answers are used up in the order of the requests, so a superfluous request would
 * take the one meant for a later call.
 */
import { expect, it, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { RequestError } from '@/core/http/requestError'
import { usePagedList, type Page } from './usePagedList'

interface Row {
  id: number
}
const from = (first: number, count: number, meta = {}): Page<Row> => ({
  data: Array.from({ length: count }, (_, index) => ({ id: first + index })),
  meta,
})
const offline = new RequestError('offline')

/**
 * An Error in the queue is thrown and a promise is waited for. An empty queue answers undefined,
 * which leaves the rows as they are.
 */
function listOf(answers: (Page<Row> | Promise<Page<Row>> | Error)[], options = {}) {
  const fetch = vi.fn<(page: number, search: string) => Promise<Page<Row>>>(async () => {
    const answer = await answers.shift()
    if (answer instanceof Error) throw answer
    return answer!
  })
  // The list sets up watchers and a clean-up, so it gets a scope of its own here, outside any
  // component.
  const list = effectScope(true).run(() => usePagedList({ fetch, ...options }))!
  return {
    list,
    ids: () => list.rows.value.map(({ id }) => id),
    asked: () => fetch.mock.calls.map(([page]) => page),
    fetch,
  }
}

it('adds page to page until one is not full, and shows nobody twice who was pushed down', async () => {
  const { list, ids, asked } = listOf([from(0, 3), from(2, 3), from(5, 1)], { pageSize: 2 })
  await list.reload()
  // Only two of the four calls ask for a page: the third page has 1 row, which is not more than 2,
  // and ends the list.
  for (let sights = 0; sights < 4; sights++) await list.next()
  expect(ids()).toEqual([0, 1, 2, 3, 4, 5])
  expect(asked()).toEqual([1, 2, 3])
})

it('shows a row as it was when it came last', async () => {
  const { list } = listOf([
    { data: [{ id: 1, name: 'Ada' }] },
    { data: [{ id: 1, name: 'Ada B.' }, { id: 2 }] },
  ] as Page<Row>[])
  await list.reload()
  await list.next()
  expect(list.rows.value).toEqual([{ id: 1, name: 'Ada B.' }, { id: 2 }])
})

it('goes on after a short page when the platform says that there are more', async () => {
  // 2 rows are not more than 14, but page 1 is below the last_page of 2, so there is a next one.
  const { list, ids } = listOf([from(0, 2, { last_page: 2 }), from(2, 2, { last_page: 2 })], { pageSize: 14 })
  await list.reload()
  for (let sights = 0; sights < 3; sights++) await list.next()
  expect(ids()).toEqual([0, 1, 2, 3])
})

it('passes over nobody when rows were taken out of the pages before', async () => {
  const { list, ids, asked } = listOf([from(0, 3), from(1, 3), from(4, 3)])
  await list.reload()
  list.rows.value = list.rows.value.slice(1)
  // One of three rows is gone, so ceil(1 / 3) = 1 page is taken off and page 1 is asked for again.
  // It brings row 3, and page 2 follows.
  await list.next()
  await list.next()
  expect(ids()).toEqual([1, 2, 3, 4, 5, 6])
  expect(asked()).toEqual([1, 1, 2])
})

it('keeps the rows when a page fails, and tries that page again', async () => {
  const { list, ids, asked } = listOf([from(0, 2), offline, from(2, 2)])
  await list.reload()
  await list.next()
  expect([list.state.value, ids()]).toEqual(['failed', [0, 1]])
  // The failure left more at false, so next would do nothing; retry repeats the request for page
  // 2.
  await list.retry()
  expect([list.state.value, ids()]).toEqual(['ready', [0, 1, 2, 3]])
  expect(asked()).toEqual([1, 2, 2])
})

it('asks for one page at a time, and drops the answer of an earlier search', async () => {
  let answerLate = (_: Page<Row>) => {}
  const late = new Promise<Page<Row>>((answer) => (answerLate = answer))
  const { list, ids, asked } = listOf([from(0, 2), late, from(7, 1)])
  await list.reload()
  void list.next()
  // Asks for nothing, as the call before has already set more to false.
  void list.next()
  await list.find()
  answerLate(from(2, 2))
  await late
  await nextTick()
  expect(ids()).toEqual([7])
  expect(asked()).toEqual([1, 2, 1])
})

it('shows one page in place of another, reloads that one, and begins at the first for another search or filter', async () => {
  vi.useFakeTimers()
  const filter = ref('all')
  const answers = Array.from({ length: 9 }, () => from(0, 2, { last_page: 4 }))
  const { list, asked, fetch } = listOf(answers, { of: () => filter.value })
  await list.reload()
  await list.open(3)
  expect([list.page.value, list.pageCount.value]).toEqual([3, 4])
  await list.reload()
  list.search.value = 'Mü'
  await vi.advanceTimersByTimeAsync(300)
  // Only 300 of the 500 ms that the list waits have passed, so Mü is not sent.
  list.search.value = 'Müller'
  await vi.advanceTimersByTimeAsync(500)
  expect(fetch).toHaveBeenLastCalledWith(1, 'Müller')
  await list.open(2)
  // both at once are one question
  list.search.value = ''
  // The new filter loads at once, and that load clears the timer which the search has set.
  filter.value = 'pupils'
  await vi.advanceTimersByTimeAsync(1000)
  expect(asked()).toEqual([1, 3, 3, 1, 2, 1])
  vi.useRealTimers()
})

it('steps back when the last row of the last page has gone', async () => {
  const { list, ids, asked } = listOf([
    from(4, 1, { last_page: 3 }),
    from(0, 0, { last_page: 2 }),
    from(2, 2, { last_page: 2 }),
  ])
  await list.open(3)
  // Page 3 is empty by now and the last page is 2, so min(2, 3 - 1) = 2 is loaded in its place.
  await list.reload()
  expect([ids(), asked()]).toEqual([
    [2, 3],
    [3, 3, 2],
  ])
})
