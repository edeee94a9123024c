import { useRouter } from 'vue-router'
import { UsersApi } from '@/api/UsersApi'
import { brandingRegistry } from '@/core/editions/brandingRegistry'
import { answerTo } from '@/core/http/attempt'
import { errorReporter } from '@/core/notices/errorReporter'
import { t } from '@/core/text/texts'
import { isMobile } from '@/core/utils/device'
import { useListener } from '@/core/utils/useListener'
import { me } from '@/models/people/me'
import { analytics } from '@/native/analytics/analytics'
import { nativeBridge } from '@/native/bridge/nativeBridge'
import type { PushData } from '@/native/bridge/olderShells'
import { useDeviceStore } from '@/store/device'
import { useMultiUsersStore } from '@/store/session/multiUsers'
import { storedToken, useRootStore } from '@/store/session/root'
import { DEFAULT_BRANDING } from '@/store/session/schoolBranding'
import { useUsersStore } from '@/store/session/users'
import { leaveFormerHost } from './leaveFormerHost'

const { native } = brandingRegistry[DEFAULT_BRANDING]()
const shortcut = (routeName: string, title: string) => ({ type: `${native?.packageName}.${routeName}`, title })

/** Connects the page with the phone app around it, and notices when somebody comes back to it. */
export function usePhone() {
  const router = useRouter()
  const accounts = useMultiUsersStore()
  const device = useDeviceStore()
  const root = useRootStore()
  const users = useUsersStore()

  /** Somebody tapped on a push message: leads to what it is about, in the account that it is for. */
  async function getPushData(data?: PushData) {
    void nativeBridge.resetNativeBadge()
    const { cache_token = '' } = (typeof data === 'string' ? JSON.parse(data || '{}') : (data ?? {})) as {
      cache_token?: string
    }
    const reply = await answerTo(() => UsersApi.getPushExtra(cache_token, device.firebaseToken ?? ''))
    if (!reply) return
    // a message may be about nothing that one could open
    const { user_id: userId, uri: path } = reply.data ?? {}
    analytics.addEvent('push-redirect')
    if (userId && Object.keys(accounts.storedUsers).length > 1) await accounts.selectUser({ userId, path })
    else if (path) await router.push(path)
  }

  /** What a long press on the app's icon offers. */
  async function offerShortcuts() {
    const isAuthenticated = root.authToken || storedToken()
    await nativeBridge.setNativeShortcuts(
      isAuthenticated
        ? [
            shortcut('login-start-help', t('global.shortcuts.help')),
            shortcut('settings-overview-01', t('global.shortcuts.account')),
          ]
        : [],
    )
    await nativeBridge.listenNativeShortcuts((name) => router.push({ name }))
  }

  async function start() {
    // a phone that lacks a part can still say what was tapped
    await nativeBridge.initialize().catch(errorReporter.throwError)
    // the page was shown before anybody here could hear of it
    void nativeBridge.resetNativeBadge()
    await offerShortcuts().catch(errorReporter.throwError)
    await nativeBridge.listenPushNotificationsAction(getPushData)
    await leaveFormerHost()
  }

  function onFocus() {
    void nativeBridge.resetNativeBadge()
    setTimeout(() => void root.savePushToken(), 1000)
    if (!me.value) return
    if (isMobile()) void users.getActivitySummary()
    void nativeBridge.retryPushNotification()
  }

  void start()
  useListener(window, 'focus', onFocus)
  useListener(window, 'pageshow', onFocus)
  useListener(document, 'resume', onFocus)
}
