import { onActivated, onBeforeUnmount } from 'vue'
import { useRouter } from 'vue-router'
import { useListener } from '@/core/utils/useListener'
import { useShown } from '@/core/utils/useShown'

/**
 * Keeps the place in a list while one is at another screen. Whoever comes back to the window gets the list anew, from its
 * top: what happened in the meantime may have been missed.
 */
export function useListPlace(loadAnew: () => void): void {
  const isShown = useShown()
  let top = 0
  let isStale = false

  function refetch() {
    isStale = false
    scrollTo(0, 0)
    loadAnew()
  }
  function refetchOnComeback() {
    if (document.hidden) return
    if (isShown.value) refetch()
    else isStale = true
  }
  useListener(document, 'visibilitychange', refetchOnComeback)

  const forget = useRouter().beforeEach(() => {
    if (isShown.value) top = scrollY
  })
  onBeforeUnmount(forget)
  onActivated(() => {
    if (isStale) return refetch()
    const returnThere = () => isShown.value && scrollTo(0, top)
    returnThere()
    // rows get their own height when they are drawn, and the browser moves the list by what changes above
    requestAnimationFrame(() => requestAnimationFrame(returnThere))
  })
}
