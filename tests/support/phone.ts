/** Plays the phone app around the page, of any generation and version. Also for journeys: `addInitScript(installPhone, …)`. */
export interface PhoneOptions {
  system: 'android' | 'ios'
  version: string
  /** What it says when asked, by plug-in and method, or by function. Changes count at once. */
  answers?: Record<string, unknown>
}

export interface Phone {
  /** what it was asked, with the arguments */
  asked: [what: string, ...with_: unknown[]][]
  answers: Record<string, unknown>
  /** Reports an event of a plug-in. */
  report(event: string, data?: object): void
}

// runs in the page as it stands here: it may use nothing from outside
export function installPhone({ system, version, answers: given = {} }: PhoneOptions): Phone {
  const [major = 0, minor = 0, patch = 0] = version.split('.').map(Number)
  const since = (first: number, second: number, third: number) => major - first || minor - second || patch - third
  const listeners: Record<string, ((data: object) => void)[]> = {}
  const phone: Phone = {
    asked: [],
    answers: { ...given },
    report: (event, data = {}) => (listeners[event] ?? []).forEach((listener) => listener(data)),
  }
  const ask = (what: string, ...arguments_: unknown[]) => {
    phone.asked.push([what, ...arguments_])
    return phone.answers[what]
  }
  const page = window as unknown as Record<string, unknown>

  if (major >= 4) {
    const plugins = {
      App: 'getInfo',
      AppLauncher: 'canOpenUrl openUrl',
      AppUpdate: 'openAppStore',
      AppUtilsPlugin: 'notifyFrontendReady',
      Badge: 'set',
      BrandingPlugin: 'getBranding',
      Browser: 'open',
      EnvironmentPlugin: 'switchEnv',
      Haptics: 'vibrate impact',
      // Android has no such bar
      Keyboard: system === 'ios' ? 'setAccessoryBarVisible' : '',
      PushNotificationsPlugin:
        'checkPermissions requestPermissions register checkRegistered removeAllDeliveredNotifications',
      Share: 'canShare share',
      ShortcutsPlugin: 'isShortcutsSupported setShortcuts',
    }
    const known = {
      'App.getInfo': { version, id: 'de.kivo.app' },
      'ShortcutsPlugin.isShortcutsSupported': { supported: true },
    }
    Object.assign(phone.answers, known, given)
    page[system === 'android' ? 'androidBridge' : 'webkit'] = { messageHandlers: { bridge: {} } }
    // the page's side of the plug-ins keeps the object that it finds at first
    page['Capacitor'] = Object.assign(page['Capacitor'] ?? {}, {
      PluginHeaders: Object.entries(plugins).map(([name, methods]) => ({
        name,
        methods: [
          ...methods.split(' ').map((method) => ({ name: method, rtype: 'promise' })),
          { name: 'addListener', rtype: 'callback' },
        ],
      })),
      nativePromise: (plugin: string, method: string, options?: object) =>
        Promise.resolve(options ? ask(`${plugin}.${method}`, options) : ask(`${plugin}.${method}`)),
      nativeCallback(_: string, __: string, { eventName }: { eventName: string }, listener: () => void) {
        ;(listeners[eventName] ??= []).push(listener)
        return Promise.resolve(eventName)
      },
    })
  } else if (system === 'android') {
    const functions = [
      ['version', 0, 0, 0],
      ['loadDATA', 0, 0, 0],
      ['saveURL', 0, 0, 0],
      ['share', 0, 0, 0],
      ['packageName', 3, 3, 29],
      ['branding', 3, 3, 29],
      ['requestPushNotificationPermission', 3, 4, 0],
      ['getFirebaseToken', 3, 4, 2],
      ['Load', 3, 4, 3],
    ] as const
    phone.answers['version'] = version
    page['android'] = Object.fromEntries(
      functions
        .filter(([, first, second, third]) => since(first, second, third) >= 0)
        .map(([name]) => [name, (...values: unknown[]) => ask(name, ...values)]),
    )
  } else {
    const handlers = 'Load SetBadge AskPush minimizeViewOnInput changeURL VibratePattern clearCache'.split(' ')
    const receive = (name: string) => ({ postMessage: (message: unknown) => void ask(name, message) })
    page['webkit'] = { messageHandlers: Object.fromEntries(handlers.map((name) => [name, receive(name)])) }
    page['iosAppVersion'] = version
    if (since(3, 3, 24) >= 0) Object.assign(page, { iosPackageName: 'de.kivo.app', iosBranding: given['branding'] })
  }
  page['phone'] = phone
  return phone
}
