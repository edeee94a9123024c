/*
 * Moves the application to another back end, by a key of the table or, for test environments, by a
 * whole address. The table is built once, when the module loads, and pairs each address with the
 * first iOS and Android version that knows its key. A browser simply goes to the address; a phone
 * app is told through the plug-in, the Android object or an iOS message, whichever its version
 * has.
 */
import { notice } from '@/core/notices/notices'
import { settings } from '@/core/settings/settings'
import { compareVersions } from '@/core/utils/versions'
import { tellIOS } from './olderShells'
import { EnvironmentPlugin } from './plugins'
import { getDevice, getVersion, isAndroid, isNative, isPluginShellSupported } from './shell'

interface Environment {
  url: string
  /** the first app version that knows it */
  can: { ios?: string; android?: string }
}

/**
 * MASTER_KIVX becomes master-kivx in the address. A text pattern replaces its first match only, so
 * a second underscore in a key would stay.
 */
const environment = (key: string, ios: string, android?: string): [string, Environment] => [
  key,
  { url: settings.environmentUrl.replace('*', key.toLowerCase().replace('_', '-')), can: { ios, android } },
]

/** The back ends that a phone app can be switched to. */
export const environments: Readonly<Record<string, Environment>> = Object.fromEntries([
  environment('PRODUCTION', '3.0.0', '3.0.0'),
  environment('APP', '3.3.23', '3.3.24'),
  environment('DEVELOPMENT', '3.0.0', '3.0.0'),
  environment('STAGING', '3.2.23'),
  environment('MASTER_KIVX', '3.6.3', '3.5.4'),
  environment('FEATURE', '3.3.20'),
  ...['CLASSBOOK', 'PLAYGROUND', 'QA1', 'QA2', 'QA3', 'CLASSBOOK-PERIODS'].map((key) => environment(key, '3.3.23')),
  ...Array.from({ length: 42 }, (_, index) => environment(`feature${index + 1}`, '3.3.27')),
])

const refuse = (title: string) => notice({ type: 'error', title })

export async function switchEnvironment(key: string): Promise<void> {
  // Looks at own keys only, so that an inherited name such as toString finds nothing.
  const target = Object.hasOwn(environments, key) ? environments[key] : undefined
  if (!target) return
  const device = getDevice()
  if (device === 'web') return location.assign(target.url)

  const version = await getVersion()
  const minimum = target.can[device]
  // An unknown version passes. A missing minimum refuses whatever the version is: STAGING has none
  // for Android.
  if (version && (!minimum || compareVersions(version, minimum) < 0)) {
    refuse(`The environment is not supported in your app version (${version} vs ${minimum ?? 'doesn´t exist'})`)
  } else if (await isPluginShellSupported()) await EnvironmentPlugin.switchEnv({ env: key })
  else if (isAndroid()) window.android?.saveURL?.(key)
  else tellIOS('changeURL', key)
}

/** Switches to the address of a test environment. */
export async function switchToKivxEnvironment(url: string): Promise<void> {
  if (!isNative()) location.assign(url)
  else if (await isPluginShellSupported()) await EnvironmentPlugin.switchEnv({ env: url })
  else refuse('This feature is not supported in app versions before 4.0.0')
}
