import { expect, it } from 'vitest'
import { open } from '@tests/open'

const page = { template: '<RouterView />' }
const signedOut = [
  ['/', undefined, '/'],
  ['/?branding=yax', undefined, '/?YAX=true'],
  ['/?branding=nobody', undefined, '/?NOBODY=true'],
  ['/', 'goethe', '/goethe/login'],
  ['/', 'undefined', '/'],
  ['/news', undefined, '/?branding=FENRA'],
  ['/news?branding=qoz', 'goethe', '/goethe/login'],
  ['/goethe/login', 'kivo', '/goethe/login'],
  ['/nowhere-known/login', undefined, '/select-school'],
  ['/no/such/page', undefined, '/no/such/page'],
  ['/sso-verify/goethe?error=access_denied&state=QOZ', undefined, '/goethe/login'],
] as const

it.each(signedOut)('leads a visitor of %s, who was at the school %s last, to %s', async (at, last, end) => {
  if (last) localStorage.setItem('slink', last)
  const { router } = await open(page, { at })
  await expect.poll(() => router.currentRoute.value.fullPath).toBe(end)
})

it.each([
  ['/', 'FENRA'],
  ['/?branding=yax', 'YAX'],
  ['/select-school', 'DRUX'],
])('opens %s in the edition %s, after one was stored', async (at, edition) => {
  localStorage.setItem('app_branding', 'DRUX')
  await open(page, { at })
  expect(localStorage.getItem('app_branding')).toBe(edition)
})

it.each(['/', '/goethe/login', '/sso-verify/goethe?code=c1'])('spares a signed-in user %s', async (at) => {
  const { router, sent } = await open(page, { as: 'anna', at })
  expect(router.currentRoute.value.name).toBe('feed')
  expect(sent('POST', '/auth/login-idm')).toEqual([])
})

it('first asks who has no last name to give it', async () => {
  const { router, platform } = await open(page, { as: 'anna', at: '/more' })
  expect(router.currentRoute.value.name).toBe('more')
  const { me } = await import('@/models/people/me')
  const { users } = await import('@/models/people/users')
  users.insertOrUpdate({ id: platform.person(7)!.id, lastname: '' })
  expect(me.value?.lastname).toBe('')
  await router.push('/news')
  expect(router.currentRoute.value.name).toBe('fill-user-details')
})
