/** What the phone apps before 4.0.0 put into the page, and what they expect there. Each version has some of it. */
export interface AndroidShell {
  version?: () => string
  Load?: () => void
  getFirebaseToken?: () => string | null
  loadDATA?: () => string
  requestPushNotificationPermission?: () => void
  packageName?: () => string
  branding?: () => string
  share?: (text: string) => void
  saveURL?: (key: string) => void
  reloadActivity?: () => void
}

/** What a tapped push carries, or its JSON text. */
export type PushData = { cache_token?: string } | string

declare global {
  interface Window {
    android?: AndroidShell
    webkit?: { messageHandlers?: Record<string, { postMessage(message: unknown): void } | undefined> }
    iosAppVersion?: string
    iosPackageName?: string
    iosBranding?: string
    iosLastPushData?: PushData
    androidLastPushData?: PushData
    iosLongPressData?: PushData
    setIOSPushData?: (data: PushData) => void
    setAndroidPushData?: (data: PushData) => void
    setIOSLongPressData?: (data: PushData) => void
    updateFCMTokeniOS?: (token: string, consent?: unknown) => void
    updateFCMTokenAndroid?: (token: string, consent?: unknown) => void
  }
}

/** Gives a message to the older app for iPhones. One that lacks the handler hears nothing. */
export const tellIOS = (handler: string, message: unknown) =>
  window.webkit?.messageHandlers?.[handler]?.postMessage(message)
