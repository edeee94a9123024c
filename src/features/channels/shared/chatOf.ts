import type { RouteLocationRaw } from 'vue-router'
import { schoolHas } from '@/models/people/me'

/** The address of a channel's chat, or of the groups where a school has no chats. */
export const chatOf = (id: number): RouteLocationRaw =>
  schoolHas('channels') ? { name: 'channel-single-chat', params: { id }, hash: '#read' } : { name: 'lite-channels' }
