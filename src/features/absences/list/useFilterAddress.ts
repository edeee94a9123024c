import { computed, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { changeQuery } from '@/core/routing/changeQuery'
import { CLASSBOOK_FILTER_IDS } from '@/features/classbook/shared/filters/classbookFilters'
import type { FilterState } from '@/features/classbook/shared/filters/useClassbookFilters'

const key = 'kivo-category-filter'
const reasonsKey = 'absence-cat-selection'

/** The address says whether the window of the filters is open, so a reload opens it again. */
export function useFilterAddress({ isOpen, choose }: Pick<FilterState, 'isOpen' | 'choose'>): void {
  const route = useRoute()
  const router = useRouter()
  watch(
    () => Boolean(route.query[key]),
    (wanted) => {
      if (!wanted) isOpen.value = false
      else if (!isOpen.value) choose(CLASSBOOK_FILTER_IDS.custom)
    },
    { immediate: true },
  )
  // it begins with what is chosen, not with the choice
  const change = (open: boolean) =>
    void changeQuery(router, { [key]: open ? 'true' : undefined, [reasonsKey]: undefined })
  watch(isOpen, change)
  if (route.query[reasonsKey]) change(isOpen.value)
}

/** Whether the reasons are being chosen in that window. */
export function useReasonsAddress() {
  const route = useRoute()
  const router = useRouter()
  return computed({
    get: () => Boolean(route.query[reasonsKey]),
    set: (open) => void changeQuery(router, { [reasonsKey]: open ? 'true' : undefined }),
  })
}
