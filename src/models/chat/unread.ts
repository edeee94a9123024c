import { ref } from 'vue'
import { clearPageTitleInterval } from '@/native/sounds/pageTitle'

/** Chat messages that the signed-in user has not read, in all chats together. */
export const unreadMessages = ref(0)

export function updateUnreadCount(count: number): void {
  unreadMessages.value = count
  if (count <= 0) clearPageTitleInterval()
}
