import { watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { changeQuery } from '@/core/routing/changeQuery'
import { CLASSBOOK_FILTER_IDS } from '@/features/classbook/shared/filters/classbookFilters'
import type { FilterState } from '@/features/classbook/shared/filters/useClassbookFilters'

const key = 'kivo-category-filter'

/** The address says whether the window of the filters is open, so a reload opens it again. */
export function useFilterAddress({ isOpen, choose }: Pick<FilterState, 'isOpen' | 'choose'>): void {
  const [route, router] = [useRoute(), useRouter()]
  watch(
    () => Boolean(route.query[key]),
    (wanted) => {
      if (!wanted) isOpen.value = false
      else if (!isOpen.value) choose(CLASSBOOK_FILTER_IDS.custom)
    },
    { immediate: true },
  )
  watch(isOpen, (open) => void changeQuery(router, { [key]: open ? 'true' : undefined }))
}
