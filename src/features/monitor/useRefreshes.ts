import { onScopeDispose, ref } from 'vue'
import { isRequestError } from '@/core/http/requestError'
import { errorReporter } from '@/core/notices/errorReporter'
import { textsOf } from '@/core/text/texts'
import { sleep } from '@/core/utils/sleep'
import { useMonitorStore } from '@/store/monitor'

const numberOfRefetchTries = 30
const pause = 15_000
const reloadTimeout = 180_000

/**
 * Fetches the display every three minutes for as long as it hangs there. Whatever fails, a refused token too, is tried
 * again after 15 seconds; nobody stands by to press a button.
 */
export function useRefreshes(token: string) {
  const { t } = textsOf('monitor.loading_text')
  const monitor = useMonitorStore()
  /** attempts since the last refresh began; those of earlier refreshes may still be under way */
  const counter = ref(0)
  const isFetching = ref(false)
  const showFetchingError = ref(false)
  let isLeft = false
  let timer: ReturnType<typeof setInterval>

  async function succeeds(): Promise<boolean> {
    try {
      await monitor.fetchMonitorData()
      return true
    } catch (failure) {
      if (!isRequestError(failure)) errorReporter.throwError(failure)
      return false
    }
  }

  async function attempts(): Promise<void> {
    for (;;) {
      counter.value++
      const isThere = await succeeds()
      if (isThere || counter.value > numberOfRefetchTries) {
        isFetching.value = false
        showFetchingError.value = !isThere
        return
      }
      await sleep(pause)
      if (isLeft) return
    }
  }

  function begin(): Promise<void> {
    counter.value = 0
    showFetchingError.value = false
    monitor.loadingText = t('loading_data')
    isFetching.value = true
    return attempts()
  }

  async function start(): Promise<void> {
    monitor.loadingText = t('start_login')
    monitor.saveMonitorAuthToken(token)
    await begin()
    monitor.loadingText = t('complete')
    if (!isLeft) timer = setInterval(() => void begin(), reloadTimeout)
  }
  void start()
  onScopeDispose(() => {
    isLeft = true
    clearInterval(timer)
  })

  return { counter, numberOfRefetchTries, isFetching, showFetchingError }
}
