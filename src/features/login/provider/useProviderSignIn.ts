/*
 * Opens the identity provider in a small window or lets the browser follow the link, depending on
 * device and edition. While isOpened is true, further clicks are stopped, and a look each second
 * decides when to allow them again. A window that succeeds posts a message, from which the school
 * and the token are taken before the page is loaded again.
 */
import { computed, onBeforeUnmount, ref } from 'vue'
import { useRouter } from 'vue-router'
import type { IdentityProvider } from '@/api/replies/people'
import { errorReporter } from '@/core/notices/errorReporter'
import { loadPage } from '@/core/routing/loadPage'
import { isMobile } from '@/core/utils/device'
import { useListener } from '@/core/utils/useListener'
import { useKeepAliveStore } from '@/store/session/keepAlive'
import { useRootStore } from '@/store/session/root'
import { useBranding } from '@/store/session/useBranding'
import { lastSchool } from '../shared/lastSchool'

interface LoginSuccess {
  name: 'login-success'
  auth_token?: string | null
  slink?: string
}

const isLoginSuccess = (data: unknown): data is LoginSuccess =>
  typeof data === 'object' && data !== null && 'name' in data && data.name === 'login-success'

/** Sends people to the identity provider of their school and takes what its window brings back. */
export function useProviderSignIn() {
  const root = useRootStore()
  const router = useRouter()
  const { branding, brandingConfig } = useBranding()
  const isOpened = ref(false)
  let windowHandle: Window | null = null
  let watching: ReturnType<typeof setInterval>

  const returnAddress = computed(() => {
    const { href } = router.resolve({ name: 'sso-verify', params: { slink: root.slink ?? '' } })
    return `${location.origin}${href}&state=${branding.value}`
  })
  // The uri must already have a query, since the rest is joined with an ampersand: ?a=b becomes
  // ?a=b&redirect_uri=, the return address, and &state=QOZ.
  const addressOf = ({ uri }: IdentityProvider) => `${uri}&redirect_uri=${returnAddress.value}`

  function handleSSOClick(event: MouseEvent, address: string) {
    if (isOpened.value) return event.preventDefault()
    const opensSmall = !isMobile() && brandingConfig.value.login.openSSOInPopUp
    windowHandle = opensSmall ? window.open(address, 'OIDC', 'width=500,height=600') : null
    // a browser that allows no small windows follows the link, for which it needs a moment
    if (windowHandle) event.preventDefault()
    setTimeout(() => (isOpened.value = true))
    watching = setInterval(tryAgain, 1000)
  }

  /** For those who come back without a sign-in. Of a window that a link has opened nobody knows when it closes. */
  function tryAgain() {
    // Without a handle the first look, after one second, already frees the link. With one, the
    // looks go on until the window is closed.
    if (windowHandle && !windowHandle.closed) return
    isOpened.value = false
    clearInterval(watching)
  }

  function handleMessageFromPopup({ origin, data }: MessageEvent<unknown>) {
    // Any window can post messages to this one, so those of another origin or of another shape are
    // passed over in silence.
    if (origin !== location.origin || !isLoginSuccess(data)) return
    const { slink, auth_token } = data
    if (!slink) errorReporter.throwError('error-when-handling-sso-login-pop-up-no-slink')
    if (!auth_token) return errorReporter.throwError('error-when-handling-sso-login-pop-up-no-auth-token')
    if (slink) lastSchool().value = slink
    root.setToken({ stayLoggedIn: true, authToken: auth_token })
    useKeepAliveStore().setKeepAlivePing()
    windowHandle?.close()
    loadPage(location.href)
  }
  useListener(window, 'message', handleMessageFromPopup)
  // The interval would otherwise run on after the buttons are gone.
  onBeforeUnmount(() => clearInterval(watching))

  return { isOpened, addressOf, handleSSOClick }
}
