import { UsersApi } from '@/api/UsersApi'
import { updateUnreadCount } from '@/models/chat/unread'
import { useNotificationStore } from '../notification'

/** How much waits to be read. */
export async function getActivitySummary(): Promise<void> {
  const { data } = await UsersApi.getActivitySummary()
  useNotificationStore().updateUnreadNotificationCount(data.notification?.unread_count)
  updateUnreadCount(data.chat?.unread_count ?? 0)
}
