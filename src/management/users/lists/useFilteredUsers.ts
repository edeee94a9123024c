/*
 * Keeps the search text, the page and three filters of an account list in refs that start from the
 * query of the route. Each fetch writes them back into the query and asks for the list with the
 * same values. The options to filter by come with the replies and become pairs of value and label
 * for the page.
 */
import { computed, ref, shallowRef } from 'vue'
import { useRoute, useRouter, type LocationQueryValue } from 'vue-router'
import type { AccountFilters, AccountRow } from '@/api/replies/management'
import { SchoolApi } from '@/api/SchoolApi'
import { changeQuery } from '@/core/routing/changeQuery'
import { textFor } from '@/core/text/texts'
import { usePagedList } from '@/kit/lists/usePagedList'

/**
 * A key of the query may be absent, single or repeated: absent or null gives [], 'a' gives ['a'],
 * and nulls within a repeated key are dropped.
 */
const texts = (value: LocationQueryValue | LocationQueryValue[] | undefined) =>
  [value ?? []].flat().filter((text) => text !== null)

const unlessEmpty = <Value>(values: Value[]) => (values.length ? values : undefined)

/** The accounts of a school. Search, filters and page stand in the address, so that the way back finds them again. */
export function useFilteredUsers(schoolUuid: string) {
  const { query } = useRoute()
  const router = useRouter()
  const search = ref(texts(query['search'])[0] ?? '')
  // A page that is missing, zero or no number begins at 1.
  const page = ref(Number(query['page']) || 1)
  // the options have numbers
  const selectedRoles = ref(texts(query['roles']).map(Number))
  const selectedGrades = ref(texts(query['grades']).map(Number))
  const selectedStates = ref(texts(query['states']))

  // Undefined until a reply has come. Later replies replace it only as long as it has no
  // departments.
  const filters = shallowRef<AccountFilters>()
  const named = (options: { id: number; name: string }[] = []) =>
    options.map(({ id, name }) => ({ value: id, label: name }))

  // Joined as the request takes them: roles [1, 3] become '1,3', and no choice becomes an empty
  // string.
  const chosen = computed(() => ({
    departments: selectedRoles.value.join(','),
    grades: selectedGrades.value.join(','),
    states: selectedStates.value.join(','),
  }))
  const list = usePagedList<AccountRow>({
    search,
    page,
    of: () => chosen.value,
    async fetch(wanted, text) {
      void changeQuery(router, {
        search: text || undefined,
        roles: unlessEmpty(selectedRoles.value),
        grades: unlessEmpty(selectedGrades.value),
        states: unlessEmpty(selectedStates.value),
        page: wanted > 1 ? wanted : undefined,
      })
      const asked = { page: wanted, search: text, 'order-by': '', 'order-dir': 'asc', ...chosen.value }
      const reply = await SchoolApi.getUsers(schoolUuid, asked)
      // they stay as they are while somebody ticks them
      if (!filters.value?.departments.length) filters.value = reply.filters ?? undefined
      return reply
    },
  })
  return {
    list,
    selectedRoles,
    selectedGrades,
    selectedStates,
    roles: computed(() => named(filters.value?.departments)),
    grades: computed(() => named(filters.value?.grades)),
    states: computed(() =>
      (filters.value?.states ?? []).map((state) => ({
        value: state,
        label: textFor(`management.users.filters.${state}`),
      })),
    ),
  }
}
