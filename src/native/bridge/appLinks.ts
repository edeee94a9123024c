import { App } from '@capacitor/app'
import { goTo } from '@/core/routing/navigation'
import { isPluginShellSupported } from './shell'

let isListening = false

/** Opens in the application the links with which the phone opens it, such as that of an identity provider. */
export async function followAppLinks(): Promise<void> {
  if (isListening || !(await isPluginShellSupported())) return
  isListening = true
  await App.addListener('appUrlOpen', ({ url }) => {
    const { pathname, search, hash } = new URL(url)
    void goTo(pathname + search + hash)
  })
}
