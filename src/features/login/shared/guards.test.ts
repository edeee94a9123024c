import { expect, it } from 'vitest'
import { open } from '@tests/open'

const page = { template: '<RouterView />' }
const signedOut = [
  ['/', undefined, '/'],
  ['/', 'goethe', '/goethe/login'],
  ['/', 'undefined', '/'],
  ['/news?branding=qoz', 'goethe', '/goethe/login'],
  ['/goethe/login', 'kivo', '/goethe/login'],
  ['/goethe/register/activate', undefined, '/goethe/login'],
  ['/nowhere-known/login', undefined, '/select-school'],
  ['/no/such/page', undefined, '/no/such/page'],
  ['/sso-verify/goethe?error=access_denied&state=QOZ', undefined, '/goethe/login'],
] as const

it.each(signedOut)('leads a visitor of %s, who was at the school %s last, to %s', async (at, last, end) => {
  if (last) localStorage.setItem('slink', last)
  const { router } = await open(page, { at })
  await expect.poll(() => router.currentRoute.value.fullPath).toBe(end)
})

it.each(['/', '/goethe/login', '/sso-verify/goethe?code=c1'])('spares a signed-in user %s', async (at) => {
  const { router, sent } = await open(page, { as: 'anna', at })
  expect(router.currentRoute.value.name).toBe('feed')
  expect(sent('POST', '/auth/login-idm')).toEqual([])
})

it('leaves the history as it is when somebody goes back to the start page', async () => {
  const { router } = await open(page, { at: '/' })
  await router.push('/select-school')
  router.back()
  await expect.poll(() => router.currentRoute.value.fullPath).toBe('/?redirect=true')
  expect(router.options.history.state['forward']).toBe('/select-school')
})
