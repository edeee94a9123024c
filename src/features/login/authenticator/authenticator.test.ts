import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { open } from '@tests/open'
import * as notices from '@/core/notices/notices'
import { moved } from '@/kit/lists/moved'
import { formatKey, secretOf } from './formatKey'
import { useCodes } from './useCodes'
import { keysOf } from '../../../../sandbox/servers/two-factor'

// there is no page that could complete the address
vi.mock('@/core/settings/settings', async (original) => {
  const { settings } = await original<typeof import('@/core/settings/settings')>()
  return { settings: { ...settings, twoFactorUrl: `${location.origin}/sandbox/two-factor` } }
})

const page = { template: '<RouterView />' }
const store = (codes: object[]) => localStorage.setItem('codes_2fa', JSON.stringify(codes))
const stored = () => JSON.parse(localStorage.getItem('codes_2fa') ?? '[]') as unknown
const secret = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567'

it.each([
  ['abcd efgh 1082', 'ABCD EFGH IOB2'],
  ['   ', ''],
  ['abc', 'ABC'],
])('shows the key %j as %j', (typed, shown) => expect(formatKey(typed)).toBe(shown))

it.each([
  ['otpauth://totp/Portal?secret=abcdefgh&issuer=X', 'abcdefgh'],
  ['otpauth://totp/Portal?secret=abc9', undefined],
  ['https://portal.example/', undefined],
  ['just a text', undefined],
])('finds in the scanned %j the secret %j', (text, found) => expect(secretOf(text)).toBe(found))

it('registers a typed key once, shows its code, and tells the service nothing of the platform', async () => {
  const { screen, user, router, platform, sent } = await open(page, { at: '/goethe/authenticator/setup-key' })
  await user.type(await screen.findByLabelText('Setup-Schlüssel'), secret.slice(1))
  await user.type(await screen.findByLabelText('Name'), 'Portal')
  await user.click(await screen.findByRole('button', { name: 'Weiter' }))
  await screen.findByRole('alert')
  expect(keysOf(platform).size).toBe(0)

  await user.type(screen.getByLabelText('Setup-Schlüssel'), 'A')
  await user.dblClick(await screen.findByRole('button', { name: 'Weiter' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('authenticator-start')
  await screen.findByRole('button', { name: /^\d{3} \d{3}\s*Portal$/ })
  expect(keysOf(platform).size).toBe(1)
  expect(stored()).toEqual([{ uuid: [...keysOf(platform).keys()][0], name: 'Portal' }])
  const codes = platform.received.filter(({ path }) => path.includes('codes'))
  expect(codes.length || sent('POST', '/codes').length).toBeGreaterThan(0)
  for (const { headers } of codes)
    for (const name of ['authorization', 'frontend-version', 'released-at']) expect(headers).not.toHaveProperty(name)
})

it('lets somebody correct a key in the middle', async () => {
  const { screen, user } = await open(page, { at: '/goethe/authenticator/setup-key' })
  const field = await screen.findByLabelText<HTMLInputElement>('Setup-Schlüssel')
  await user.type(field, 'abcdefgh')
  field.setSelectionRange(6, 6)
  await user.keyboard('{Backspace}xy')
  expect([field.value, field.selectionStart]).toEqual(['ABCD XYFG H', 7])
})

it('forgets a code only when the service does not know it, and takes over that of an older version', async () => {
  const { screen, platform, router } = await open(page, { at: '/goethe/login' })
  keysOf(platform).set('known', Buffer.from('key'))
  keysOf(platform).set('former', Buffer.from('key'))
  store([
    { uuid: 'known', name: '', totp: '123456' },
    { uuid: 'gone', name: 'Gone' },
  ])
  localStorage.setItem('2FA_UUID', 'former')
  await router.push('/goethe/authenticator/start')
  await expect.poll(() => screen.queryAllByRole('button', { name: /^\d{3} \d{3}/ }).length).toBe(2)
  expect(stored()).toEqual([
    { uuid: 'known', name: '' },
    { uuid: 'former', name: 'Name des Codes' },
  ])
  expect(localStorage.getItem('2FA_UUID')).toBe(null)
})

it.each([
  ['fails', { status: 500 }, 'Erneut versuchen'],
  ['answers without codes', { status: 200, body: {} }, 'Erneut versuchen'],
  ['leaves them out for once', { status: 200, body: { data: [] } }, 'Code hinzufügen'],
])('keeps the codes when the service %s', async (_, answer, button) => {
  store([{ uuid: 'known', name: 'Portal' }])
  const { screen, platform, router } = await open(page, { at: '/goethe/login' })
  platform.rules.push({ path: '*', ...answer })
  await router.push('/goethe/authenticator/start')
  await screen.findByRole('button', { name: button })
  expect(stored()).toEqual([{ uuid: 'known', name: 'Portal' }])
})

it('keeps what was sorted and removed while the codes were on their way', async () => {
  const { platform } = await open(page, { at: '/goethe/login' })
  const names = ['a', 'b', 'c']
  for (const name of names) keysOf(platform).set(name, Buffer.from('key'))
  store(names.map((name) => ({ uuid: name, name })))
  const scope = effectScope()
  const { codes, updateCodes, reorder, remove } = scope.run(useCodes)!
  await expect.poll(() => codes.value.length).toBe(3)
  let answer = () => {}
  platform.rules.push({ method: 'POST', path: '*', until: new Promise((resolve) => (answer = resolve)) })
  const update = updateCodes()
  reorder(moved(codes.value, 0, 2))
  await remove('b')
  answer()
  await update
  scope.stop()
  expect(codes.value.map(({ name }) => name)).toEqual(['c', 'a'])
})

it('asks again for the codes when told to, and says so when one cannot be removed', async () => {
  const told = vi.spyOn(notices, 'notice')
  const { screen, user, platform, router } = await open(page, { at: '/goethe/login' })
  keysOf(platform).set('known', Buffer.from('key'))
  store([{ uuid: 'known', name: 'Portal' }])
  platform.rules.push({ method: 'POST', path: '*', status: 0, times: 1 })
  await router.push('/goethe/authenticator/start')
  await user.click(await screen.findByRole('button', { name: 'Erneut versuchen' }))
  await screen.findByRole('button', { name: /Portal/ })

  platform.rules.push({ method: 'DELETE', path: '*', status: 500, times: 1 })
  await user.click(screen.getByRole('button', { name: 'Bearbeiten' }))
  await user.click(screen.getByRole('button', { name: 'Löschen Portal' }))
  await user.click(await screen.findByRole('button', { name: 'Code entfernen' }))
  await expect.poll(() => told.mock.calls.length).toBe(1)
  expect(stored()).toEqual([{ uuid: 'known', name: 'Portal' }])
})
