import { notice } from '@/core/notices/notices'
import { goTo } from '@/core/routing/navigation'
import { isMobile } from '@/core/utils/device'
import { analytics } from '@/native/analytics/analytics'
import { nativeBridge } from '@/native/bridge/nativeBridge'
import { askToNotify } from '@/native/sounds/askToNotify'
import { pageIsHidden, togglePageTitle } from '@/native/sounds/pageTitle'
import { playSound } from '@/native/sounds/playSound'

/** What the platform wants somebody to be told. */
export interface Alert {
  is_muted?: boolean
  name?: string
  title: string
  body: string
  /** a path of the application */
  uri?: string
  thumbnail_uri?: string | null
}

/** Tells that something arrived while the application is open. Only the notice depends on whether its chat is open. */
function notifyUser(alert: Alert, chatIsOpen = false): void {
  const { is_muted: notificationMuted, name: notificationName } = alert
  analytics.addEvent('receive_broadcast', { notificationMuted, notificationName }, 'pushTracking')
  if (notificationMuted) return
  playSound('message_received')
  showNotification(alert, chatIsOpen)
  void nativeBridge.vibrate()
  if (pageIsHidden() && !isMobile()) togglePageTitle()
}

function showNotification(alert: Alert, chatIsOpen: boolean): void {
  if (canShowOSNotifications()) OSNotification(alert, chatIsOpen)
  else inAppNotification(alert, chatIsOpen)
}

/** Somebody who has not said yet whether he wants them is asked when he comes back; until then the notice does. */
function canShowOSNotifications(): boolean {
  if (!('Notification' in window) || isMobile() || !pageIsHidden()) return false
  askToNotify()
  return Notification.permission === 'granted'
}

function OSNotification({ title, body, uri, thumbnail_uri }: Alert, chatIsOpen: boolean): void {
  const icon = thumbnail_uri ? { icon: thumbnail_uri } : {}
  const notification = new Notification(title, { body, silent: true, ...icon })
  notification.onclick = () => {
    window.focus()
    if (uri && !chatIsOpen) void goTo(uri)
  }
}

function inAppNotification({ title, body, uri }: Alert, chatIsOpen: boolean): void {
  if (!chatIsOpen) notice({ group: 'update', type: 'info', title, text: body, duration: 5000, data: { uri } })
}

export const messageAlert = {
  notifyUser,
  showNotification,
  canShowOSNotifications,
  OSNotification,
  inAppNotification,
}
