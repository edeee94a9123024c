/*
 * Keeps the device's push token and the user's consent in step with the phone, and tells the
 * platform and the analytics about changes. Tokens come from a plug-in listener, from functions
 * that older apps call on window, or from a timer after the start; setPushToken stores them and
 * sends them on, except that older iPhone apps only have the stored one sent again. Consent runs
 * through getFormattedPushConsent, which knows the versions, to trackPushConsent, which stores it.
 * The phone owner must be connected before tokens or consent are handled, since phoneOwner throws
 * without one.
 */
import { Badge } from '@capawesome/capacitor-badge'
import { errorReporter } from '@/core/notices/errorReporter'
import { analytics } from '@/native/analytics/analytics'
import { tellIOS, type PushData } from './olderShells'
import { isInitUserAuthenticated, phoneOwner } from './owner'
import { PushNotificationsPlugin } from './plugins'
import {
  getDevice,
  isAndroid,
  isIOS,
  isNative,
  isOlderNativeVersion,
  isPluginShellSupported,
  versionIsBelow,
  versionIsFrom,
} from './shell'

type Consent = 'ACCEPTED' | 'DENIED' | 'PENDING'

/**
 * Plug-ins answer in words, older iPhone apps with true or false. What is not listed, undefined
 * included, becomes null in getFormattedPushConsent and so changes nothing that is stored.
 */
const consents = new Map<unknown, Consent>([
  ['granted', 'ACCEPTED'],
  ['denied', 'DENIED'],
  ['prompt', 'PENDING'],
  ['prompt-with-rationale', 'PENDING'],
  [true, 'ACCEPTED'],
  [false, 'DENIED'],
  [null, 'PENDING'],
])

/**
 * The cause goes ahead as a breadcrumb and the fixed text is what gets reported. A failure that is
 * no Error is wrapped: 'x' is noted as "Error: x".
 */
function report(failure: unknown, text: string): void {
  const { name, message } = failure instanceof Error ? failure : new Error(String(failure))
  errorReporter.addBreadcrumb({ category: 'error', level: 'warning', message: `${name}: ${message}` })
  errorReporter.throwError(text)
}

/**
 * Reads the present state without asking the user anything.
 */
const permission = async () => (await PushNotificationsPlugin.checkPermissions()).receive

/** Listens for the device's push token and for pushes that come while the application is open. */
export async function initPushNotifications(): Promise<void> {
  if (await isOlderNativeVersion()) {
    window.updateFCMTokeniOS = window.updateFCMTokenAndroid = (token, consent) => void setPushToken(token, consent)
  } else if (await isPluginShellSupported()) {
    // The event carries the token alone, so the permission is read when it arrives. That is how an
    // answer given after setPushNotification gets stored.
    await PushNotificationsPlugin.addListener('registration', async ({ value }) => {
      await setPushToken(value, await permission())
    })
    await PushNotificationsPlugin.addListener('registrationError', ({ error }) => {
      errorReporter.addBreadcrumb({ category: 'error', level: 'warning', message: `registrationError: ${error}` })
      errorReporter.throwError(`Error requesting push notification permission ${getDevice()}`)
    })
    await PushNotificationsPlugin.addListener('pushNotificationReceived', () =>
      analytics.addEvent('push-notification-received'),
    )
    // Stores the consent at the start too, since the user can change it in the phone's settings
    // while the application is closed.
    await setPushNotificationConsent()
  }
}

/** Calls the handler when the user taps a push, also when that opened the application. */
export async function listenPushNotificationsAction(handler: (data?: PushData) => unknown, host = window) {
  const act = (data?: PushData) => {
    analytics.addEvent('push-notification-action')
    handler(data)
  }
  try {
    if (await isOlderNativeVersion()) {
      // An older app may have left the push on the window before anyone listened. If one is there
      // it is handed over and no function is installed; otherwise the app calls one of the three
      // later.
      const last = host.iosLastPushData || host.androidLastPushData || host.iosLongPressData
      if (last) handler(last)
      else host.setIOSPushData = host.setAndroidPushData = host.setIOSLongPressData = act
    } else if (await isPluginShellSupported()) {
      await PushNotificationsPlugin.addListener('pushNotificationActionPerformed', ({ notification }) =>
        act(notification.data),
      )
    }
  } catch (failure) {
    report(failure, `Error listening to push notifications ${getDevice()}`)
  }
}

export async function hasPushNotifications(): Promise<boolean> {
  // Older apps cannot be asked, so the last stored consent counts. For the others the phone itself
  // answers.
  if (await isOlderNativeVersion()) return phoneOwner().device.consent === 'ACCEPTED'
  return (await isPluginShellSupported()) && (await permission()) === 'granted'
}

export async function setPushNotificationConsent(): Promise<void> {
  if (await isPluginShellSupported()) trackPushConsent(await getFormattedPushConsent(await permission()))
}

