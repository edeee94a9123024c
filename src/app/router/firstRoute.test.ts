/*
 * Opens a test page, sets up `prepareFirstRoute`, pushes a route and checks where the router ends
 * up. The state is prepared before the guard runs: who is signed in, what the platform replies,
 * what storage holds. Where a user is to arrive, `getSelf` is started without awaiting it, so that
 * the waiting is left to the guard.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { me_id } from '@/models/people/me'
import { loaded } from '@tests/loadPage'
import { open } from '@tests/open'
import { useSchoolBrandingStore } from '@/store/session/schoolBranding'
import { useUsersStore } from '@/store/session/users'
import { prepareFirstRoute } from './firstRoute'

const page = () => null

it('waits for the user before the first screen, and for nobody before the next ones', async () => {
  const { router, platform } = await open(page, { as: 'anna' })
  const users = useUsersStore()
  users.me_id = null
  // 300 ms lie within the 2000 ms for which the guard is patient, so the user is there before the
  // route resolves.
  platform.rules.push({ path: '/users/self', delay: 300 })

  prepareFirstRoute(router)
  void users.getSelf({ useCache: false })
  await router.push('/settings')
  expect([router.currentRoute.value.name, users.me?.firstname]).toEqual(['settings-overview-01', 'Anna'])
  expect(useSchoolBrandingStore().currentLoadedStyles).toBe('FENRA')

  // The guard has removed itself during the first navigation, so an empty `me_id` neither delays
  // nor redirects this one.
  users.me_id = null
  await router.push('/more')
  expect(router.currentRoute.value.name).toBe('more')
})

it('leads to the first tab when the user does not arrive', async () => {
  const { router } = await open(page)
  localStorage.setItem('auth_token', 'nobody’s')
  prepareFirstRoute(router)
  await router.push('/settings')
  expect(router.currentRoute.value.name).toBe('feed')
})

it('first asks who has no last name to give it', async () => {
  const { router, platform } = await open(page, { as: 'anna' })
  const users = useUsersStore()
  users.me_id = null
  platform.person(7)!.lastname = ''
  prepareFirstRoute(router)
  void users.getSelf({ useCache: false })
  await router.push('/settings')
  expect(router.currentRoute.value.name).toBe('fill-user-details')
})

it('loads the page once for a user whose school has another edition than the last one here', async () => {
  const { router, platform } = await open(page, { as: 'anna' })
  for (const school of platform.schools) school.app_branding = 'QOZ'
  localStorage.setItem('app_branding', 'DRUX')
  setActivePinia(createPinia())
  // `me_id` is a ref outside the stores, so the new Pinia does not empty it.
  me_id.value = null
  prepareFirstRoute(router)
  void useUsersStore().getSelf({ useCache: false })
  await router.push('/settings')
  expect([useSchoolBrandingStore().currentLoadedStyles, loaded]).toEqual(['QOZ', []])
})
