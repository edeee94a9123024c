import { ShortcutsPlugin, type Shortcut } from './plugins'
import { isPluginShellSupported } from './shell'

export async function setNativeShortcuts(items: Shortcut[] = []): Promise<void> {
  if (!(await isPluginShellSupported())) return
  if ((await ShortcutsPlugin.isShortcutsSupported()).supported) await ShortcutsPlugin.setShortcuts({ items })
}

/** Calls the handler with the route name of a pressed shortcut. */
export async function listenNativeShortcuts(handler: (routeName: string) => unknown): Promise<void> {
  if (!(await isPluginShellSupported())) return
  await ShortcutsPlugin.addListener('onPressShortcut', ({ type }) => {
    // three parts of the package name come first
    const routeName = type?.split('.')[3]
    if (routeName) handler(routeName)
  })
}
