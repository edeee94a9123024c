import { registerPlugin, type PluginListenerHandle } from '@capacitor/core'
import type { PushData } from './olderShells'

type Permission = 'prompt' | 'prompt-with-rationale' | 'granted' | 'denied'

interface PushNotifications {
  checkPermissions(): Promise<{ receive: Permission }>
  requestPermissions(): Promise<{ receive: Permission }>
  register(): Promise<void>
  checkRegistered(): Promise<{ registered: boolean } | undefined>
  removeAllDeliveredNotifications(): Promise<void>
  addListener(event: 'registration', handler: (token: { value: string }) => void): Promise<PluginListenerHandle>
  addListener(event: 'registrationError', handler: (failure: { error: string }) => void): Promise<PluginListenerHandle>
  addListener(event: 'pushNotificationReceived', handler: () => void): Promise<PluginListenerHandle>
  addListener(
    event: 'pushNotificationActionPerformed',
    handler: (action: { notification: { data?: PushData } }) => void,
  ): Promise<PluginListenerHandle>
}

/** One of the actions that a long press on the app's icon offers. */
export interface Shortcut {
  /** the app's package name with a route name after it, such as de.kivo.app.settings-overview-01 */
  type: string
  title: string
}

interface Shortcuts {
  isShortcutsSupported(): Promise<{ supported: boolean }>
  setShortcuts(shortcuts: { items: Shortcut[] }): Promise<void>
  addListener(event: 'onPressShortcut', handler: (press: { type?: string }) => void): Promise<PluginListenerHandle>
}

// our own side of the phone apps from 4.0.0 on; all of it rejects in a browser
export const AppUtilsPlugin = registerPlugin<{ notifyFrontendReady(): Promise<void> }>('AppUtilsPlugin')
export const BrandingPlugin = registerPlugin<{ getBranding(): Promise<{ flavor: string }> }>('BrandingPlugin')
export const EnvironmentPlugin = registerPlugin<{ switchEnv(to: { env: string }): Promise<void> }>('EnvironmentPlugin')
export const PushNotificationsPlugin = registerPlugin<PushNotifications>('PushNotificationsPlugin')
export const ShortcutsPlugin = registerPlugin<Shortcuts>('ShortcutsPlugin')
export const AppUpdate = registerPlugin<{ openAppStore(): Promise<void> }>('AppUpdate')
