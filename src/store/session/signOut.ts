import { GeneralApi } from '@/api/GeneralApi'
import { signIn } from '@/core/http/accounts'
import { disownReplies } from '@/core/http/cacheHttp'
import type { CallOptions } from '@/core/http/http'
import { isRefused } from '@/core/http/requestError'
import { errorReporter } from '@/core/notices/errorReporter'
import { loadPage } from '@/core/routing/loadPage'
import { addressOf, replaceBy } from '@/core/routing/navigation'
import { sleep } from '@/core/utils/sleep'
import { me_id, mySchool } from '@/models/people/me'
import { emptyAllTables } from '@/models/records/records'
import { analytics } from '@/native/analytics/analytics'
import { forgetAnswers } from '@/native/worker/register'
import { useDeviceStore } from '../device'
import { forgetDrafts } from '../drafts'
import { listening } from '../incoming/listening'
import { allSent, forgetUnsent, keepUnsent } from '../unsent'
import { stopPinging } from './keepAlivePing'
import { storedToken, useRootStore } from './root'
import { endedBy, endingKey, forgetLeaving, noteLeaving, tellWindows, type EndedBy, type Ending } from './windows'

function pushTokenBody() {
  const { firebaseToken } = useDeviceStore()
  return firebaseToken ? { device_token: firebaseToken } : undefined
}

/** Forgets all replies of the platform. The application's own files stay, so that it still starts without a network. */
export async function deleteAllCaches(): Promise<void> {
  disownReplies()
  if (!('caches' in window)) return
  try {
    // first, or the worker would go on to store what it is still asking for
    await forgetAnswers()
    const names = (await caches.keys()).filter((name) => !/kivo-precache|static_chunks/.test(name))
    await Promise.all(names.map((name) => caches.delete(name)))
  } catch (failure) {
    errorReporter.throwError(failure)
  }
}

/** What somebody has written and not sent goes with him, unless the platform has sent him away in the middle of it. */
export function settleTexts(userId: number | null, by: EndedBy): void {
  if (by !== 'user') return keepUnsent(userId)
  forgetDrafts(userId)
  if (userId === me_id.value) forgetUnsent()
}

/** Right before the next page loads, or this one would write both anew: whom the counting counts, and where he was. */
export function forgetVisits(): void {
  analytics.stopTracking()
  // the router notes places for as long as it restores them
  history.scrollRestoration = 'auto'
  sessionStorage.removeItem('vue-router:scroll')
}

/** No request may go in this name any more, and what is still refused must not end the sign-in once more. */
export function retireToken(): void {
  const { authToken } = useRootStore()
  if (authToken) signIn.endedTokens.add(authToken)
}

/** Short link of the school that was left. Two endings can meet, and the second one finds nothing of it. */
let leftSchool: string | undefined

interface Leaving extends Partial<Ending> {
  redirectUri?: string
}

/**
 * Ends the sign-in in this window, without a word to the platform, and always by loading a page afresh: the one that the
 * platform names, else the sign-in of the user's school. Another window may have gone on as somebody else, who stays
 * signed in.
 */
export async function leaveWindow({ by = 'user', redirectUri, ...ending }: Leaving): Promise<void> {
  stopPinging()
  const root = useRootStore()
  const userId = me_id.value
  const isLast = root.isActive() || !storedToken()
  const wasSignedIn = Boolean(root.authToken)
  const slink = (leftSchool = mySchool.value?.slink ?? ending.slink ?? leftSchool)
  settleTexts(userId, by)
  await deleteAllCaches()
  const address = slink && isLast ? addressOf({ name: 'login-sign-in', params: { slink } }) : '/'
  retireToken()
  root.setToken({ authToken: null })
  if (isLast) for (const key of ['slink', 'multiple_users', 'keep_alive']) localStorage.removeItem(key)
  me_id.value = null
  // the browser may keep this page for its back button
  emptyAllTables()
  listening.leaveGlobal(userId)

  // who goes on as another account need not sign in again
  if (by === 'user') sessionStorage.removeItem(endingKey)
  else if (isLast && wasSignedIn) sessionStorage.setItem(endingKey, by)
  if (redirectUri) {
    settleTexts(userId, by)
    forgetVisits()
    return loadPage(redirectUri)
  }
  // a guard that waits for the platform must not hold the user back
  if (isLast)
    await Promise.race([replaceBy(address).catch((failure: unknown) => errorReporter.throwError(failure)), sleep(2000)])
  await sleep(100)
  // what was written or sent until the screen closed
  settleTexts(userId, by)
  forgetVisits()
  loadPage(address, { replace: true })
}

/** The same for all windows that show this user. */
export async function logoutClearCache(leaving: Leaving = {}): Promise<void> {
  const { owner } = useRootStore()
  const ending = { by: leaving.by ?? 'user', slink: mySchool.value?.slink }
  const left = leaveWindow(leaving)
  tellWindows(owner, ending)
  await left
}

/** Ends a sign-in on the platform, as its user wants. */
export async function endSignIn(uuid: string | null | undefined, options?: CallOptions) {
  if (uuid) noteLeaving(uuid)
  try {
    const reply = await GeneralApi.postLogout(pushTokenBody(), options)
    forgetLeaving()
    return reply
  } catch (failure) {
    if (isRefused(failure)) forgetLeaving()
    throw failure
  }
}

/** Signs out on the platform first: while that fails, the user is still signed in. */
export async function logout(by: EndedBy = 'user'): Promise<void> {
  await allSent()
  const isWanted = by === 'user'
  // what goes wrong with a sign-out that nobody asked for would only puzzle him
  const { data } = await endSignIn(isWanted ? useRootStore().owner : null, { showMessages: isWanted })
  await logoutClearCache({ by, redirectUri: data?.redirect_uri })
}

/** The platform knows the sign-in no more. */
export async function autoLogout(): Promise<void> {
  analytics.addEvent('user-auto-logout')
  await logoutClearCache({ by: endedBy(useRootStore().owner) })
}
