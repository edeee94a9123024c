/*
 * Holds the push token and the consent both in refs and in `localStorage`. The storage is read
 * when the store is made, so later changes must go through its functions, which write both.
 */
import { defineStore } from 'pinia'
import { ref } from 'vue'

/** What the phone told us of its push messages. It outlives pages and sign-ins. */
export const useDeviceStore = defineStore('device', () => {
  // Null when nothing is stored, as after a removal.
  const firebaseToken = ref(localStorage.getItem('push_token'))
  const consent = ref(localStorage.getItem('push_notification_consent'))

  function saveFirebaseToken(token: string) {
    localStorage.setItem('push_token', token)
    firebaseToken.value = token
  }
  function removeFirebaseToken() {
    localStorage.removeItem('push_token')
    firebaseToken.value = null
  }
  function saveNotificationConsent(state: string) {
    localStorage.setItem('push_notification_consent', state)
    consent.value = state
  }

  return { firebaseToken, consent, saveFirebaseToken, removeFirebaseToken, saveNotificationConsent }
})
