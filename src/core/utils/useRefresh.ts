import { onScopeDispose, watch } from 'vue'
import { useListener } from './useListener'

const MINUTE = 60_000

/**
 * Does something every minute, or after another pause, as long as it is wanted and the page is seen. Whoever comes back to
 * the page, or gets a network again, need not wait. Answers how to do it at once.
 */
export function useRefresh(work: () => Promise<unknown>, isWanted: () => boolean, pause = MINUTE): () => Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined
  let due = Date.now() + pause

  function plan(): void {
    clearTimeout(timer)
    if (isWanted() && !document.hidden) timer = setTimeout(() => void run(), Math.max(0, due - Date.now()))
  }
  async function run(): Promise<void> {
    clearTimeout(timer)
    const next = (due = Date.now() + pause)
    try {
      await work()
    } finally {
      // whoever became hurried meanwhile stays so
      if (due === next) due = Date.now() + pause
      plan()
    }
  }
  function hurry(): void {
    due = 0
    plan()
  }

  watch(isWanted, plan, { immediate: true })
  useListener(document, 'visibilitychange', () => (document.hidden ? plan() : hurry()))
  useListener(window, 'online', hurry)
  onScopeDispose(() => clearTimeout(timer))
  return run
}
