/*
 * Plays the phone around Ben's page: a script put in before the page loads answers its plugin
 * calls, events are then reported into the page, and the sandbox platform and the address of the
 * page show what came of them.
 */
import { expect, it } from 'vitest'
import { sandbox, signIn } from '../support/journey.ts'
import { installPhone, type Phone } from '../support/phone.ts'
import { devicesOf } from '../../sandbox/areas/devices.ts'

/**
 * Evaluate runs this inside the page, so it can use its argument and the window, but no other
 * value of this module.
 */
const report = ({ event, data }: { event: string; data: object }) =>
  (window as unknown as { phone: Phone }).phone.report(event, data)

it('gives the platform the address of the phone, and leads from a tapped push to its chat', async () => {
  const [ben] = await signIn('ben')
  const answers = { 'PushNotificationsPlugin.checkPermissions': { receive: 'granted' } }
  await ben.addInitScript(installPhone, { system: 'android' as const, version: '4.1.0', answers })
  await ben.goto('/more')
  const told = (what: string) =>
    expect
      .poll(() => ben.evaluate(() => (window as unknown as { phone: Phone }).phone.asked.map(([name]) => name)))
      .toContain(what)
  await told('ShortcutsPlugin.setShortcuts')
  await told('Badge.set')

  await ben.evaluate(report, { event: 'registration', data: { value: 'phone-of-ben' } })
  await expect.poll(() => devicesOf(sandbox.platform).devices).toEqual([{ user_id: 8, token: 'phone-of-ben' }])
  async function tap(path: string) {
    // The notification carries just a token, so the entry under that token has to stand before the
    // tap is reported.
    devicesOf(sandbox.platform).pushed.set(path, path)
    const notification = { data: { cache_token: path } }
    await ben.evaluate(report, { event: 'pushNotificationActionPerformed', data: { notification } })
    await expect.poll(() => new URL(ben.url()).pathname).toBe(path)
  }
  await tap('/news/15')
  // Matches a heading only while it has the focus, so the style check also fails if the focus
  // never got there.
  const heading = ben.locator('h1:focus')
  expect(await heading.evaluate((element) => getComputedStyle(element).boxShadow)).toBe('none')
  await tap('/channels/12/chat')
})
