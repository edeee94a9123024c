import { onScopeDispose } from 'vue'
import { useRouter } from 'vue-router'
import { notice } from '@/core/notices/notices'
import { loadPage } from '@/core/routing/loadPage'
import { isField } from '@/core/utils/isField'
import { useListener } from '@/core/utils/useListener'

/** In milliseconds. A busy browser keeps the old version for another half a minute, and by then somebody reads. */
const PATIENCE = 5000

/**
 * Lets a new version take over when the page changes, and never while somebody writes or while what he wrote is still
 * on its way, which `isBusy` tells.
 */
export function useSwUpdate(isBusy: () => boolean): void {
  const router = useRouter()
  const mustWait = () => isField(document.activeElement) || isBusy()
  let registration: ServiceWorkerRegistration | undefined
  let swUpdateExists = false
  /** This window still shows the old version, though the new one has taken over or was asked to. */
  let isOutdated = false
  let askedAt = -Infinity
  let refreshing = false

  function notifyAndReload(address = location.href): void {
    if (refreshing) return
    refreshing = true
    notice({ group: 'swLoader', duration: 5000 })
    loadPage(address)
  }

  function refreshSwContent(): void {
    swUpdateExists = false
    setTimeout(() => {
      if (mustWait()) swUpdateExists = true
      else if (registration?.waiting) {
        isOutdated = true
        askedAt = performance.now()
        registration.waiting.postMessage({ type: 'SKIP_WAITING' })
      } else notifyAndReload()
    }, 500)
  }

  function updated({ detail }: CustomEventInit<ServiceWorkerRegistration>): void {
    if (registration) return
    registration = detail
    swUpdateExists = true
    if (router.currentRoute.value.meta.enableSwHotReload) refreshSwContent()
  }

  /** All windows hear of it, and somebody may be writing in one that did not ask. */
  function taken(): void {
    if (!registration) return
    const { enableSwHotReload } = router.currentRoute.value.meta
    const isPrompt = performance.now() - askedAt < PATIENCE
    if ((enableSwHotReload && !isBusy()) || (isPrompt && !mustWait())) notifyAndReload()
    else isOutdated = true
  }

  const stops = [
    router.beforeEach((to, from) => {
      // who was asked whether to leave, and has stayed, goes on with what he has
      if (!isOutdated || refreshing || isBusy() || to.name === from.name || !to.meta.enableSwReload) return
      notifyAndReload(to.fullPath)
      return false
    }),
    router.afterEach((to, from, failure) => {
      if (!failure && swUpdateExists && to.name !== from.name && to.meta.enableSwReload) refreshSwContent()
    }),
    // the old version's parts may be gone with it
    router.onError((_, to) => isOutdated && !isBusy() && notifyAndReload(to.fullPath)),
  ]

  onScopeDispose(() => stops.forEach((stop) => stop()))
  useListener(document, 'swUpdated', updated)
  // insecure addresses have none
  if ('serviceWorker' in navigator) useListener(navigator.serviceWorker, 'controllerchange', taken)
}
