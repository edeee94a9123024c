/*
 * Joins the user's survey and conference broadcasts while a screen is shown, and leaves them when
 * it is hidden or removed. Every start stops first, so a change of user never leaves two starts
 * waiting.
 */
import { onActivated, onBeforeUnmount, onDeactivated, onMounted, watch } from 'vue'
import { afterPaint } from '@/core/utils/afterPaint'
import { me_id } from '@/models/people/me'
import { broadcast } from '@/store/incoming/broadcast'

/** Keeps surveys, conferences and changed messages up to date while a screen shows them. */
export function useChatUpdatesListen(): void {
  let listening: number | null = null
  let forget = () => {}

  function stopListenToChatUpdates() {
    // A start that still waits for the paint is called off, or it would join after the stop.
    forget()
    if (!listening) return
    broadcast.leaveSurvey(listening)
    broadcast.leaveConference(listening)
    listening = null
  }
  function startListenToChatUpdates(userId: number | null) {
    stopListenToChatUpdates()
    forget = afterPaint(() => {
      listening = userId
      broadcast.connectSurvey(userId)
      broadcast.connectConference(userId)
    })
  }

  // Under KeepAlive, mounting also activates, so the second start replaces the first.
  onMounted(() => watch(me_id, startListenToChatUpdates, { immediate: true }))
  onBeforeUnmount(stopListenToChatUpdates)
  onActivated(() => startListenToChatUpdates(me_id.value))
  onDeactivated(stopListenToChatUpdates)
}
