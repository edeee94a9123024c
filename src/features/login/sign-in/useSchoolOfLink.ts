import { computed, onScopeDispose, ref } from 'vue'
import { useRouter } from 'vue-router'
import { GeneralApi } from '@/api/GeneralApi'
import { waitFor } from '@/core/utils/wait'
import { useRootStore } from '@/store/session/root'

/** The school whose short link is in use, loaded unless it is known. */
export function useSchoolOfLink() {
  const [root, router] = [useRootStore(), useRouter()]
  const school = computed(() => (root.school && root.school.slink === root.slink ? root.school : null))
  const hasFailed = ref(false)
  let isLeft = false
  onScopeDispose(() => (isLeft = true))

  async function load() {
    const { slink } = root
    if (!slink) return void router.replace({ name: 'login-select-school' })
    if (school.value) return
    hasFailed.value = false
    try {
      const { data } = await waitFor('fetch-school', () => GeneralApi.getFindSchools({ params: { slink } }))
      if (isLeft) return
      if (!data) return void router.replace({ name: 'login-select-school' })
      // somebody has typed the address with capitals
      root.slink = data.slink
      root.SET_SCHOOL(data)
    } catch {
      hasFailed.value = true
    }
  }
  void load()

  return { school, hasFailed, load }
}