/** Asks the user, where he has not answered yet, and registers the device for pushes. */
export async function setPushNotification(): Promise<void> {
  if (!isNative()) return
  try {
    // Thrown inside the try, so that it ends as a report and the caller sees no rejection.
    if (!(await isInitUserAuthenticated())) throw new Error('User not authenticated')
    if (await isPluginShellSupported()) {
      const answer = await permission()
      trackPushConsent(await getFormattedPushConsent(answer))
      // Only prompt brings up the question, granted goes straight to registering, and other
      // answers end here. Registering follows whatever the user replies; the token then comes
      // through the registration listener.
      if (answer === 'prompt') await PushNotificationsPlugin.requestPermissions()
      else if (answer !== 'granted') return
      await PushNotificationsPlugin.register()
    } else if (isAndroid() && (await versionIsFrom('3.4'))) window.android?.requestPushNotificationPermission?.()
    else if (isIOS()) tellIOS('AskPush', '')
  } catch (failure) {
    report(failure, `Error requesting push notification permission in "setPushNotification" ${getDevice()}`)
  }
}

export async function retryPushNotification(): Promise<void> {
  try {
    if (await hasPushNotifications()) return
    analytics.addEvent('push-retry-notification-consent')
    await setPushNotificationConsent()
    await setPushNotification()
  } catch (failure) {
    report(failure, 'Error requesting permission a second time')
  }
}

export async function resetPushNotification(): Promise<void> {
  if (!(await isPluginShellSupported())) return
  // The plug-in may resolve to nothing, which counts as not registered.
  const registered = (await PushNotificationsPlugin.checkRegistered())?.registered
  if (registered && (await hasPushNotifications())) await PushNotificationsPlugin.removeAllDeliveredNotifications()
}

export async function setNativeBadge(count: number): Promise<void> {
  // Nobody signed in means no number. This check also holds for the zero that resetNativeBadge
  // passes in newer apps.
  if (!(await isInitUserAuthenticated())) return
  if (isIOS() && (await isOlderNativeVersion())) tellIOS('SetBadge', count)
  else if ((await isPluginShellSupported()) && (await hasPushNotifications())) await Badge.set({ count })
}

/** Clears the number on the app's icon, and with it the pushes that still wait in the phone's list. */
export async function resetNativeBadge(): Promise<void> {
  if (!isNative()) return
  // Goes past the sign-in check of setNativeBadge, so an older iPhone app loses its number also
  // when nobody is signed in.
  if (isIOS() && (await isOlderNativeVersion())) return tellIOS('SetBadge', 0)
  // Both run at once and each has its own catch, so one failure does not stop the other. The
  // caller gets its promise back before they are done.
  for (const cleared of [resetPushNotification(), setNativeBadge(0)])
    cleared.catch((failure) => report(failure, `Error clearing the badge ${getDevice()}`))
}

/** The older apps have their token only some seconds after the start. */
export async function loadPushToken(): Promise<void> {
  if (!(await isOlderNativeVersion())) return
  // Android is asked for its token when the timer fires, not now. iOS has what is already stored
  // sent again, and only before 3.3.28.
  const load = isAndroid() ? async () => setPushToken(getAndroidToken()) : () => phoneOwner().savePushToken()
  if (isAndroid() || !(await versionIsFrom('3.3.28'))) setTimeout(load, 10_000)
}

/** Keeps the token, and tells the platform where to push to. */
export async function setPushToken(token: string | null, answer?: unknown): Promise<boolean | undefined> {
  const { device, savePushToken } = phoneOwner()
  if (!token) {
    // Texts that arise when null or an object is turned into a string. They are removed, while a
    // real token outlives an empty answer.
    if (['null', '[object Object]'].includes(device.firebaseToken ?? '')) device.removeFirebaseToken()
    return undefined
  }
  // Must come before saving: afterwards the stored token equals the new one, and no change would
  // be counted.
  trackPushChanges(token)
  device.saveFirebaseToken(token)
  const consentState = await getFormattedPushConsent(answer)
  trackPushConsent(consentState)
  return savePushToken({ token, consentState })
}

export function getAndroidToken(): string | null {
  const { android } = window
  // Where the function exists its answer is final, even null; the script is read only without it.
  if (android?.getFirebaseToken) return android.getFirebaseToken()
  // the token stands in a piece of script: token = '…'
  return /.*token = '([^']*)'/s.exec(android?.loadDATA?.() ?? '')?.[1] ?? null
}

/** What the user has answered, in the platform's words. The first apps did not know it. */
export async function getFormattedPushConsent(answer: unknown): Promise<string | null> {
  // The order matters, as the version limits come before the table. On iOS true gives null in
  // 3.3.32 and ACCEPTED in 3.3.33. Android from 3.4.3 up to the plug-ins has its answer passed on
  // unchanged; from the plug-ins on, granted becomes ACCEPTED.
  if (isIOS() && (await versionIsBelow('3.3.33'))) return null
  if (isAndroid() && (await versionIsBelow('3.4.3'))) return null
  if (isAndroid() && (await isOlderNativeVersion())) return answer as string
  return consents.get(answer) ?? null
}

export function trackPushConsent(consent: string | null | undefined): void {
  const { device } = phoneOwner()
  // An unknown consent never overwrites a known one, and a repeated one is not counted, so callers
  // may pass it on as often as they like.
  if (!consent || consent === device.consent) return
  device.saveNotificationConsent(consent)
  analytics.addEvent('push-notification-consent', { pushNotificationConsent: consent })
}

export function trackPushChanges(token: string): void {
  const known = phoneOwner().device.firebaseToken
  // The first token of a device is no change. Stored abc and new def count; abc again does not.
  if (known && known !== token) analytics.addEvent('push-token-change')
}
