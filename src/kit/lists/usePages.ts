/*
 * Holds a list of rows that grows page by page, together with the page number, the state of
 * loading and failing, and whether more may follow. `load` sets this state, awaits the fetch and
 * passes the rows to `take`, which replaces or extends the list through `hold`; `hold` also tells
 * the caller through `changed`. A counter of fresh loads lets an overtaken answer be dropped.
 */
import { computed, ref, shallowRef } from 'vue'
import { waitFor } from '@/core/utils/wait'

export interface Page<Row> {
  data?: Row[]
}

interface Source<Row> {
  fetch: (page: number) => Promise<Page<Row> | undefined | void>
  /** a page with more rows than this may have a next one */
  pageSize: () => number
  changed: (rows: Row[]) => void
}

type Load = 'fresh' | 'next' | 'refresh'
const idOf = (row: unknown) => (row as { id?: unknown }).id

/** Rows that come page by page. */
export function usePages<Row>({ fetch, pageSize, changed }: Source<Row>) {
  const rows = shallowRef<Row[]>([])
  const page = ref(1)
  const blocked = ref(true)
  const loading = ref(false)
  const failed = ref(false)
  /** An answer of before the latest fresh load belongs to another search. */
  let searches = 0

  function hold(held: Row[]) {
    rows.value = held
    changed(held)
  }

  async function load(kind: Load): Promise<void> {
    // A failed load leaves `blocked` set, so `failed` must open the way for another attempt;
    // `page` was put back, and the same page is asked for again.
    if (kind === 'next' && blocked.value && !failed.value) return
    if (kind === 'refresh' && loading.value) return
    const search = kind === 'fresh' ? ++searches : searches
    const before = page.value
    page.value = { fresh: 1, next: before + 1, refresh: before }[kind]
    loading.value = kind !== 'refresh'
    blocked.value = true
    failed.value = false

    const [answer] = await Promise.allSettled([waitFor('fetch-waterfall-items', async () => fetch(page.value))])
    // The flags stay untouched here, since they belong to the newer load by now.
    if (search !== searches) return
    if (answer.status === 'rejected') {
      failed.value = true
      if (kind === 'next') page.value = before
    }
    const found = answer.status === 'fulfilled' ? answer.value?.data : undefined
    // With a page size of 20, 21 rows let the next page load, while 20 rows or no data end the
    // list.
    blocked.value = !found || found.length <= pageSize()
    if (found) take(found, kind)
    loading.value = false
  }

  function take(found: Row[], kind: Load) {
    if (kind === 'fresh') return hold(found)
    if (kind === 'next') return hold([...rows.value, ...found])
    if (found.length === rows.value.length) return
    // A refresh only appends rows with an unknown id; it neither replaces nor removes what is
    // held.
    const held = new Set(rows.value.map(idOf))
    hold([...rows.value, ...found.filter((row) => !held.has(idOf(row)))])
  }

  return { rows, loading, failed, hold, load, page, more: computed(() => !blocked.value) }
}
