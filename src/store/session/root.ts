import { defineStore } from 'pinia'
import { ref } from 'vue'
import type { SchoolReply } from '@/api/replies/people'
import { UsersApi } from '@/api/UsersApi'
import { authorize } from '@/core/http/http'
import { isGoneOrForbidden, isRequestError } from '@/core/http/requestError'
import { errorReporter } from '@/core/notices/errorReporter'
import { replaceBy } from '@/core/routing/navigation'
import { me_id } from '@/models/people/me'
import { nativeBridge } from '@/native/bridge/nativeBridge'
import { useDeviceStore } from '../device'
import { findSchool } from './findSchool'
import { useSchoolBrandingStore } from './schoolBranding'

interface Token {
  authToken: string | null
  /** Only false keeps the sign-in to this tab. */
  stayLoggedIn?: boolean | null
  /** Whose it is, unless the platform has yet to say so. */
  uuid?: string
}

/** The token of this browser, which needs no running application. */
export const storedToken = () => localStorage.getItem('auth_token') || sessionStorage.getItem('auth_token')
/** Whose token that is. It changes with the token, never without it. */
export const storedUuid = () => localStorage.getItem('user_uuid')

function reportInvalidDevice(device: object, answer: unknown): void {
  errorReporter.addBreadcrumb({ category: 'native_push', message: JSON.stringify(device), level: 'warning' })
  errorReporter.addBreadcrumb({ category: 'native_response', message: JSON.stringify(answer), level: 'warning' })
  errorReporter.throwError('Device Push Token invalid')
}

/** What the whole application shares: the present token, and the school of the pages before the sign-in. */
export const useRootStore = defineStore('root', () => {
  const school = ref<SchoolReply | null>(null)
  /** short link of that school */
  const slink = ref<string | null>(null)
  const authToken = ref<string | null>(null)
  /** uuid of the person to whom the token belongs. Another window of this browser may have gone on as somebody else. */
  const owner = ref<string | null>(null)
  const isActive = () => owner.value === storedUuid()
  const stayLoggedIn = ref<boolean | null>(null)
  /** The header stays where it is while the page is scrolled. */
  const headerDisabled = ref(false)

  function setSchool(found: SchoolReply | null) {
    school.value = found
    if (found) errorReporter.setTag('slink', found.slink)
  }

  function hold(token: string | null) {
    authToken.value = token
    authorize(token)
  }
  const storeToken = (token: string, stay?: boolean | null) =>
    (stay === false ? sessionStorage : localStorage).setItem('auth_token', token)

  /** Signs somebody in on this page and in this browser. */
  function setToken({ authToken: token, stayLoggedIn: stay, uuid }: Token) {
    hold(token)
    if (token) {
      storeToken(token, stay)
      owner.value = uuid ?? null
      if (uuid) localStorage.setItem('user_uuid', uuid)
      else localStorage.removeItem('user_uuid')
    } else if (isActive()) for (const storage of [localStorage, sessionStorage]) storage.removeItem('auth_token')
  }

  const successors = new Map<string, string>()
  function renewToken(old: string | null | undefined, token: string) {
    if (old && old !== token) successors.set(old, token)
    // who has signed out meanwhile stays so
    if (!authToken.value) return
    hold(token)
    if (isActive()) storeToken(token, stayLoggedIn.value)
  }
  /** The token of the same sign-in that counts now. */
  const latestToken = (token: string): string => {
    const next = successors.get(token)
    return next ? latestToken(next) : token
  }

  /** The platform has said whose token it is. */
  function setOwner(uuid: string) {
    if (isActive()) localStorage.setItem('user_uuid', uuid)
    owner.value = uuid
  }

  /** Signs the page in with the stored token, unless that is somebody else's by now. */
  function loadAuthToken(): string | false {
    if (authToken.value && !isActive()) return authToken.value
    const token = storedToken()
    if (!token) return false
    if (authToken.value && authToken.value !== token) successors.set(authToken.value, token)
    stayLoggedIn.value = Boolean(localStorage.getItem('auth_token'))
    owner.value = storedUuid()
    hold(token)
    return token
  }

  /** Lets the pages before the sign-in show a school, in its edition. */
  function enterSchool(found: SchoolReply) {
    setSchool(found)
    // a user keeps the edition of his own school, wherever an address leads him
    if (!authToken.value) useSchoolBrandingStore().setBranding(found)
  }

  /** Finds the school of a short link, unless one is known. Without an answer, a page that needs it asks again. */
  async function loadSchool(link: string) {
    slink.value = link
    if (school.value) return
    const found = await findSchool(link).catch((failure: unknown) =>
      isGoneOrForbidden(failure) ? { data: null } : undefined,
    )
    // another school was chosen meanwhile
    if (!found || slink.value !== link) return
    if (!found.data) return replaceBy({ name: 'login-start' })
    enterSchool(found.data)
  }

  /** Registers this phone for push messages; what is not given is taken from the last time. */
  async function savePushToken(known: { token?: string | null; consentState?: string | null } = {}) {
    const device = useDeviceStore()
    const token = known.token ?? device.firebaseToken
    const push_notification_consent = known.consentState ?? device.consent
    const user = me_id.value
    if (!token || !authToken.value || !user) return false

    const type = nativeBridge.getDevice()
    let package_name: string | null = null
    try {
      package_name = await nativeBridge.getPackageName()
      const app_version = await nativeBridge.getVersion()
      const body = { token, push_notification_consent, type, app_version, package_name }
      await UsersApi.postDevices(user, body, { showMessages: false })
      return true
    } catch (failure) {
      const reply = isRequestError<unknown>(failure) ? failure.response : undefined
      if (reply?.status === 400) reportInvalidDevice({ type, package_name }, reply.data)
      return false
    }
  }

  const askForPush = () => nativeBridge.setPushNotification()

  return {
    school,
    slink,
    authToken,
    owner,
    stayLoggedIn,
    headerDisabled,
    isActive,
    setSchool,
    enterSchool,
    setToken,
    renewToken,
    latestToken,
    setOwner,
    loadSchool,
    loadAuthToken,
    savePushToken,
    askForPush,
  }
})
