import type { Router } from 'vue-router'
import { connectSignIn, type Account } from '@/core/http/accounts'
import { connectVibration } from '@/core/http/messages'
import { loadPage } from '@/core/routing/loadPage'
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
import { storedToken, useRootStore } from './root'
import { useUsersStore } from './users'

/** Tells the floors below who is signed in, once for each start of the application. */
export function connectSession(router: Router): void {
  const [users, accounts, root] = [useUsersStore(), useMultiUsersStore(), useRootStore()]
  connectWording()
  connectRouter(router)
  connectFirstTab(defaultRoute)
  router.beforeEach(users.childRegistrationGuard)

  connectSignIn({
    current(): Account | undefined {
      if (me.value) return { ...me.value, school: schoolOf(me.value) }
      const uuid = localStorage.getItem('user_uuid')
      return accounts.currentStoredUser() ?? (uuid ? { uuid } : undefined)
    },
    stored: () => Object.values(accounts.storedUsers),
    renewed: renewedToken,
    refreshToken,
    async ended(user) {
      if (Object.keys(accounts.storedUsers).length > 1) return accounts.removeUser(user)
      const isOther = user?.uuid && user.uuid !== localStorage.getItem('user_uuid')
      // another tab has gone on as somebody else, who stays signed in
      if (isOther && storedToken()) loadPage('/')
      else await users.autoLogout()
    },
    invalid: () => (users.is_invalid_user = true),
    isPublicPage() {
      const { matched, meta } = router.currentRoute.value
      return !matched.length || Boolean(meta.isPublic)
    },
  })
  connectVibration(() => void nativeBridge.vibrate())
  connectTracking()
  connectPhoneOwner({
    isSignedIn: () => Boolean(storedToken()),
    device: useDeviceStore(),
    savePushToken: root.savePushToken,
  })
}
