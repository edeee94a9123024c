import { watch } from 'vue'
import type { Router } from 'vue-router'
import { me } from '@/models/people/me'
import { defaultRoute } from '@/store/session/defaultRoute'
import { useSchoolBrandingStore } from '@/store/session/schoolBranding'
import { useUsersStore } from '@/store/session/users'

const patience = 2000

/** Passes as soon as the signed-in user is known, mostly from the stored copy, or nobody is expected. */
const userArrives = () =>
  new Promise<void>((passed) => {
    const users = useUsersStore()
    const timer = setTimeout(passed, patience)
    watch(
      () => Boolean(me.value) || !users.loading_self,
      (done, _, onCleanup) => {
        if (!done) return
        clearTimeout(timer)
        onCleanup(() => {})
        passed()
      },
      { immediate: true },
    )
  })

/** The first screen appears in the right colours and words, and to its user. */
export function prepareFirstRoute(router: Router): void {
  const removeGuard = router.beforeResolve(async (to) => {
    await userArrives()
    await useSchoolBrandingStore().loadStyles()
    await useUsersStore().refreshCurrentLanguage()
    removeGuard()
    if (!me.value && !to.matched.some(({ meta }) => meta.isPublic) && to.name !== defaultRoute().name)
      return defaultRoute()
  })
}
