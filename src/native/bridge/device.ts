import { AppLauncher } from '@capacitor/app-launcher'
import { Browser } from '@capacitor/browser'
import { Haptics, ImpactStyle } from '@capacitor/haptics'
import { Keyboard } from '@capacitor/keyboard'
import { Share } from '@capacitor/share'
import { nextTick } from 'vue'
import { isIpadOS } from '@/core/utils/device'
import { tellIOS } from './olderShells'
import { AppUpdate } from './plugins'
import { isAndroid, isIOS, isPluginShellSupported, versionIsBelow, versionIsFrom } from './shell'

interface Address {
  title?: string
  url: string
}

const openWindow = (url: string) => void window.open(url, '_blank')

export async function canShare(): Promise<boolean> {
  if (await isPluginShellSupported()) return (await Share.canShare()).value
  return 'share' in navigator || Boolean(isAndroid() && window.android?.share)
}

export async function share({ title, url }: Address): Promise<void> {
  const can = await canShare()
  if (can && (await isPluginShellSupported())) await Share.share({ title, url })
  else if (can && isAndroid() && window.android?.share) window.android.share(JSON.stringify({ text: url }))
  // who closes the sheet has changed his mind
  else if ('share' in navigator) await navigator.share({ title, url }).catch(() => {})
}

export const canOpenAppUrl = async (url: string) =>
  (await isPluginShellSupported()) && (await AppLauncher.canOpenUrl({ url })).value

/** Opens an address in the app that it belongs to. A newer phone app says whether there is one. */
export async function openAppUrl(url: string): Promise<{ completed: boolean } | undefined> {
  if (await isPluginShellSupported()) return AppLauncher.openUrl({ url })
  openWindow(url)
  return undefined
}

export async function openUrlInAppBrowser(url: string): Promise<void> {
  if (await versionIsFrom('4.0.3')) return Browser.open({ url })
  await nextTick()
  // a link gets through where a browser takes a new window for an advertisement
  const link = Object.assign(document.createElement('a'), { href: url, target: '_blank', hidden: true })
  document.body.append(link)
  link.click()
  setTimeout(() => link.remove(), 1000)
}

/** The address is for those whose app cannot find its own page in the store. */
export async function openAppStore(url: string): Promise<void> {
  if (await versionIsFrom('4.0.2')) await AppUpdate.openAppStore()
  else openWindow(url)
}

async function buzz(plugin: () => Promise<void>): Promise<void> {
  if (isAndroid()) return
  try {
    if (await isPluginShellSupported()) await plugin()
    else tellIOS('VibratePattern', [[1519, 100]])
  } catch {
    // a phone that cannot vibrate lies still
  }
}
export const vibrate = () => buzz(() => Haptics.vibrate())
export const hapticsImpact = () => buzz(() => Haptics.impact({ style: ImpactStyle.Medium }))

const isNewerIOS = async () => isIOS() && (await isPluginShellSupported())

export async function setupKeyboard(): Promise<void> {
  await setKeyboardAccessoryBar()
  if (!(await isNewerIOS())) return
  await Keyboard.addListener('keyboardDidShow', async () => {
    const field = document.activeElement
    await nextTick()
    field?.scrollIntoView({ behavior: 'smooth', block: 'center' })
  })
}

/** The bar above the keyboard that leads from field to field. */
export async function setKeyboardAccessoryBar(isVisible = true): Promise<void> {
  if (await isNewerIOS()) await Keyboard.setAccessoryBarVisible({ isVisible })
}

/** The older iPhone apps make the page smaller while the keyboard shows, if they are asked to. */
export async function minimizeView(minimized = true): Promise<void> {
  if (!isIOS() || isIpadOS() || (await isPluginShellSupported()) || !(await versionIsFrom('3.3.22'))) return
  tellIOS('minimizeViewOnInput', minimized)
}

export const supportVoiceRecording = async () => !isAndroid() || !(await versionIsBelow('3.3.27'))
