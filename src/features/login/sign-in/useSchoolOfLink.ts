/*
 * Keeps the school in the root store in step with the short link there. When the link has no
 * matching school, it is looked up and entered, and a missing link or an unknown school leads to
 * the selection page.
 */
import { computed } from 'vue'
import { useRouter } from 'vue-router'
import { useLoad } from '@/core/http/useLoad'
import { stillHere } from '@/core/routing/navigation'
import { findSchool } from '@/store/session/findSchool'
import { useRootStore } from '@/store/session/root'

/** The school whose short link is in use, loaded unless it is known. */
export function useSchoolOfLink() {
  const root = useRootStore()
  const router = useRouter()
  // A school left over from another link counts as unknown.
  const school = computed(() => (root.school && root.school.slink === root.slink ? root.school : null))
  const chooseOther = () => router.replace({ name: 'login-select-school' })

  const { failed, load } = useLoad(
    () => root.slink,
    async (slink) => {
      if (!slink) return void (await chooseOther())
      if (school.value) return
      // Taken before the request, so that a late answer neither redirects nor enters a school once
      // the visitor has moved on.
      const isHere = stillHere()
      const { data } = await findSchool(slink)
      if (!isHere()) return
      if (!data) return void (await chooseOther())
      // somebody has typed the address with capitals
      root.slink = data.slink
      root.enterSchool(data)
    },
  )

  return { school, failed, load }
}
