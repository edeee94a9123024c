/*
 * Checks where the router takes people who open or change an address, depending on whether they
 * are signed in, which school they used last and what the platform answers. Most tests open the
 * application at an address and compare the route on which it settles. Others navigate afterwards,
 * because the platform must first be told to fail or to change a school.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { useSchoolBrandingStore } from '@/store/session/schoolBranding'

const page = { template: '<RouterView />' }
/**
 * Each row has the address, the stored short link and the full path at the end. The school in the
 * address wins over the stored one, and a stored text "undefined" counts as no school.
 */
const signedOut = [
  ['/', undefined, '/'],
  ['/', 'goethe', '/goethe/login'],
  ['/', 'undefined', '/'],
  ['/news?branding=qoz', 'goethe', '/goethe/login'],
  ['/goethe/login', 'kivo', '/goethe/login'],
  ['/goethe/register/activate', undefined, '/goethe/login'],
  ['/Goethe/register/activate/leni23456789', undefined, '/goethe/register/activate/leni23456789'],
  ['/nowhere-known/login', undefined, '/select-school'],
  ['/no/such/page', undefined, '/no/such/page'],
  ['/sso-verify/goethe?error=access_denied&state=QOZ', undefined, '/goethe/login'],
] as const

it.each(signedOut)('leads a visitor of %s, who was at the school %s last, to %s', async (at, last, end) => {
  // This has to come before `open`, which already runs the first navigation. It is the key that
  // `lastSchool` reads.
  if (last) localStorage.setItem('slink', last)
  const { router } = await open(page, { at })
  await expect.poll(() => router.currentRoute.value.fullPath).toBe(end)
})

it.each(['/', '/goethe/login', '/sso-verify/goethe?code=c1'])('spares a signed-in user %s', async (at) => {
  const { router, sent } = await open(page, { as: 'anna', at })
  expect(router.currentRoute.value.name).toBe('feed')
  // The code in the third address must not start another sign-in for somebody who has a session.
  expect(sent('POST', '/auth/login-idm')).toEqual([])
})

it.each([
  ['/login/goethe/forgot', 'Wie setze ich mein Passwort zurück?'],
  ['/login/goethe/lost', 'Neu laden'],
  ['/goethe/register/activate/leni23456789', 'Neu laden'],
])('leaves a visitor at %s as long as nobody says which school that is', async (at, shown) => {
  // Starts on a page without a school, so that the rule below is in place before the router has to
  // look one up.
  const { screen, router, platform } = await open(page, { at: '/help/start' })
  platform.rules.push({ path: '/find-schools', status: 503 })
  await router.push(at)
  await screen.findByText(shown)
  // Gives a late redirect time to happen before the address is compared.
  await new Promise((passed) => setTimeout(passed, 100))
  expect(router.currentRoute.value.fullPath).toBe(at)
})

it('leaves the history as it is when somebody goes back to the start page', async () => {
  const { router } = await open(page, { at: '/' })
  await router.push('/select-school')
  router.back()
  await expect.poll(() => router.currentRoute.value.fullPath).toBe('/?redirect=true')
  // A push to the start page would have cleared the forward entry. That it is still there shows
  // that the way forward works after going back.
  expect(router.options.history.state['forward']).toBe('/select-school')
})

it.each([
  ['a visitor', undefined, 'QOZ'],
  ['a user of another school', 'anna', 'FENRA'],
])('shows %s at the address of a school the right edition', async (_, as, edition) => {
  const { screen, user, router, platform } = await open(page, { ...(as && { as }), at: '/select-school' })
  // Changed before the first visit to the school, so that the edition differs from that of anna's
  // own school.
  platform.schools.find(({ slink }) => slink === 'humboldt')!.app_branding = 'QOZ'
  await router.push('/humboldt/register/activate/null')
  expect(useSchoolBrandingStore().getBranding).toBe(edition)

  // The way through the search must end with the same edition as the direct address.
  await router.push('/select-school?keyword=humboldt')
  await user.click(await screen.findByRole('button', { name: /Humboldt/ }))
  await expect.poll(() => router.currentRoute.value.name).toBe(as ? 'feed' : 'login-sign-in')
  expect(useSchoolBrandingStore().getBranding).toBe(edition)
})
