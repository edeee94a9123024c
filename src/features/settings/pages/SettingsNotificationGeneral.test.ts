/*
 * Checks the notification switches against the platform's stored properties. A click shows at
 * once, then the settings are fetched, all kinds are sent together, and the hint for muted screens
 * is renewed last. The tests disturb that chain at different points: a refused PUT, clicks during
 * a running one, a change from elsewhere and settings that cannot be read.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as notices from '@/core/notices/notices'
import { open } from '@tests/open'

const page = { template: '<RouterView />' }
const notice = vi.spyOn(notices, 'notice').mockImplementation(() => {})
beforeEach(() => void notice.mockClear())
const path = '/users/8/settings'
/**
 * This is the key of the kind with '.show.muted.hint' added; it is present in localStorage only
 * while the kind is off.
 */
const hint = 'users.notifications.news.push.show.muted.hint'

it('shows what the platform has stored, also after it has refused a change', async () => {
  const { screen, user, platform } = await open(page, { as: 'ben', at: '/settings/8/notifications/preview' })
  const news = await screen.findByRole<HTMLInputElement>('switch', { name: 'News' })
  expect(news.checked).toBe(true)
  expect(screen.getByRole<HTMLInputElement>('switch', { name: 'Neue News auch per E-Mail' }).checked).toBe(false)

  platform.rules.push({ method: 'PUT', path, status: 500, times: 1 })
  await user.click(news)
  await expect.poll(() => notice.mock.calls).toHaveLength(1)
  // The refused choice has been dropped, so the switch falls back to the stored value.
  expect(news.checked).toBe(true)
  // Hints are renewed after the PUT, so a refusal must leave them untouched.
  expect(localStorage.getItem(hint)).toBeNull()

  await user.click(news)
  await expect.poll(() => localStorage.getItem(hint)).toBe('true')
  expect(platform.person(8)!.properties['users.notifications.news.push']).toBe('0')
  expect(news.checked).toBe(false)
})

it('sends quick changes one after the other, the newest state last', async () => {
  const { screen, user, sent, platform } = await open(page, { as: 'ben', at: '/settings/8/notifications/preview' })
  // While the first PUT is held, the later clicks can only gather for the next round.
  const answer = platform.hold(path, { method: 'PUT' })
  await user.click(await screen.findByRole('switch', { name: 'News' }))
  await user.click(screen.getByRole('switch', { name: 'Chats' }))
  await user.click(screen.getByRole('switch', { name: 'News' }))
  answer()
  // Three clicks make two requests: the first carries its own change, the second the state after
  // all of them. News went off and on again, so it ends as '1', while chats end as '0'.
  await expect.poll(() => sent('PUT', path)).toHaveLength(2)
  await expect
    .poll(() => platform.person(8)!.properties)
    .toMatchObject({ 'users.notifications.news.push': '1', 'users.notifications.channels.push': '0' })
})

it('leaves a switch as it was set on another phone meanwhile', async () => {
  const { screen, user, platform } = await open(page, { as: 'ben', at: '/settings/8/notifications/preview' })
  const chats = await screen.findByRole<HTMLInputElement>('switch', { name: 'Chats' })
  const { properties } = platform.person(8)!
  // This changes the platform behind the page's back, which still shows chats as on.
  properties['users.notifications.channels.push'] = '0'
  await user.click(screen.getByRole('switch', { name: 'News' }))
  await expect.poll(() => properties['users.notifications.news.push']).toBe('0')
  // Every save sends all kinds. Had it not fetched the settings first, it would have written the
  // old '1' for chats over this '0'.
  expect(properties['users.notifications.channels.push']).toBe('0')
  // The fetched settings also go into the local store, so the switch on screen follows.
  expect(chats.checked).toBe(false)
})

it('leads back when the settings cannot be read, and offers another try without the user', async () => {
  const { router, platform, screen } = await open(page, { as: 'ben', at: '/settings' })
  // The rule is added once the first page is open, so that it meets the request made on entering
  // the settings.
  platform.rules.push({ method: 'GET', path, status: 500, times: 1 })
  await router.push('/settings/8/notifications/preview')
  await expect.poll(() => router.currentRoute.value.path).toBe('/settings')

  // The settings of 99 can be read here, so entering succeeds, and it is the page itself that has
  // to offer the reload.
  platform.rules.push({ method: 'GET', path: '/users/99/settings', body: { data: {} }, status: 200 })
  await router.push('/settings/99/notifications/preview')
  await screen.findByRole('button', { name: 'Neu laden' })
})
