import { computed, type WritableComputedRef } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { changeQuery } from '@/core/routing/changeQuery'
import { d } from '@/core/utils/dates'
import { same } from '@/core/utils/same'
import { analytics } from '@/native/analytics/analytics'
import type { GridView } from './pages'

/**
 * The view of a grid that lives in the address, where `timeGridQueryGuard` has put it. Hand it to the grid with
 * `v-model:view`. What the user does with it is counted under the given name.
 */
export function useGridView(name = 'timetableGrid'): WritableComputedRef<GridView> {
  const route = useRoute()
  const router = useRouter()
  return computed({
    get(before?: GridView) {
      const { viewType, daysToShow, startDate } = route.query
      // the next screen is on its way in
      if (!viewType && before) return before
      const view = {
        viewType: viewType as GridView['viewType'],
        daysToShow: Number(daysToShow),
        startDate: d.yearlong_month_date(startDate as string),
      }
      // a new object would make all who watch it work
      return same(before, view) ? before! : view
    },
    set({ viewType, daysToShow, startDate }) {
      if (viewType !== route.query['viewType']) analytics.addEvent(`${name}-dateHeader-switch-viewtype-to-${viewType}`)
      // whoever has left the day needs no way back from it
      const back = viewType === 'day' ? {} : { showBackButton: undefined }
      void changeQuery(router, { viewType, daysToShow, startDate, ...back })
    },
  })
}
