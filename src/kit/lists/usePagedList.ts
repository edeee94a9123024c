import {
  computed,
  onScopeDispose,
  ref,
  shallowRef,
  toValue,
  watch,
  type MaybeRefOrGetter,
  type Ref,
  type ShallowRef,
} from 'vue'
import { EmptyReply } from '@/core/http/cacheHttp'
import { send } from '@/core/http/http'
import { faultOf, isRequestError, type Fault } from '@/core/http/requestError'
import { idOf } from './idOf'

/** What a server sends of a list: the rows of one page, and often how many there are. */
export interface Page<Row> {
  data?: Row[]
  meta?: { last_page?: number; total?: number } | null
}

interface Address<Row> {
  /** ends with "?" or "&"; another address is another list */
  url: MaybeRefOrGetter<string>
  /** makes a row of what the server sends */
  make?: (row: Row) => Row
}

interface Fetch<Row> {
  /** Pages count from 1. An answer without `data` changes nothing. */
  fetch: (page: number, search: string) => Promise<Page<Row> | undefined | void>
  /** what the list is about: whenever this changes, it begins anew */
  of?: () => unknown
}

interface Options {
  /** A page with more rows than this may have a next one. */
  pageSize?: number
  /** what the user looks for, when the caller keeps it too */
  search?: Ref<string>
  /** the page to begin with, when the caller keeps it too */
  page?: Ref<number>
  /** how many rows show, when the caller keeps them */
  count?: () => number
}

export interface PagedList<Row> {
  rows: ShallowRef<Row[]>
  state: Readonly<Ref<'loading' | 'ready' | 'failed'>>
  /** why it has failed */
  fault: Readonly<Ref<Fault | undefined>>
  /** There may be another page. */
  more: Readonly<Ref<boolean>>
  search: Ref<string>
  /** What the user looks for could not be loaded, and the rows are those of his last search. */
  isFormerSearch: Readonly<Ref<boolean>>
  /** the last page that was loaded */
  page: Ref<number>
  pageCount: Readonly<Ref<number>>
  /** how many rows there are in all, where the server says so */
  total: Readonly<Ref<number | undefined>>
  /** Loads anew from the first page that is shown. */
  reload: () => Promise<void>
  /** Searches at once, without waiting for the end of typing. */
  find: () => Promise<void>
  /** Adds the next page. */
  next: () => Promise<void>
  /** Shows another page in place of the present one. */
  open: (page: number) => Promise<void>
  /** Tries again what has failed. */
  retry: () => Promise<void>
}

/** A row that came in at the top pushes others to the next page, which then brings them again, as they are by now. */
function join<Row>(held: readonly Row[], page: readonly Row[]): Row[] {
  const ids = new Set(held.map(idOf))
  const again = new Map(
    page.filter((row) => idOf(row) !== undefined && ids.has(idOf(row))).map((row) => [idOf(row), row]),
  )
  return [...held.map((row) => again.get(idOf(row)) ?? row), ...page.filter((row) => !again.has(idOf(row)))]
}

/**
 * A list that comes page by page: `KivoWaterfallSearch` adds one to the other, `KivoTable` shows one at a time. It loads as
 * soon as one of them draws it. Only the answer to the latest question counts.
 */
export function usePagedList<Row>(source: (Address<Row> | Fetch<Row>) & Options): PagedList<Row> {
  const { pageSize = 0, search = ref(''), page = ref(1) } = source
  const rows = shallowRef<Row[]>([])
  const { count: countRows = () => rows.value.length } = source
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  const fault = ref<Fault>()
  const more = ref(false)
  const pageCount = ref(1)
  const total = ref<number>()
  const answered = ref(search.value)
  const hasFailed = ref(false)
  const isFormerSearch = computed(() => hasFailed.value && answered.value !== search.value)
  let first = page.value
  let pageLength = 1
  /** how many rows there were after the last answer */
  let held = 0
  let latest = 0
  let again = () => load(first, false)

  async function fetch(wanted: number): Promise<Page<Row> | undefined | void> {
    if ('fetch' in source) return source.fetch(wanted, search.value)
    const url = `${toValue(source.url)}page=${wanted}&search=${encodeURIComponent(search.value)}`
    const reply = (await send<Row[]>({ url })) as Page<Row> | undefined
    return source.make && reply?.data ? { ...reply, data: reply.data.map(source.make) } : reply
  }

  async function load(wanted: number, adds: boolean): Promise<void> {
    clearTimeout(typing)
    const mine = ++latest
    state.value = 'loading'
    more.value = false
    again = () => load(wanted, adds)
    try {
      const reply = await fetch(wanted)
      if (mine !== latest) return
      const count = reply?.meta?.last_page ?? wanted
      // the last row of the last page has gone
      if (!adds && wanted > 1 && reply?.data?.length === 0)
        return await load(Math.max(1, Math.min(count, wanted - 1)), false)
      take(reply, wanted, adds)
      state.value = 'ready'
    } catch (failure) {
      if (mine === latest) {
        state.value = 'failed'
        hasFailed.value = true
        fault.value = faultOf(failure)
      }
      if (!isRequestError(failure) && !(failure instanceof EmptyReply)) throw failure
    }
  }

  function take(reply: Page<Row> | undefined | void, wanted: number, adds: boolean) {
    page.value = wanted
    answered.value = search.value
    hasFailed.value = false
    if (!adds) first = wanted
    if (!reply?.data) return
    const { data, meta } = reply
    rows.value = adds ? join(rows.value, data) : data
    held = countRows()
    if (!adds) pageLength = data.length || 1
    // a platform that sends shorter pages than usual says how many there are
    more.value = data.length > pageSize || wanted < (meta?.last_page ?? 0)
    pageCount.value = meta?.last_page ?? wanted
    total.value = meta?.total
  }

  /** Rows that were taken out since the last answer have moved the others up, maybe to a page that was loaded before. */
  function nextPage(): number {
    const gone = Math.max(held - countRows(), 0)
    return Math.max(page.value + 1 - Math.ceil(gone / pageLength), first)
  }

  let typing: ReturnType<typeof setTimeout> | undefined
  const find = () => load(1, false)
  watch(search, () => {
    if (!latest) return
    // what shows, and what is still to come, belongs to another search
    latest++
    state.value = 'loading'
    more.value = false
    clearTimeout(typing)
    typing = setTimeout(() => void find(), 500)
  })
  onScopeDispose(() => clearTimeout(typing))

  const of = 'fetch' in source ? source.of : () => toValue(source.url)
  if (of)
    watch(of, () => {
      rows.value = []
      // nobody has drawn it yet
      if (latest) return find()
    })

  return {
    rows,
    state,
    fault,
    more,
    search,
    isFormerSearch,
    page,
    pageCount,
    total,
    find,
    reload: () => load(first, false),
    next: async () => void (more.value && (await load(nextPage(), true))),
    open: (wanted) => load(wanted, false),
    retry: () => again(),
  }
}
