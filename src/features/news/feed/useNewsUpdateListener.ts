/*
 * Subscribes to the news channel of the signed-in user while the component is mounted, and passes
 * its events straight to the two handlers. A change of user leaves the old channel before the new
 * one is joined.
 */
import { onBeforeUnmount, onMounted, watch } from 'vue'
import type { Survey } from '@/api/replies/chat'
import type { NewsStatistics } from '@/api/replies/news'
import { me_id } from '@/models/people/me'
import { broadcast } from '@/store/incoming/broadcast'

interface Confirmation {
  news_id?: number
  statistics?: NewsStatistics
}

interface Handlers {
  onConfirmed: (event: Confirmation) => void
  onSurvey: (survey: Survey) => void
}

/** Hears who confirms news and votes in their surveys, while a screen shows them. */
export function useNewsUpdateListener({ onConfirmed, onSurvey }: Handlers): void {
  // Whose channel is open, or null. Leaving needs this id, because me_id already holds the next
  // user when the watcher runs.
  let listening: number | null = null

  function stopListeningToNewsUpdate() {
    if (listening) broadcast.leaveNews(listening)
    listening = null
  }
  function startListeningToNewsUpdate(userId: number | null) {
    stopListeningToNewsUpdate()
    const channel = broadcast.connectNews(userId)
    if (!channel) return
    listening = userId
    channel.listen('.news.confirmed', onConfirmed).listen('.survey.voted', onSurvey).listen('.survey.ended', onSurvey)
  }

  onMounted(() => watch(me_id, startListeningToNewsUpdate, { immediate: true }))
  onBeforeUnmount(stopListeningToNewsUpdate)
}
