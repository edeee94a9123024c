import { loadPage } from '@/core/routing/loadPage'
import { settings } from '@/core/settings/settings'
import { nativeBridge } from '@/native/bridge/nativeBridge'

/** The application has moved to another host. Whoever is signed in at the former one stays there. */
export async function leaveFormerHost(): Promise<void> {
  if (location.host !== settings.formerHost || localStorage.getItem('auth_token')) return
  if (!nativeBridge.isNative()) {
    const present = nativeBridge.environments['APP']!.url
    return loadPage(`${present}${location.pathname}${location.search}`)
  }
  if (nativeBridge.isIOS()) await nativeBridge.switchEnvironment('APP')
  else if (await nativeBridge.versionIsFrom('3.3.24')) await nativeBridge.switchEnvironment('APP')
}
