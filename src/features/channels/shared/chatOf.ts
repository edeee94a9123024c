import type { RouteLocationRaw } from 'vue-router'
import { schoolHas } from '@/models/people/me'

/** The list of chats, or that of groups where a school has no chats. */
export const chatList = () => ({ name: schoolHas('channels') ? 'channels' : 'lite-channels' })

/** The address of a channel's chat, or of the groups where a school has no chats. */
export const chatOf = (id: number): RouteLocationRaw =>
  schoolHas('channels') ? { name: 'channel-single-chat', params: { id }, hash: '#read' } : chatList()
