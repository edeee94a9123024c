import { computed, onScopeDispose, readonly, ref } from 'vue'
import { dayjs } from './dates'

const now = ref(Date.now())
let readers = 0
let timer: ReturnType<typeof setInterval>

/** The present time in milliseconds. It moves every second, and all who read it share one timer. */
export function useClock() {
  now.value = Date.now()
  if (!readers++) timer = setInterval(() => (now.value = Date.now()), 1000)
  onScopeDispose(() => {
    if (!--readers) clearInterval(timer)
  })
  return readonly(now)
}

const midnight = computed(() => dayjs(now.value).startOf('day').valueOf())

/** The beginning of the present day in milliseconds. It changes once a day, so long lists can read it in every row. */
export function useToday() {
  useClock()
  return midnight
}
