import { ref } from 'vue'
import { updateProps } from '@/models/people/account'
import { analytics } from '@/native/analytics/analytics'
import { tellIOS } from '@/native/bridge/olderShells'
import { isIOS } from '@/native/bridge/shell'
import { keyFor } from './storeFeedback'

const timeToReview = 10_000

/** What somebody thinks of the application, and how he can tell others or us. */
export function useStoreFeedback(userId: number) {
  const key = keyFor(userId)
  const answerKey = `${key}-isHelpful`

  const isGone = ref(false)
  /** 'true', 'false', or null before he has answered */
  const isHelpful = ref(localStorage.getItem(answerKey))
  const showRating = ref(false)

  let reports = Promise.resolve()
  /** One after the other, so that the last rating stays. */
  function report(feedbackName: string, rating: number, comment?: string) {
    analytics.reportFeedback({ feedbackName: `kivo-native-card-${feedbackName}`, rating, comment })
    reports = reports.then(() => updateProps({ rating_dialog: rating })).catch(() => {}) // nobody waits for it
  }

  function answer(helpful: boolean) {
    isHelpful.value = String(helpful)
    localStorage.setItem(answerKey, isHelpful.value)
  }

  function hide() {
    localStorage.setItem(key, 'true')
    isGone.value = true
  }

  function dismiss() {
    hide()
    report('closed', 3)
  }

  function praise() {
    report('positive-store-redirect', 5)
    answer(true)
    report('positive', 4)
    if (!isIOS() || !window.webkit?.messageHandlers?.['triggerAppStoreReview']) {
      showRating.value = true
      return
    }
    analytics.addEvent('native-appstore-modal')
    tellIOS('triggerAppStoreReview', [Math.floor(Math.random() * 100), 0, 250, 1])
    setTimeout(hide, timeToReview)
  }

  function review() {
    report('positive-store-redirect', 5)
    showRating.value = false
    dismiss()
  }

  function complain() {
    report('negative', 2)
    answer(false)
  }

  /** He has written to us what could be better. */
  function finish(comment: string) {
    hide()
    report('negative', 1, comment)
  }

  return { isGone, isHelpful, showRating, praise, review, complain, dismiss, finish }
}
