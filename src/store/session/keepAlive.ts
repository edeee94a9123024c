import { defineStore } from 'pinia'
import { me } from '@/models/people/me'
import { analytics } from '@/native/analytics/analytics'
import { nativeBridge } from '@/native/bridge/nativeBridge'
import { pingKey, readPing, removePing, startPinging, stopPinging, writePing } from './keepAlivePing'
import { useSchoolBrandingStore } from './schoolBranding'
import { logout } from './signOut'

/** seconds that may lie between two looks at the stamp */
const longest = 60
/** seconds by which two clocks may differ */
const tolerance = 5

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
      // a laptop that was shut looks the same, and its user has more to write
      await logout('platform')
    } else writePing() // also while the sign-in of another school shows, in its edition
  }

  /** Looks at once, then every ten seconds. */
  function initInterval() {
    if (nativeBridge.isNative() || !isWanted() || !me.value || me.value.properties?.['is_ping_opted_out']) return
    const check = () => void validateAlive().catch(() => {}) // the next look tries again
    check()
    startPinging(check)
  }

  /** The user has chosen whether this browser watches over his sign-in. */
  function follow(isOptedOut: boolean) {
    if (isOptedOut) {
      removePing()
      return stopPinging()
    }
    // or the first look would end the sign-in
    setKeepAlivePing()
    initInterval()
  }
  // another window has ended the watch, and not the sign-in
  window.addEventListener('storage', ({ key, newValue }) => {
    if (key === pingKey && newValue === null && localStorage.getItem('auth_token')) stopPinging()
  })

  return { setKeepAlivePing, initInterval, follow }
})
