/*
 * Checks which signs notifyUser gives for a message: a sound, a notice on the page, a system
 * notice or a blinking title. The choice depends on focus, permission, device, muting and whether
 * the chat is open. The browser's side is replaced by spies and a fake Notification class. Before
 * each test the window has focus, the permission is granted and the device is a desktop; the tests
 * change just what they need.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import * as notices from '@/core/notices/notices'
import * as navigation from '@/core/routing/navigation'
import { analytics } from '@/native/analytics/analytics'
import { clearPageTitleInterval } from '@/native/sounds/pageTitle'
import { messageAlert } from './messageAlert'

const alert = { is_muted: false, name: 'chat.message.sent', title: 'Klasse 7b', body: 'Ja', uri: '/channels/12/chat' }
const shown: SystemNotice[] = []

/**
 * Takes the place of the browser's Notification. Each instance adds itself to shown, so a test can
 * count the notices and press one by calling its onclick.
 */
class SystemNotice {
  static permission = 'granted'
  static requestPermission = vi.fn()
  onclick?: () => void
  constructor(readonly title: string) {
    shown.push(this)
  }
}

let sound = vi.fn()
let notice = vi.fn()
const see = (visible: boolean) => vi.spyOn(document, 'hasFocus').mockReturnValue(visible)
const useDevice = (agent: string) => vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent)

beforeEach(() => {
  vi.useFakeTimers()
  shown.length = 0
  document.title = 'Chats'
  Object.assign(window, { Notification: SystemNotice })
  SystemNotice.permission = 'granted'
  SystemNotice.requestPermission.mockClear()
  sound = vi.spyOn(HTMLMediaElement.prototype, 'play') as never
  notice = vi.spyOn(notices, 'notice').mockReturnValue() as never
  useDevice(
    'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/130.0 Safari/537.36',
  )
  see(true)
})
afterEach(() => {
  // Cleared while the fake timers are still installed, since the interval was started with them.
  clearPageTitleInterval()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

it('plays a sound and shows a notice that leads to the chat', () => {
  messageAlert.notifyUser(alert)
  expect(sound).toHaveBeenCalledOnce()
  expect(notice).toHaveBeenCalledWith(
    expect.objectContaining({ group: 'update', title: 'Klasse 7b', text: 'Ja', data: { uri: '/channels/12/chat' } }),
  )
})

it('leaves open menus open', () => {
  const menu = vi.fn()
  // Stands for a menu that closes on a click anywhere: an alert that set off a click on the page
  // would be noticed here.
  document.addEventListener('click', menu, { once: true })
  messageAlert.notifyUser(alert)
  expect(menu).not.toHaveBeenCalled()
})

it('only sounds for the open chat, and says nothing of muted ones', () => {
  messageAlert.notifyUser(alert, true)
  // Spied on only after the first alert, so the one event counted belongs to the muted message,
  // which is recorded although it gives no sign.
  const events = vi.spyOn(analytics, 'addEvent')
  messageAlert.notifyUser({ ...alert, is_muted: true })
  expect([sound.mock.calls.length, notice.mock.calls.length, events.mock.calls.length]).toEqual([1, 0, 1])
})

it('blinks, and tells the desktop, while somebody looks elsewhere', () => {
  const goTo = vi.spyOn(navigation, 'goTo').mockResolvedValue(undefined)
  vi.spyOn(window, 'focus').mockReturnValue()
  see(false)
  messageAlert.notifyUser(alert)
  messageAlert.notifyUser(alert, true)
  expect([shown.length, notice.mock.calls.length]).toEqual([2, 0])
  // The second notice came from the chat that is already open, so pressing it leads nowhere, while
  // the first one opens its chat.
  shown[1]!.onclick?.()
  expect(goTo).not.toHaveBeenCalled()
  shown[0]!.onclick?.()
  expect(goTo).toHaveBeenCalledWith('/channels/12/chat')

  // of a group with an asterisk of its own
  document.title = '*Chor*'
  // Each step of a second switches the title: marked, plain, marked. The mark is put in front and
  // taken off again, and the title's own asterisks have to survive that.
  const titles = [0, 1, 2].map(() => {
    vi.advanceTimersByTime(1000)
    return document.title
  })
  see(true)
  vi.advanceTimersByTime(1000)
  expect([...titles, document.title]).toEqual(['* *Chor*', '*Chor*', '* *Chor*', '*Chor*'])
})

it.each(['default', 'denied'])(
  'shows its own notice while the permission is %s, and asks within a press',
  (permission) => {
    SystemNotice.permission = permission
    see(false)
    messageAlert.notifyUser(alert)
    // Two alerts come before the press, and two presses follow. Still the user is asked once, and
    // not at all after a refusal.
    messageAlert.notifyUser(alert)
    expect([shown.length, notice.mock.calls.length]).toEqual([0, 2])
    expect(SystemNotice.requestPermission).not.toHaveBeenCalled()
    document.body.click()
    document.body.click()
    expect(SystemNotice.requestPermission).toHaveBeenCalledTimes(permission === 'default' ? 1 : 0)
  },
)

it('is silent on phones, which have sounds of their own', () => {
  useDevice('Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148')
  see(false)
  messageAlert.notifyUser(alert)
  // Without focus, a desktop title would have begun to blink by now; here it must still read
  // "Chats".
  vi.advanceTimersByTime(1000)
  expect([sound.mock.calls.length, shown.length, notice.mock.calls.length, document.title]).toEqual([0, 0, 1, 'Chats'])
})
