import { computed } from 'vue'
import { ClassbookApi, type ClassbookEntityType } from '@/api/ClassbookApi'
import type { ClassbookEntity } from '@/api/replies/classbook'
import { t } from '@/core/text/texts'
import { usePagedList } from '@/kit/lists/usePagedList'
import { me, me_id } from '@/models/people/me'

interface Group {
  title: string
  /** The signed-in teacher is in it himself. */
  isMine: boolean
  rows: ClassbookEntity[]
}

/** In groups as the platform names them, in the order in which they come. */
function grouped(rows: readonly ClassbookEntity[], kind: ClassbookEntityType): Group[] {
  const groups = new Map<string, ClassbookEntity[]>()
  for (const row of rows) {
    const key = (kind !== 'grades' && row.meta['group-key']) || ''
    const group = groups.get(key)
    if (group) group.push(row)
    else groups.set(key, [row])
  }
  const without = kind === 'courses' ? t('classbook.overview.no_class') : ''
  const holdsMe = (members: ClassbookEntity[]) =>
    kind === 'users' && Boolean(me.value?.shortcut) && members.some(({ id }) => id === me_id.value)
  return [...groups].map(([key, members]) => ({ title: key || without, isMine: holdsMe(members), rows: members }))
}

/** The classes, courses or people of a class book, page by page. */
export function useEntities(of: () => { classbook: string; kind: ClassbookEntityType }) {
  const list = usePagedList({
    async fetch(page, search) {
      const { classbook, kind } = of()
      const { data } = await ClassbookApi.getEntriesByClassbookIdByEntityPaginatedSearch(classbook, kind, page, search)
      return { data: data[kind] ?? [], meta: { total: data.meta?.total_count } }
    },
    of: () => Object.values(of()).join('/'),
  })
  return { list, groups: computed(() => grouped(list.rows.value, of().kind)) }
}
