import { onBeforeUnmount, onMounted } from 'vue'
import { me_id } from '@/models/people/me'
import { broadcast } from '@/store/incoming/broadcast'

/** Keeps surveys, conferences and changed messages up to date while a screen shows them. */
export function useChatUpdatesListen(): void {
  let userId: number | null = null
  onMounted(() => {
    userId = me_id.value
    broadcast.connectSurvey(userId)
    broadcast.connectConference(userId)
  })
  onBeforeUnmount(() => {
    if (!userId) return
    broadcast.leaveSurvey(userId)
    broadcast.leaveConference(userId)
  })
}
