import { onActivated } from 'vue'
import { useRouter } from 'vue-router'
import { pagePosition } from '@/core/routing/covers'
import { goBack } from '@/core/routing/goBack'
import { schoolHas } from '@/models/people/me'

/** where in the history the list of chats was seen last */
let listPosition = Infinity

/** For the list of chats, and for that of groups which schools without chats have. */
export function rememberChatsPlace(): void {
  const remember = () => void (listPosition = pagePosition())
  remember()
  onActivated(remember)
}

/**
 * Leads to the list of chats when a chat has gone, or a new one is there: back to it where it lies behind, so that the
 * screens in between don't stay behind the back button. Ask for it in the first of these, or in the screen around them.
 */
export function useWayToChats() {
  const router = useRouter()
  const first = pagePosition()
  return async (): Promise<void> => {
    const name = schoolHas('channels') ? 'channels' : 'lite-channels'
    const isThere = () => router.currentRoute.value.name === name
    if (isThere()) return
    const isBehind = listPosition < first
    await goBack(router, pagePosition() - (isBehind ? listPosition : first))
    if (isThere()) return
    // another page may have taken the place of the list
    await (isBehind ? router.push({ name }) : router.replace({ name }))
  }
}
