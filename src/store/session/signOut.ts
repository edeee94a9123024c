import { GeneralApi } from '@/api/GeneralApi'
import { signIn } from '@/core/http/accounts'
import { disownReplies } from '@/core/http/cacheHttp'
import { errorReporter } from '@/core/notices/errorReporter'
import { loadPage } from '@/core/routing/loadPage'
import { addressOf, replaceBy } from '@/core/routing/navigation'
import { sleep } from '@/core/utils/sleep'
import { me_id, mySchool } from '@/models/people/me'
import { emptyAllTables } from '@/models/records/records'
import { analytics } from '@/native/analytics/analytics'
import { useDeviceStore } from '../device'
import { forgetDrafts } from '../drafts'
import { listening } from '../incoming/listening'
import { stopPinging } from './keepAlivePing'
import { useRootStore } from './root'

export function pushTokenBody() {
  const { firebaseToken } = useDeviceStore()
  return firebaseToken ? { device_token: firebaseToken } : undefined
}

/** Forgets all replies of the platform. The application's own files stay, so that it still starts without a network. */
export async function deleteAllCaches(): Promise<void> {
  disownReplies()
  if (!('caches' in window)) return
  try {
    const names = (await caches.keys()).filter((name) => !/kivo-precache|static_chunks/.test(name))
    await Promise.all(names.map((name) => caches.delete(name)))
  } catch (failure) {
    errorReporter.throwError(failure)
  }
}

function LOGOUT_USER(): void {
  for (const key of ['slink', 'auth_token', 'multiple_users', 'keep_alive']) localStorage.removeItem(key)
  sessionStorage.removeItem('auth_token')
  me_id.value = null
  // the browser may keep this page for its back button
  emptyAllTables()
}

/**
 * Ends the sign-in here, without a word to the platform, and always by loading a page afresh: the one that the platform
 * names, else the sign-in of the user's school.
 */
export async function logoutClearCache(redirectUri?: string): Promise<void> {
  stopPinging()
  await deleteAllCaches()
  const [userId, slink] = [me_id.value, mySchool.value?.slink]
  const address = slink ? addressOf({ name: 'login-sign-in', params: { slink } }) : '/'
  const root = useRootStore()
  // what is still refused with it must not end the sign-in once more
  if (root.authToken) signIn.endedTokens.add(root.authToken)
  root.SET_AUTH_TOKEN({ authToken: null })
  LOGOUT_USER()
  listening.leaveGlobal(userId)

  if (redirectUri) return loadPage(redirectUri)
  // a guard that waits for the platform must not hold the user back
  await Promise.race([replaceBy(address).catch((failure: unknown) => errorReporter.throwError(failure)), sleep(2000)])
  await sleep(100)
  loadPage(address, { replace: true })
}

/** Signs out on the platform first: while that fails, the user is still signed in. */
export async function logout(): Promise<void> {
  const { data } = await GeneralApi.postLogout(pushTokenBody())
  forgetDrafts()
  await logoutClearCache(data?.redirect_uri)
}

/** The platform has ended the sign-in by itself. */
export async function autoLogout(): Promise<void> {
  analytics.addEvent('user-auto-logout')
  await logoutClearCache()
}
