import { computed } from 'vue'
import { send } from '@/core/http/http'
import { settings } from '@/core/settings/settings'
import { usePagedList, type Page } from '@/kit/lists/usePagedList'
import { moment, type Records } from '@/models/records/records'
import { paramsOf } from './filters/classbookFilters'
import type { FilterState } from './filters/useClassbookFilters'

interface Listed {
  id: number
}

export interface ClassbookPage<Row> extends Page<Row> {
  /** which chips the list may have */
  filters?: Record<string, unknown>
}

/** One page of a list of the class book, as its filters want it. */
export const fetchItems = <Row>(
  url: string,
  { kind, filters }: FilterState,
  params: { page?: number; limit?: number },
) =>
  send<Row[]>({
    url,
    params: { ...paramsOf(kind, filters.value), limit: 10, ...params },
    timeout: settings.classbookTimeout,
  }) as Promise<ClassbookPage<Row>>

/** A list of what the class book has of one class, course or person, or of all. Its rows live in the records. */
export function useClassbookList<Row extends Listed>(url: () => string, state: FilterState, records: Records<Row>) {
  const list = usePagedList<Listed>({
    async fetch(page) {
      const asked = moment()
      const reply = await fetchItems<Row>(url(), state, { page })
      state.offer(reply.filters)
      records.insertOrUpdate(reply.data ?? [], asked)
      return reply
    },
    of: () => JSON.stringify([url(), state.filters.value]),
  })
  const rows = computed(() => records.findAll(list.rows.value.map(({ id }) => id)))
  return { list, rows }
}
