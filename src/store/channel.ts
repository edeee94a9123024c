import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import { UsersApi } from '@/api/UsersApi'
import { channels } from '@/models/chat/channels'
import { unreadMessages, updateUnreadCount } from '@/models/chat/unread'

/** The unread total of the chats, and which channels a user is in. */
export const useChannelStore = defineStore('channel', () => {
  const userChannels = shallowRef<Readonly<Record<number, readonly number[]>>>({})

  const SET_USER_CHANNELS = ({ userId, channelIds }: { userId: number; channelIds: readonly number[] }) =>
    void (userChannels.value = { ...userChannels.value, [userId]: channelIds })
  const SET_UNREAD_COUNT = ({ count }: { count: number }) => void (unreadMessages.value = count)

  /** Loads a page of a user's channels, and drops those that were there before and are neither on it nor in `ids`. */
  async function getUsersChannels({
    userId,
    page,
    ids = [],
  }: {
    userId: number
    page: number
    ids?: readonly number[]
  }) {
    const reply = await UsersApi.getChannelsPaginated(userId, page)
    const before = userChannels.value[userId] ?? []
    const channelIds = [...reply.data.map(({ id }) => id), ...ids]
    SET_USER_CHANNELS({ userId, channelIds })
    channels.delete(({ id }) => before.includes(id) && !channelIds.includes(id))
    channels.insertOrUpdate(reply.data)
    return reply
  }

  return { userChannels, unreadMessages, SET_USER_CHANNELS, SET_UNREAD_COUNT, updateUnreadCount, getUsersChannels }
})
