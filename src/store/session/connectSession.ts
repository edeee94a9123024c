/*
 * Joins the session stores to the layers that may not import them: the router, the HTTP client,
 * the other windows and the phone. Those get callbacks that read the stores at the moment of the
 * call, so they follow a change of account without being connected again. The child registration
 * guard is added to the same router.
 */
import type { Router } from 'vue-router'
import { connectSignIn, type Account } from '@/core/http/accounts'
import { connectVibration } from '@/core/http/messages'
import { errorReporter } from '@/core/notices/errorReporter'
import { connectRouter } from '@/core/routing/navigation'
import { connectFirstTab } from '@/core/routing/useWayBack'
import { me } from '@/models/people/me'
import { connectTracking } from '@/models/people/tracking'
import { schoolOf } from '@/models/people/users'
import { nativeBridge } from '@/native/bridge/nativeBridge'
import { connectPhoneOwner } from '@/native/bridge/owner'
import { useDeviceStore } from '../device'
import { connectWording } from './connectWording'
import { defaultRoute } from './defaultRoute'
import { useMultiUsersStore } from './multiUsers'
import { refreshToken, renewedToken } from './refreshToken'
import { storedToken, storedUuid, useRootStore } from './root'
import { leaveWindow } from './signOut'
import { useUsersStore } from './users'
import { connectWindows, endedBy } from './windows'

/** Tells the floors below who is signed in, once for each start of the application. */
export function connectSession(router: Router): void {
  const users = useUsersStore()
  const accounts = useMultiUsersStore()
  const root = useRootStore()
  connectWording()
  connectRouter(router)
  connectFirstTab(defaultRoute)
  router.beforeEach(users.childRegistrationGuard)

  connectSignIn({
    current(): Account | undefined {
      if (me.value) return { ...me.value, school: schoolOf(me.value) }
      const uuid = root.owner ?? storedUuid()
      // Before a user is loaded, the stored account serves, as it carries a token too. A bare uuid
      // is the next best, and without one nobody is signed in.
      return accounts.currentStoredUser() ?? (uuid ? { uuid } : undefined)
    },
    stored: () => Object.values(accounts.storedUsers),
    renewed: renewedToken,
    refreshToken,
    async ended(user) {
      // With two accounts or more only the refused one goes, and the others stay signed in. With
      // one or none the whole sign-in may end below.
      if (Object.keys(accounts.storedUsers).length > 1) return accounts.removeUser(user, endedBy(user?.uuid))
      // of an account that is gone already
      if (user?.uuid && root.owner && user.uuid !== root.owner) return
      await users.autoLogout()
    },
    invalid: () => (users.is_invalid_user = true),
    isPublicPage() {
      const { matched, meta } = router.currentRoute.value
      // Before the first navigation is done no route is matched, which counts as public.
      return !matched.length || Boolean(meta.isPublic)
    },
  })
  // Nobody awaits this promise, so a failure has to be reported here.
  connectWindows((ending) => void leaveWindow(ending).catch(errorReporter.throwError))
  connectVibration(() => void nativeBridge.vibrate())
  connectTracking()
  connectPhoneOwner({
    isSignedIn: () => Boolean(storedToken()),
    device: useDeviceStore(),
    savePushToken: root.savePushToken,
  })
}
