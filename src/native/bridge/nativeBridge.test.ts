/*
 * Runs the bridge against phones that startPhone imitates by system and version, and compares what
 * the phone was asked, what its owner stored and which events were counted. Each test starts its
 * own phone or browser, calls the bridge and, where needed, plays the phone's part with report or
 * through the functions that the older apps call on window. Many versions stand right at a limit,
 * since the version decides between plug-ins, messages and nothing. Work that the bridge does not
 * wait for is met with waitFor or fake timers.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import { startPhone } from '@tests/startPhone'

// Fake clocks and spies on window would otherwise reach into the next test.
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

// The first pair says whether the plug-ins are there and whether the app is an older one, the
// second gives package name and branding. 3.10.0 and 10.0.0 hold the comparison to numbers: as
// text, 3.10.0 would come before 3.3.23 and 10.0.0 before 4.0.0.
it.each([
  ['android', '3.3.28', [false, true], [null, null]],
  ['android', '3.3.29', [false, true], ['de.kivo.app', 'QOZ']],
  ['ios', '3.3.23', [false, true], [null, null]],
  ['ios', '3.10.0', [false, true], ['de.kivo.app', 'QOZ']],
  ['android', '4.0.0', [true, false], ['de.kivo.app', 'QOZ']],
  ['ios', '10.0.0', [true, false], ['de.kivo.app', 'QOZ']],
] as const)('knows the %s app %s', async (system, version, generation, identity) => {
  // Answers for both generations at once. The plug-in gives the flavor in small letters, yet the
  // same capitals are expected from 4.0.0 on as before.
  const answers = { packageName: 'de.kivo.app', branding: 'QOZ', 'BrandingPlugin.getBranding': { flavor: 'qoz' } }
  const { bridge } = startPhone({ system, version, answers })
  expect([bridge.getDevice(), bridge.isNative(), await bridge.getVersion()]).toEqual([system, true, version])
  expect([await bridge.isPluginShellSupported(), await bridge.isOlderNativeVersion()]).toEqual(generation)
  expect([await bridge.getPackageName(), await bridge.getBranding()]).toEqual(identity)
})

it('takes the name of no edition for none', async () => {
  const answers = { 'BrandingPlugin.getBranding': { flavor: 'kivo' } }
  const { bridge } = startPhone({ system: 'ios', version: '4.1.0', answers })
  expect(await bridge.getBranding()).toBeNull()
})

describe('in a browser', () => {
  it('asks no plug-in, and does what a browser can', async () => {
    const { bridge, owner, askedInBrowser } = startPhone()
    const open = vi.spyOn(window, 'open').mockReturnValue(null)
    // As a handler it fails the test if a browser ever calls it.
    const nothing = () => {
      throw new Error('called')
    }
    await bridge.initialize()
    await bridge.notifyFrontendReady()
    await bridge.listenPushNotificationsAction(nothing)
    await bridge.listenNativeShortcuts(nothing)
    await bridge.setNativeShortcuts([{ type: 'de.kivo.app.login-start-help', title: 'Hilfe' }])
    await bridge.setPushNotification()
    await bridge.retryPushNotification()
    await bridge.setNativeBadge(3)
    await bridge.resetNativeBadge()
    await bridge.vibrate()
    await bridge.hapticsImpact()
    await bridge.minimizeView()
    await bridge.setKeyboardAccessoryBar(false)
    await bridge.share({ title: 'Kivo', url: 'https://kivo.example' })
    // A name that every object inherits. A plain look into the table would find a function and go
    // on with it.
    await bridge.switchEnvironment('toString')
    expect([await bridge.getVersion(), await bridge.getBranding(), bridge.getDevice()]).toEqual([null, null, 'web'])
    expect([await bridge.canOpenAppUrl('meet://1'), await bridge.hasPushNotifications()]).toEqual([false, false])
    // Voice recording depends on the version on Android only, so a browser has it. The two empty
    // lists say that no token was saved and no plug-in asked.
    expect([await bridge.supportVoiceRecording(), owner.savePushToken.mock.calls, askedInBrowser()]).toEqual([
      true,
      [],
      [],
    ])

    await bridge.openAppUrl('https://kivo.example/a')
    await bridge.openAppStore('https://kivo.example/b')
    // The spy has been there since the start, so the exact list also shows that none of the calls
    // above opened a window.
    expect(open.mock.calls.map(([url]) => url)).toEqual(['https://kivo.example/a', 'https://kivo.example/b'])
  })
})

describe('with plug-ins', () => {
  const granted = { 'PushNotificationsPlugin.checkPermissions': { receive: 'granted' } }

  // The answer stays at prompt until the phone's answers are changed below, so registering does
  // not depend on what the request brought.
  it('registers for pushes once the user was asked, and hands the token to the platform', async () => {
    const answers = { 'PushNotificationsPlugin.checkPermissions': { receive: 'prompt' } }
    const { bridge, owner, phone, asked, events } = startPhone({ system: 'ios', version: '4.2.0', answers })
    await bridge.initialize()
    await bridge.setPushNotification()
    expect(asked()).toEqual([
      ['Keyboard.setAccessoryBarVisible', { isVisible: true }],
      ['PushNotificationsPlugin.requestPermissions'],
      ['PushNotificationsPlugin.register'],
    ])
    // Nothing reads the permission again after the request. The consent moves on only when a token
    // arrives.
    expect(owner.device.consent).toBe('PENDING')

    // Changed before the token is reported, because the registration listener reads the permission
    // at that moment.
    Object.assign(phone.answers, granted)
    phone.report('registration', { value: 'abc' })
    await vi.waitFor(() => expect(owner.savePushToken).toHaveBeenCalledWith({ token: 'abc', consentState: 'ACCEPTED' }))
    phone.report('registration', { value: 'abc' })
    phone.report('registration', { value: 'def' })
    await vi.waitFor(() => expect(owner.device.firebaseToken).toBe('def'))
    // PENDING and ACCEPTED count once each, though both are seen several times. The first abc
    // replaces no token and the second is the same, so only def counts as a change.
    expect(events()).toEqual(['push-notification-consent', 'push-notification-consent', 'push-token-change'])
  })

  // The retry still stores DENIED, then ends before the request. The badge asks for nothing
  // either, as it needs the same permission.
  it('does not ask again who has refused', async () => {
    const answers = { 'PushNotificationsPlugin.checkPermissions': { receive: 'denied' } }
    const { bridge, owner, asked } = startPhone({ system: 'android', version: '4.2.0', answers })
    await bridge.retryPushNotification()
    await bridge.setNativeBadge(3)
    expect([asked(), owner.device.consent]).toEqual([[], 'DENIED'])
  })

  it('hands over tapped pushes and pressed shortcuts', async () => {
    const { bridge, phone } = startPhone({ system: 'android', version: '4.0.0' })
    const heard: unknown[] = []
    await bridge.listenPushNotificationsAction((data) => heard.push(data))
    await bridge.listenNativeShortcuts((name) => heard.push(name))
    phone.report('pushNotificationActionPerformed', { notification: { data: { cache_token: 'x' } } })
    // A press without a type must not reach the handler; of the other one only the route name
    // after the package name does.
    phone.report('onPressShortcut', {})
    phone.report('onPressShortcut', { type: 'de.kivo.app.login-start-help' })
    expect(heard).toEqual([{ cache_token: 'x' }, 'login-start-help'])
  })

  it('clears badge and delivered pushes, and lives with a refusal', async () => {
    const answers = { ...granted, 'PushNotificationsPlugin.checkRegistered': { registered: true } }
    const { bridge, asked, phone, reports } = startPhone({ system: 'ios', version: '4.0.0', answers })
    await bridge.resetNativeBadge()
    const cleared = ['Badge.set', 'PushNotificationsPlugin.removeAllDeliveredNotifications']
    // The bridge starts both clearings without waiting for them, so the test waits, and accepts
    // them in either order.
    await vi.waitFor(() => expect(asked().map(([what]) => what)).toEqual(expect.arrayContaining(cleared)))
    // Only the badge fails now. One report, not two, shows that the other clearing went through by
    // itself.
    phone.answers['Badge.set'] = Promise.reject(new Error('no badge'))
    await bridge.resetNativeBadge()
    await vi.waitFor(() => expect(reports()).toHaveLength(1))
  })

  // The store plug-in is used from 4.0.2 and the in-app browser from 4.0.3, so each version adds
  // one step.
  it.each([
    ['4.0.1', []],
    ['4.0.2', ['AppUpdate.openAppStore']],
    ['4.0.3', ['AppUpdate.openAppStore', 'Browser.open']],
  ])('uses in version %s the plug-ins that it has', async (version, plugins) => {
    const { bridge, asked } = startPhone({ system: 'ios', version })
    vi.spyOn(window, 'open').mockReturnValue(null)
    // Without the browser plug-in the address is opened by a click on a temporary link, which must
    // lead nowhere here.
    const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {})
    await bridge.openAppStore('https://store.example')
    await bridge.openUrlInAppBrowser('https://kivo.example')
    expect(asked().map(([what]) => what)).toEqual(plugins)
    // Both plug-ins are named for 4.0.3 only, so there no link is clicked; the other two versions
    // click once.
    expect(click).toHaveBeenCalledTimes(plugins.length === 2 ? 0 : 1)
  })
})

describe('in older apps', () => {
  // Only the last name of each list is expected. For 3.4.2 that is getFirebaseToken: where the app
  // has it, loadDATA is not read.
  it.each([
    ['3.4.2', ['loadDATA', 'getFirebaseToken']],
    ['3.4.3', ['Load']],
  ])('starts Android %s in its way', async (version, steps) => {
    // Has to come before initialize, or the ten seconds until the token is loaded would run on the
    // real clock.
    vi.useFakeTimers()
    const { bridge, owner, asked } = startPhone({
      system: 'android',
      version,
      answers: { getFirebaseToken: 'abc' },
    })
    await bridge.initialize()
    await vi.advanceTimersByTimeAsync(10_000)
    expect(asked().map(([what]) => what)).toEqual(steps.slice(-1))
    expect(owner.savePushToken).toHaveBeenCalledTimes(version === '3.4.2' ? 1 : 0)
  })

  it('finds the token of the first Android apps in their script', () => {
    const { bridge, phone } = startPhone({ system: 'android', version: '3.3.10' })
    expect(bridge.getAndroidToken()).toBeNull()
    // Two assignments, the first one empty: the last must win. Before this line the script holds
    // no token, and the result is null.
    phone.answers['loadDATA'] = "var token = '';\ntoken = 'abc'; tokenChanged()"
    expect(bridge.getAndroidToken()).toBe('abc')
  })

  // 3.3.28 is the first iOS version for which loadPushToken sets no timer. Both versions get the
  // same Load message.
  it.each([
    ['3.3.27', 1],
    ['3.3.28', 0],
  ])('sends the stored token for iOS %s %i times', async (version, times) => {
    vi.useFakeTimers()
    const { bridge, owner, asked } = startPhone({ system: 'ios', version })
    await bridge.initialize()
    await vi.advanceTimersByTimeAsync(10_000)
    expect([asked(), owner.savePushToken.mock.calls.length]).toEqual([[['Load', '']], times])
  })

  // The function on window exists only after initialize. Consent true becomes ACCEPTED, as 3.4.0
  // lies above the iOS limit of 3.3.33.
  it('keeps a real token when none comes, and forgets what was none', async () => {
    const { bridge, owner } = startPhone({ system: 'ios', version: '3.4.0' })
    await bridge.initialize()
    window.updateFCMTokeniOS?.('abc', true)
    await vi.waitFor(() => expect(owner.savePushToken).toHaveBeenCalled())
    await bridge.setPushToken(null)
    expect([owner.device.firebaseToken, owner.device.consent]).toEqual(['abc', 'ACCEPTED'])
    // The word null stored as text is no token, so the next empty answer removes it, while abc
    // survived the same call.
    owner.device.firebaseToken = 'null'
    await bridge.setPushToken(null)
    expect(owner.device.firebaseToken).toBeNull()
  })

  it('hands over the push that opened the application, or waits for the next', async () => {
    const { bridge } = startPhone({ system: 'ios', version: '3.4.0' })
    const heard: unknown[] = []
    // An object in place of window, so that the waiting push does not stay for other tests. Since
    // a push is found, no function is put on it to wait for more.
    const host = { iosLastPushData: '{"cache_token":"x"}' } as unknown as Window & typeof globalThis
    await bridge.listenPushNotificationsAction((data) => heard.push(data), host)
    expect([heard, host.setIOSPushData]).toEqual([['{"cache_token":"x"}'], undefined])
    await bridge.listenPushNotificationsAction((data) => heard.push(data))
    window.setIOSPushData?.({ cache_token: 'y' })
    expect(heard[1]).toEqual({ cache_token: 'y' })
  })

  // 3.3.26 is enough for APP, which needs 3.3.24 on Android, but not for voice recording, which
  // needs 3.3.27. The title is not shared and vibrating asks nothing.
  it('shares and switches on Android as the app can', async () => {
    const { bridge, asked } = startPhone({ system: 'android', version: '3.3.26' })
    await bridge.share({ title: 'Kivo', url: 'https://kivo.example' })
    await bridge.switchEnvironment('APP')
    await bridge.vibrate()
    expect(await bridge.supportVoiceRecording()).toBe(false)
    expect(asked()).toEqual([
      ['share', '{"text":"https://kivo.example"}'],
      ['saveURL', 'APP'],
    ])
  })

  // STAGING needs 3.2.23 and goes out; APP needs 3.3.23 and is refused, so it leaves no message.
  // 3.3.22 is also the first version that makes the page smaller.
  it('speaks to the iPhone by messages', async () => {
    const { bridge, asked } = startPhone({ system: 'ios', version: '3.3.22' })
    await bridge.vibrate()
    await bridge.setNativeBadge(4)
    await bridge.minimizeView()
    await bridge.setPushNotification()
    await bridge.switchEnvironment('STAGING')
    await bridge.switchEnvironment('APP')
    expect(asked()).toEqual([
      ['VibratePattern', [[1519, 100]]],
      ['SetBadge', 4],
      ['minimizeViewOnInput', true],
      ['AskPush', ''],
      ['changeURL', 'STAGING'],
    ])
  })
})

// STAGING has no Android minimum, so even 4.1.0 is refused. On iOS one step below the minimum is
// enough for a refusal.
it.each([
  ['android', '4.1.0', 'STAGING', '4.1.0 vs doesn´t exist'],
  ['ios', '3.3.22', 'APP', '3.3.22 vs 3.3.23'],
] as const)('says on %s %s that it cannot switch to %s', async (system, version, key, reason) => {
  const { bridge, asked } = startPhone({ system, version })
  const notices = await import('@/core/notices/notices')
  const notice = vi.spyOn(notices, 'notice')
  await bridge.switchEnvironment(key)
  expect(notice.mock.calls[0]?.[0].title).toContain(reason)
  expect(asked()).toEqual([])
})
