import { defineStore } from 'pinia'
import { me } from '@/models/people/me'
import { analytics } from '@/native/analytics/analytics'
import { nativeBridge } from '@/native/bridge/nativeBridge'
import { readPing, startPinging, writePing } from './keepAlivePing'
import { useSchoolBrandingStore } from './schoolBranding'
import { logout } from './signOut'

/** seconds that may lie between two looks at the stamp, and by which two clocks may differ */
const [longest, tolerance] = [60, 5]

/** Ends the sign-in of a browser that was closed, for editions that want it so. */
export const useKeepAliveStore = defineStore('keepAlive', () => {
  const branding = useSchoolBrandingStore()
  const isWanted = () => branding.getBrandingConfig.keepAlivePing

  function setKeepAlivePing() {
    if (isWanted()) writePing()
  }

  async function validateAlive() {
    const ping = readPing()
    const age = Date.now() / 1000 - Number(ping)
    if (ping === null || age > longest + tolerance || age < -tolerance) {
      analytics.addEvent('user-auto-logout-keep-alive')
      await logout()
    } else setKeepAlivePing()
  }

  /** Looks at once, then every ten seconds. */
  function initInterval() {
    if (nativeBridge.isNative() || !isWanted() || !me.value || me.value.properties?.['is_ping_opted_out']) return
    const check = () => void validateAlive().catch(() => {}) // the next look tries again
    check()
    startPinging(check)
  }

  return { setKeepAlivePing, initInterval }
})
