/*
 * Opens the application at various addresses and checks where the guards lead and which edition is
 * stored then. The page is a bare `RouterView`, as only the routing counts here.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'

const page = { template: '<RouterView />' }

it.each([
  ['/?branding=yax', '/?YAX=true'],
  ['/?branding=nobody', '/?NOBODY=true'],
  ['/news', '/?branding=FENRA'],
])('leads a visitor of %s to %s', async (at, end) => {
  const { router } = await open(page, { at })
  await expect.poll(() => router.currentRoute.value.fullPath).toBe(end)
})

it.each([
  ['/', 'FENRA'],
  ['/?branding=yax', 'YAX'],
  ['/select-school', 'DRUX'],
])('opens %s in the edition %s, after one was stored', async (at, edition) => {
  // Only the bare `/` replaces DRUX by the default. `yax` is stored in capitals, and
  // `/select-school` names no edition, so DRUX stays.
  localStorage.setItem('app_branding', 'DRUX')
  await open(page, { at })
  expect(localStorage.getItem('app_branding')).toBe(edition)
})

it('first asks who has no last name to give it', async () => {
  const { router, platform } = await open(page, { as: 'anna', at: '/more' })
  expect(router.currentRoute.value.name).toBe('more')
  const { me } = await import('@/models/people/me')
  const { users } = await import('@/models/people/users')
  // The user is complete at first, so `/more` opens. The guard looks again at the next navigation.
  users.insertOrUpdate({ id: platform.person(7)!.id, lastname: '' })
  expect(me.value?.lastname).toBe('')
  await router.push('/news')
  expect(router.currentRoute.value.name).toBe('fill-user-details')
})
