import { stringifyQuery, type NavigationGuard, type RouteLocationNormalized } from 'vue-router'
import { loadPage } from '@/core/routing/loadPage'
import { settings } from '@/core/settings/settings'
import { DEFAULT_BRANDING } from '@/store/session/schoolBranding'

/** Values that an address of ours hands to the service that signs in for others. */
const picked = ({ query }: RouteLocationNormalized, names: readonly string[]) =>
  names
    .filter((name) => typeof query[name] === 'string' && query[name])
    .map((name) => `${name}=${encodeURIComponent(String(query[name]))}`)
    .join('&')

export const toIdentityService: NavigationGuard = (to) => {
  loadPage(`${settings.idmUrl}${to.path.replace(/^\/idp/, '')}?${picked(to, ['client_id', 'redirect_uri', 'state'])}`)
  return false
}

const answers = ['code', 'state', 'error', 'error_description', 'code_challenge']

/** The answer of a timetable provider goes on to the service; whoever comes without one gets to the start page. */
export const timetableProviderAuthReturn: NavigationGuard = (to) => {
  const isAnswer = answers.some((name) => [to.query[name]].flat().some(Boolean))
  if (isAnswer) loadPage(`${settings.idmUrl}/api/auth/return?${stringifyQuery(to.query)}`)
  return { path: '/', query: { branding: 'VIRMO' } }
}

/** Whose privacy statement it is shows in the address. */
export const brandingIntoQuery: NavigationGuard = ({ query, params }) => {
  if (!query['branding'])
    return { path: '/data-protection', query: { branding: params['branding'] || DEFAULT_BRANDING } }
}
