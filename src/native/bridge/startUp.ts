import { setupKeyboard } from './device'
import { tellIOS } from './olderShells'
import { initPushNotifications, loadPushToken } from './push'
import { isAndroid, isIOS, isPluginShellSupported, versionIsFrom } from './shell'

/** Prepares the phone app for this page. Once for each page, before anything else is asked of the phone. */
export async function initialize(): Promise<void> {
  await initPushNotifications()
  await initNativeWrapper()
  await setupKeyboard()
}

/** Tells the older apps that the page has started. Some wait for it before they hand over their push token. */
export async function initNativeWrapper(): Promise<void> {
  if (await isPluginShellSupported()) return
  if (isAndroid() && (await versionIsFrom('3.4.3'))) return window.android?.Load?.()
  if (!isAndroid()) triggerIOSLoad()
  await loadPushToken()
}

export function triggerIOSLoad(): void {
  if (isIOS()) tellIOS('Load', '')
}
