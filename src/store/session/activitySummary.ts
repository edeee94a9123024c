import { UsersApi } from '@/api/UsersApi'
import { unreadMessages, updateUnreadCount } from '@/models/chat/unread'
import { useNotificationStore } from '../notification'
import { forgetLeaving } from './windows'

/** How much waits to be read. */
export async function getActivitySummary(): Promise<void> {
  const notifications = useNotificationStore()
  const messages = unreadMessages.value
  const entries = notifications.unreadNotifications
  const { data } = await UsersApi.getActivitySummary()
  // whoever is answered after a sign-out that failed goes on, and keeps what he writes from now on
  forgetLeaving()
  // something came or was read meanwhile, and the platform may have counted before
  if (messages !== unreadMessages.value || entries !== notifications.unreadNotifications) return getActivitySummary()
  notifications.updateUnreadNotificationCount(data.notification?.unread_count)
  updateUnreadCount(data.chat?.unread_count ?? 0)
}
