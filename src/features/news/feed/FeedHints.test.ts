/*
 * Clicks the two links of the hints one after the other as a signed-in user, and polls the route
 * after each click because the router navigates asynchronously.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { me_id } from '@/models/people/me'
import FeedHints from './FeedHints.vue'

it('leads parents from the hints to the videos, and to where they add another parent', async () => {
  const { screen, user, router } = await open(FeedHints, { as: 'cora', at: '/news' })
  await user.click(screen.getByText('Video ansehen'))
  await expect.poll(() => router.currentRoute.value.path).toBe('/settings/videos')
  await user.click(screen.getByText('Zu den Einstellungen'))
  await expect.poll(() => router.currentRoute.value.path).toBe(`/settings/${me_id.value}/add-parent`)
})
