import { expect, it } from 'vitest'
import { sandbox, signIn } from '../support/journey.ts'
import { installPhone, type Phone } from '../support/phone.ts'
import { devicesOf } from '../../sandbox/areas/devices.ts'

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
  devicesOf(sandbox.platform).pushed.set('abc', '/channels/12/chat')
  const notification = { data: { cache_token: 'abc' } }
  await ben.evaluate(report, { event: 'pushNotificationActionPerformed', data: { notification } })
  await expect.poll(() => new URL(ben.url()).pathname).toBe('/channels/12/chat')
})
