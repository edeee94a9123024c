import { computed } from 'vue'
import type { AbsenceReply } from '@/api/replies/classbook'
import { ifPossible } from '@/core/http/attempt'
import { usePagedList, type Page } from '@/kit/lists/usePagedList'
import { absences } from '@/models/classbook/absences'
import { moment } from '@/models/records/records'

interface Source {
  fetch: (page: number, search: string) => Promise<{ data?: { absences: AbsenceReply[] }; meta?: Page<never>['meta'] }>
  of: () => unknown
  pageSize?: number
}

/** A paged list of absences. Its rows live in the records. */
export function useAbsenceList({ fetch, ...source }: Source) {
  async function fetchPage(page: number, search: string) {
    const asked = moment()
    const { data, meta } = await fetch(page, search)
    if (!data) return undefined
    absences.insertOrUpdate(data.absences, asked)
    return { data: data.absences.map(({ uuid }) => ({ uuid })), ...(meta && { meta }) }
  }
  const list = usePagedList<{ uuid: string }>({ ...source, fetch: fetchPage })

  /** As many rows as there are now. */
  async function fetchShown(search: string): Promise<{ uuids: Set<string>; page: number }> {
    const uuids = new Set<string>()
    for (let page = 1; ; page++) {
      const rows = (await fetchPage(page, search))?.data ?? []
      for (const { uuid } of rows) uuids.add(uuid)
      // a list that was complete stays so when it has grown
      const isEnough = list.more.value && uuids.size >= list.rows.value.length
      if (isEnough || rows.length <= (source.pageSize ?? 0)) return { uuids, page }
    }
  }
  /** Loads anew what shows. Whoever works through a long list stays where he is. */
  async function refresh(): Promise<void> {
    const about = () => JSON.stringify([source.of(), list.search.value])
    const before = about()
    const shown = await ifPossible(() => fetchShown(list.search.value))
    if (about() !== before) return
    if (!shown) return list.reload()
    list.rows.value = [...shown.uuids].map((uuid) => ({ uuid }))
    list.page.value = shown.page
  }
  return { list, rows: computed(() => absences.findAll(list.rows.value.map(({ uuid }) => uuid))), refresh }
}
