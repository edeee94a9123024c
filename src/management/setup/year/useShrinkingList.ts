import { usePagedList, type Page, type PagedList } from '@/kit/lists/usePagedList'

interface Numbered<Row> {
  data?: Row[]
  meta?: (Page<Row>['meta'] & { per_page?: number }) | null
}

/**
 * A list whose rows leave the platform's pages as soon as they are settled, while they still show here. The next page is
 * counted by those that the platform still has: the one after the last would skip as many as were settled.
 */
export function useShrinkingList<Row>(source: {
  fetch: (page: number, search: string) => Promise<Numbered<Row>>
  /** whether the platform still has it */
  isOpen: (row: Row) => boolean
  /** what tells it from others; one that they share is enough */
  idsOf: (row: Row) => (string | number)[]
}): PagedList<Row> {
  let perPage = 0
  const list: PagedList<Row> = usePagedList<Row>({
    fetch: async (page, search) => {
      const held = page === 1 ? [] : list.rows.value
      const ids = new Set(held.flatMap(source.idsOf))
      let wanted = held.length && perPage ? Math.floor(held.filter(source.isOpen).length / perPage) + 1 : page
      for (;;) {
        const reply = await source.fetch(wanted++, search)
        perPage = reply.meta?.per_page ?? (page === 1 ? (reply.data?.length ?? 0) : perPage)
        const data = reply.data?.filter((row) => !source.idsOf(row).some((id) => ids.has(id)))
        // others may have joined the pages before, and filled this one with rows that are known
        const isLast = !reply.data?.length || wanted > (reply.meta?.last_page ?? Infinity)
        if (data?.length || isLast) return { ...reply, data }
      }
    },
  })
  return list
}
