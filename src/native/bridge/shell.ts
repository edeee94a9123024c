import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import type { BrandingKey } from '@/core/editions/BrandingConfig'
import { isBrandingKey } from '@/core/editions/brandingRegistry'
import { compareVersions } from '@/core/utils/versions'
import { AppUtilsPlugin, BrandingPlugin } from './plugins'
import './olderShells'

/**
 * Which phone app the page runs in. Those from 4.0.0 on have plug-ins, the older ones put an interface into the page.
 * In a browser there is no version, so it counts neither as older nor as newer than any.
 */
export const isAndroid = () => Boolean(window.android?.version) || Capacitor.getPlatform() === 'android'
export const isIOS = () =>
  Boolean(window.webkit?.messageHandlers && window.iosAppVersion) || Capacitor.getPlatform() === 'ios'
export const isNative = () => isAndroid() || isIOS()
export const getDevice = () => (isAndroid() ? 'android' : isIOS() ? 'ios' : 'web')

export async function getVersion(): Promise<string | null> {
  if (!isNative()) return null
  if (window.android?.version) return window.android.version()
  if (isIOS() && window.iosAppVersion) return window.iosAppVersion
  return (await App.getInfo()).version
}

export async function versionIsFrom(minimum: string): Promise<boolean> {
  const version = await getVersion()
  return version !== null && compareVersions(version, minimum) >= 0
}
export async function versionIsBelow(limit: string): Promise<boolean> {
  const version = await getVersion()
  return version !== null && compareVersions(version, limit) < 0
}
export const isPluginShellSupported = () => versionIsFrom('4.0.0')
export const isOlderNativeVersion = () => versionIsBelow('4.0.0')

export async function notifyFrontendReady(): Promise<void> {
  if (await isPluginShellSupported()) await AppUtilsPlugin.notifyFrontendReady()
}

export async function getPackageName(): Promise<string | null> {
  if (await isPluginShellSupported()) return (await App.getInfo()).id
  if (isAndroid() && (await versionIsFrom('3.3.29'))) return window.android?.packageName?.() ?? null
  if (isIOS() && (await versionIsFrom('3.3.24'))) return window.iosPackageName ?? null
  return null
}

async function getFlavour(): Promise<string | null | undefined> {
  if (await isPluginShellSupported()) return (await BrandingPlugin.getBranding()).flavor.toUpperCase()
  if (isAndroid() && (await versionIsFrom('3.3.29'))) return window.android?.branding?.()
  if (isIOS() && (await versionIsFrom('3.3.24'))) return window.iosBranding
  return null
}

/** The edition that the phone app was built for, unless we have no such edition. */
export async function getBranding(): Promise<BrandingKey | null> {
  const flavour = await getFlavour()
  return isBrandingKey(flavour) ? flavour : null
}

export const reload = () => location.reload()
