import { computed, shallowRef } from 'vue'
import type { NewsReply } from '@/api/replies/news'
import type { CachedReply } from '@/core/http/cacheHttp'
import { news } from '@/models/news/news'
import { applyCached } from '@/models/records/applyCached'

const idsOf = (items: readonly NewsReply[]) => items.map(({ id }) => id)

/** A list of news that comes page by page: at first as it was stored, then as it is. */
export function useNewsPages(request: (page: number) => Promise<CachedReply<NewsReply[]>>) {
  const pages = shallowRef<number[][]>([])
  const ahead = shallowRef<number[]>([])
  const items = computed(() => news.findAll([...new Set([...ahead.value, ...pages.value.flat()])]))

  const fetchPage = (page: number) =>
    applyCached(request(page), true, (rows, asked, fresh) => {
      if (!fresh && pages.value[page - 1]) return
      // what was loaded or deleted since is newer than a stored copy
      news.insertOrUpdate(fresh ? rows : rows.filter((row) => !news.changedSince(row, 0)), asked)
      pages.value = [...pages.value.slice(0, page - 1), idsOf(rows)]
      if (fresh && page === 1) ahead.value = []
    })

  /** Shows these before all others until the first page is loaded again. */
  function putAhead(rows: NewsReply[], asked?: number) {
    news.insertOrUpdate(rows, asked)
    ahead.value = [...new Set([...idsOf(rows), ...ahead.value])]
  }

  return { items, fetchPage, putAhead }
}
