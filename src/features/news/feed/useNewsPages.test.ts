/*
 * Feeds the paged list with hand-made replies that carry a stored copy and a separate network
 * promise, so that a test decides when, if ever, the fresh answer comes. The shared news model
 * holds the records, which is why the two tests use different ids.
 */
import { expect, it } from 'vitest'
import type { NewsReply } from '@/api/replies/news'
import type { CachedReply } from '@/core/http/cacheHttp'
import { news } from '@/models/news/news'
import { useNewsPages } from './useNewsPages'

type Rows = Partial<NewsReply>[]
const reply = (data: Rows) => ({ data }) as CachedReply<NewsReply[]>

it('shows each page as it is now, once the platform has answered', async () => {
  const stored: Rows[] = [
    [{ id: 1, title: 'old' }, { id: 2 }],
    [{ id: 3, title: 'old' }, { id: 4 }],
  ]
  const fresh: Rows[] = [
    [{ id: 1, title: 'new' }, { id: 2 }],
    [{ id: 3, title: 'new' }, { id: 5 }],
  ]
  let answer = () => {}
  const { items, fetchPage, putAhead } = useNewsPages((page) => {
    const network = new Promise<CachedReply<NewsReply[]>>((done) => (answer = () => done(reply(fresh[page - 1]!))))
    return Promise.resolve({ ...reply(stored[page - 1]!), network })
  })
  const shown = () => items.value.map(({ id, title }) => `${id} ${title ?? ''}`.trim())

  // Each row holds the page, what shows from the stored copy, and what shows after the answer. On
  // page two, 5 takes the place of 4 because the fresh ids replace the stored ones.
  for (const [page, before, after] of [
    [1, ['1 old', '2'], ['1 new', '2']],
    [2, ['1 new', '2', '3 old', '4'], ['1 new', '2', '3 new', '5']],
  ] as const) {
    const loading = fetchPage(page)
    await expect.poll(shown).toEqual(before)
    answer()
    await loading
    expect(shown()).toEqual(after)
  }

  // 3 is already on page two. The ids put ahead come first and duplicates are dropped, so 3, 1, 2,
  // 3, 5 becomes 3, 1, 2, 5.
  putAhead([{ id: 3, title: 'newest' }] as NewsReply[])
  expect(shown()).toEqual(['3 newest', '1 new', '2', '5'])
  news.delete(2)
  expect(shown()).toEqual(['3 newest', '1 new', '5'])
})

it('brings nothing back from a stored copy that was deleted since', async () => {
  const rows = [{ id: 11 }, { id: 12 }]
  news.insert(rows)
  news.delete(11)
  // This network promise never settles, so only the stored copy is applied and the fetch must not
  // be awaited.
  const { items, fetchPage } = useNewsPages(() =>
    Promise.resolve({ ...reply(rows), network: new Promise<CachedReply<NewsReply[]>>(() => {}) }),
  )
  void fetchPage(1)
  await expect.poll(() => items.value.map(({ id }) => id)).toEqual([12])
})
