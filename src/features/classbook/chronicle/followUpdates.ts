import { watch } from 'vue'
import type { PagedList } from '@/kit/lists/usePagedList'

const pageSize = 10

/**
 * What is complete now is missing in the pages that are still to come: those behind it move up. So the last pages are
 * asked for once more, before the next one. Rows that show already come only once.
 */
export function followUpdates(list: PagedList<{ id: number }>) {
  const completed = new Set<number>()
  let loaded = list.page.value
  const stepBack = () => (list.page.value = Math.max(0, loaded - Math.ceil(completed.size / pageSize)))

  watch(
    list.state,
    (state) => {
      if (state === 'loading') completed.clear()
      else if (state === 'ready') {
        loaded = list.page.value
        stepBack()
      }
    },
    { flush: 'sync' },
  )
  return (id: number) => {
    completed.add(id)
    if (list.state.value === 'ready') stepBack()
  }
}
