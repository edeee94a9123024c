import type { Middleware } from '@/core/routing/middleware'
import { me } from '@/models/people/me'
import { useRootStore } from './root'
import { DEFAULT_BRANDING, useSchoolBrandingStore } from './schoolBranding'

export const currentToken = () => {
  const root = useRootStore()
  return root.authToken || root.loadAuthToken()
}

/** Everything behind the sign-in. */
export const authGuard: Middleware = (to) => {
  const token = currentToken()
  const isIncomplete = me.value && !(me.value.sex && me.value.firstname && me.value.lastname)
  if (isIncomplete) return to.name === 'fill-user-details' ? undefined : { name: 'fill-user-details' }
  if (token || to.name === 'login-start') return
  const branding = to.query['branding'] ?? useSchoolBrandingStore().getBranding
  return { name: 'login-start', query: { branding } }
}

/** Takes the edition from the first address of a visit, as in `/?branding=yax`. The router asks it for every page. */
export const brandingQueryGuard: Middleware = (to, from) => {
  if (from.matched.length || !to.meta.isPublic || currentToken()) return
  const editions = useSchoolBrandingStore()
  if (to.path === '/' && !Object.keys(to.query).length) return editions.setBranding({ app_branding: DEFAULT_BRANDING })

  const { branding, ...query } = to.query
  if (typeof branding !== 'string' || !branding) return
  const key = branding.toUpperCase()
  editions.setBranding({ app_branding: key })
  // an address that a guard has made stays as it is
  if (to.name && !to.redirectedFrom)
    return { name: to.name, params: to.params, query: { ...query, [key]: 'true' }, hash: to.hash }
}
