/*
 * Holds the unread count as others report it, and two ids that stay null until the platform has
 * been asked for them.
 */
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { UsersApi } from '@/api/UsersApi'

/** The notification centre: its unread entries, and the channel and chat in which the platform keeps them. */
export const useNotificationStore = defineStore('notification', () => {
  const unreadNotifications = ref(0)
  const personalNotificationChatId = ref<number | null>(null)
  const personalNotificationChannelId = ref<number | null>(null)

  // Sets the total, so whoever wants to add has to pass the sum. An undefined count becomes 0, as
  // when an event arrives without one.
  const updateUnreadNotificationCount = (count = 0) => void (unreadNotifications.value = count)

  async function setPersonalNotificationChannelChatId(): Promise<void> {
    const { data } = await UsersApi.getPersonalNotifications()
    personalNotificationChatId.value = data.chat_id
    personalNotificationChannelId.value = data.id
  }

  return {
    unreadNotifications,
    personalNotificationChatId,
    personalNotificationChannelId,
    updateUnreadNotificationCount,
    setPersonalNotificationChannelChatId,
  }
})
