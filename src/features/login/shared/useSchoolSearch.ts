/*
 * Turns what somebody types into a list of schools and the state of the search. `findSoon` waits
 * for a pause and then calls `find`, which cleans the keyword, puts it into the address, asks one
 * of two sources and fills the refs. Requests may overlap, so `latest` decides whose answer still
 * counts. It must be called in a component's setup, since it injects the router and ends with the
 * scope.
 */
import { onScopeDispose, ref, shallowRef } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { GeneralApi } from '@/api/GeneralApi'
import { LeadsApi } from '@/api/LeadsApi'
import type { SchoolReply } from '@/api/replies/people'
import { schools as records } from '@/models/people/schools'
import { useSchoolBrandingStore } from '@/store/session/schoolBranding'

/** A school as the search finds it. Without `has_kivo` it is on the platform. */
export interface SchoolEntry
  extends
    Pick<SchoolReply, 'uuid' | 'name' | 'slink'>,
    Partial<Pick<SchoolReply, 'id' | 'city' | 'is_beta' | 'is_partner' | 'app_branding'>> {
  has_kivo?: boolean
}

const minLength = 3
const typingPause = 500

/** Finds schools while somebody types. The keyword stands in the address, so that the way back finds them again. */
export function useSchoolSearch(source: () => 'leads' | 'schools') {
  const route = useRoute()
  const router = useRouter()
  const schools = shallowRef<readonly SchoolEntry[]>([])
  const isLoading = ref(false)
  const searchTriggered = ref(false)
  const hasFailed = ref(false)
  let latest = ''
  let timer: ReturnType<typeof setTimeout>

  async function ask(keyword: string): Promise<SchoolEntry[]> {
    if (source() === 'schools') return (await GeneralApi.getFindSchools({ params: { keyword } })).data
    const { queries } = useSchoolBrandingStore().getBrandingConfig.search
    return (await LeadsApi.getLeads({ params: { search: keyword, ...queries } })).data
  }

  async function find(value: string) {
    // A search by Enter also cancels the one that waits for the pause, which would otherwise ask
    // again.
    clearTimeout(timer)
    const keyword = value.trim()
    // Set before the length is checked, so that a short or empty keyword also outdates answers
    // under way.
    latest = keyword
    hasFailed.value = false
    if (keyword.length < minLength) {
      schools.value = []
      isLoading.value = false
      // Never turns the flag on: after a search "go" keeps it, and an empty field resets it.
      searchTriggered.value &&= keyword !== ''
      return
    }
    isLoading.value = true
    // Replacing adds no history entry per keyword. A keyword that came from the address needs no
    // navigation.
    if (route.query['keyword'] !== keyword) void router.replace({ query: { keyword }, params: route.params })
    try {
      const found = await ask(keyword)
      if (keyword !== latest) return
      // what is not on the platform is numbered by itself
      records.insertOrUpdate(
        found.flatMap(({ has_kivo, id, ...school }) => (has_kivo !== false && id ? { id, ...school } : [])),
      )
      schools.value = found
      searchTriggered.value = true
    } catch {
      hasFailed.value = keyword === latest
    } finally {
      // An outdated answer must not end the loading state while a newer request runs.
      if (keyword === latest) isLoading.value = false
    }
  }

  function findSoon(value: string) {
    clearTimeout(timer)
    timer = setTimeout(() => void find(value), typingPause)
  }
  onScopeDispose(() => {
    clearTimeout(timer)
    // A keyword that was sent has at least three characters, so no answer under way matches this
    // any more.
    latest = ''
  })

  return { schools, isLoading, searchTriggered, hasFailed, find, findSoon }
}
