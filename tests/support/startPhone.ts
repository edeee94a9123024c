/*
 * Puts tests inside a simulated phone app and hands them the native bridge together with mocks
 * that record what it does. An iOS phone is installed before the bridge modules are loaded, which
 * is why they come in through await import and not at the top. Each call of startPhone then clears
 * the page's globals, resets the bridge functions, installs the wanted phone and connects a new
 * owner.
 */
import { vi } from 'vitest'
import type { PhoneOwner } from '@/native/bridge/owner'
import { installPhone, type PhoneOptions } from './phone'

// the plug-ins look for the phone once, when they are loaded
installPhone({ system: 'ios', version: '4.0.0' })
const { nativeBridge: bridge } = await import('@/native/bridge/nativeBridge')
const { connectPhoneOwner } = await import('@/native/bridge/owner')
const { analytics } = await import('@/native/analytics/analytics')
const { errorReporter } = await import('@/core/notices/errorReporter')

const traces = ['android', 'androidBridge', 'webkit', 'iosAppVersion', 'iosPackageName', 'iosBranding']

/** Puts the given phone app around the page, or none. */
export function startPhone(options?: PhoneOptions) {
  for (const name of traces) Reflect.deleteProperty(window, name)
  const inBrowser = vi.fn((plugin: string, method: string) => Promise.reject(new Error(`${plugin}.${method}`)))
  // Capacitor is changed in place and not deleted, because the loaded plug-ins keep the object
  // they found. From version 4 on installPhone puts its own functions over these two; otherwise
  // each call is rejected with its name, such as App.getInfo.
  Object.assign(Reflect.get(window, 'Capacitor') as object, { nativePromise: inBrowser, nativeCallback: inBrowser })
  const phone = options && installPhone(options)

  const device = {
    firebaseToken: null as string | null,
    consent: null as string | null,
    saveFirebaseToken: (token: string) => void (device.firebaseToken = token),
    removeFirebaseToken: () => void (device.firebaseToken = null),
    saveNotificationConsent: (consent: string) => void (device.consent = consent),
  }
  const owner = { isSignedIn: () => true, device, savePushToken: vi.fn(() => Promise.resolve(true)) }
  connectPhoneOwner(owner satisfies PhoneOwner)
  const events = vi.spyOn(analytics, 'addEvent')
  const reports = vi.spyOn(errorReporter, 'throwError').mockImplementation(() => {})

  return {
    bridge,
    owner,
    phone: phone!,
    /** what it was asked, but for questions about itself */
    asked: () => phone!.asked.filter(([what]) => !/^(version|App.getInfo|.*checkPermissions)$/.test(what)),
    askedInBrowser: () => inBrowser.mock.calls,
    events: () => events.mock.calls.map(([key]) => key),
    reports: () => reports.mock.calls.map(([report]) => report),
  }
}
