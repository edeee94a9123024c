import { onScopeDispose, ref } from 'vue'

/** The present time in milliseconds, every second; nothing during the first one. */
export function useClock() {
  const currentDateTime = ref<number>()
  const timer = setInterval(() => (currentDateTime.value = Date.now()), 1000)
  onScopeDispose(() => clearInterval(timer))
  return currentDateTime
}
