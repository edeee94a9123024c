import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { UsersApi } from '@/api/UsersApi'

/** The notification centre: its unread entries, and the channel and chat in which the platform keeps them. */
export const useNotificationStore = defineStore('notification', () => {
  const unreadNotifications = ref(0)
  const personalNotificationChatId = ref<number | null>(null)
  const personalNotificationChannelId = ref<number | null>(null)

  const SET_UNREAD_NOTIFICATION_COUNTER = (count: number) => void (unreadNotifications.value = count)
  const SET_PERSONAL_NOTIFICATION_CHAT_ID = (id: number | null) => void (personalNotificationChatId.value = id)
  const SET_PERSONAL_NOTIFICATION_CHANNEL_ID = (id: number | null) => void (personalNotificationChannelId.value = id)

  const updateUnreadNotificationCount = (count?: number) => SET_UNREAD_NOTIFICATION_COUNTER(count ?? 0)

  async function setPersonalNotificationChannelChatId(): Promise<void> {
    const { data } = await UsersApi.getPersonalNotifications()
    SET_PERSONAL_NOTIFICATION_CHAT_ID(data.chat_id)
    SET_PERSONAL_NOTIFICATION_CHANNEL_ID(data.id)
  }

  return {
    unreadNotifications,
    personalNotificationChatId,
    personalNotificationChannelId,
    UNREAD_NOTIFICATION_COUNTER: computed(() => unreadNotifications.value),
    PERSONAL_NOTIFICATION_CHAT_ID: computed(() => personalNotificationChatId.value),
    PERSONAL_NOTIFICATION_CHANNEL_ID: computed(() => personalNotificationChannelId.value),
    SET_UNREAD_NOTIFICATION_COUNTER,
    SET_PERSONAL_NOTIFICATION_CHAT_ID,
    SET_PERSONAL_NOTIFICATION_CHANNEL_ID,
    updateUnreadNotificationCount,
    setPersonalNotificationChannelChatId,
  }
})
