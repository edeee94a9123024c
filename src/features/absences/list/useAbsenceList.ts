import { computed } from 'vue'
import type { AbsenceReply } from '@/api/replies/classbook'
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
  const list = usePagedList<{ uuid: string }>({
    ...source,
    async fetch(page, search) {
      const asked = moment()
      const { data, meta } = await fetch(page, search)
      if (!data) return undefined
      absences.insertOrUpdate(data.absences, asked)
      return { data: data.absences.map(({ uuid }) => ({ uuid })), ...(meta && { meta }) }
    },
  })
  return { list, rows: computed(() => absences.findAll(list.rows.value.map(({ uuid }) => uuid))) }
}
