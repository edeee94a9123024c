import type { Router } from 'vue-router'
import { errorReporter } from '@/core/notices/errorReporter'
import { authGuard } from '@/store/session/guards'
import { me } from '@/models/people/me'
import { defaultRoute } from '@/store/session/defaultRoute'
import { storedToken } from '@/store/session/root'
import { useSchoolBrandingStore } from '@/store/session/schoolBranding'
import { useBranding } from '@/store/session/useBranding'
import { userArrives } from '@/store/session/userArrives'
import { useUsersStore } from '@/store/session/users'

const patience = 2000

/** The first screen appears in the right colours and words, and to its user. */
export function prepareFirstRoute(router: Router): void {
  const branding = useSchoolBrandingStore()
  // a visitor sees the edition of the last time, that of a user is known with him
  const isKnown = !storedToken() && !new URLSearchParams(location.search).has('branding')
  const { brandingConfig, getImage } = useBranding()
  // the largest thing on the first pages of a visitor
  if (isKnown) new Image().src = getImage(brandingConfig.value.logos.logo)

  const removeGuard = router.beforeResolve(async (to, from) => {
    await userArrives(patience)
    await branding.loadStyles().catch(errorReporter.throwError)
    await useUsersStore().refreshCurrentLanguage()
    removeGuard()
    if (to.matched.some(({ meta }) => meta.isPublic)) return
    // only now it is known whether the user has given his name
    if (me.value) return authGuard(to, from)
    if (to.name !== defaultRoute().name) return defaultRoute()
  })
}
