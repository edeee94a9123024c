/*
 * Checks that a failed attempt to join a conference sends one request and adds a single complaint.
 */
import { expect, it } from 'vitest'
import { complaints } from '@/core/notices/notices'
import { open } from '@tests/open'

it('says once that nobody can join a video conference that is gone', async () => {
  const { router, sent } = await open({ template: '<RouterView />' }, { as: 'anna' })
  const before = complaints.length
  await router.push('/channels/12/join-conference/gone')
  await expect.poll(() => sent('POST', '/channels/12/conferences/gone/join')).toHaveLength(1)
  await expect.poll(() => complaints.length).toBeGreaterThan(before)
  // The poll above ends at the first complaint; this pause gives a second one time to appear.
  await new Promise((passed) => setTimeout(passed, 100))
  expect(complaints).toHaveLength(before + 1)
})
