import { computed, ref, shallowRef } from 'vue'
import { useRoute, useRouter, type LocationQueryRaw } from 'vue-router'
import { changeQuery } from '@/core/routing/changeQuery'
import { d, dayjs } from '@/core/utils/dates'
import { same, steadyComputed } from '@/core/utils/same'
import { mySchool } from '@/models/people/me'
import { getSchoolYearByClassbokId } from '@/models/people/schools'
import { analytics } from '@/native/analytics/analytics'
import { useClassbookEntityRoute } from '../useClassbookEntityRoute'
import { chipsOf, CLASSBOOK_FILTER_IDS, readFilters, type ClassbookFilters, type ListKind } from './classbookFilters'

const { all, custom } = CLASSBOOK_FILTER_IDS

export type FilterState = ReturnType<typeof useClassbookFilters>

/**
 * The filters of a list of the class book. They stand in the address, so a reload or a link brings them again. Their
 * window edits a copy, which counts only when it is accepted. A list may be narrowed without them, too.
 */
export function useClassbookFilters(kind: ListKind, isNarrowed = () => false) {
  const route = useRoute()
  const router = useRouter()
  const { classbookId } = useClassbookEntityRoute()

  /** the school year of the class book */
  const defaultDate = computed(() => {
    const year = mySchool.value && getSchoolYearByClassbokId(mySchool.value, classbookId.value)
    if (!year) return { begins_at: d.timestamp(), ends_at: d.timestamp(dayjs().add(1, 'day')) }
    return {
      begins_at: d.timestamp(dayjs(year.begins_at).startOf('day')),
      ends_at: d.timestamp(dayjs(year.ends_at).endOf('day')),
    }
  })
  const filters = steadyComputed<ClassbookFilters>((before = {}) =>
    // on the way out, the address is another screen's
    route.params['classbook'] ? readFilters(route.query) : before,
  )
  const offers = shallowRef<Readonly<Record<string, unknown>>>({})
  const chips = computed(() => chipsOf(kind, offers.value))

  const isOpen = ref(false)
  const draft = ref<ClassbookFilters>({})
  const chosen = computed(() => (isOpen.value || isNarrowed() ? custom : (filters.value.filters ?? all)))

  /** Nothing of what was set before stays, but for the list in the left column. */
  function write(next: ClassbookFilters): Promise<void> {
    isOpen.value = false
    const others = Object.keys(route.query).filter((key) => key !== 'entity')
    const none = Object.fromEntries(others.map((key) => [key, undefined]))
    return changeQuery(router, { ...none, ...next } as LocationQueryRaw)
  }

  return {
    kind,
    defaultDate,
    /** as the address has them */
    filters,
    chips,
    chosen,
    /** the window, and what is set in it */
    isOpen,
    draft,
    /** The last reply says which chips the list may have. */
    offer(given?: Readonly<Record<string, unknown>>) {
      if (given && !same(given, offers.value)) offers.value = given
    },
    choose(chip: string) {
      if (chip !== custom) return void write({ filters: chip })
      draft.value = { ...defaultDate.value, ...filters.value }
      isOpen.value = true
    },
    accept(wanted: ClassbookFilters = draft.value) {
      const next = { ...wanted, filters: custom }
      if (!same(next, filters.value)) analytics.addEvent(`${String(route.name)}-${custom}-filter`)
      return write(next)
    },
    reset: () => write({ filters: all }),
  }
}
