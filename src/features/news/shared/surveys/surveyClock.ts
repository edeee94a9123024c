import { onScopeDispose, ref } from 'vue'

const now = ref(Date.now())
let readers = 0
let timer: ReturnType<typeof setInterval>

/** The present time in milliseconds. All surveys of a screen share one timer. */
export function useSurveyClock() {
  now.value = Date.now()
  if (!readers++) timer = setInterval(() => (now.value = Date.now()), 1000)
  onScopeDispose(() => {
    if (!--readers) clearInterval(timer)
  })
  return now
}
