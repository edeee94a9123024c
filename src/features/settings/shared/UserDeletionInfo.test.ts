/*
 * Plays the card about a requested account deletion with Ben signed in. A helper opens the page
 * with the card held back, writes the request into the platform's record of him and hands back
 * `show`, so that a test can add rules or change schools before the card is mounted. From there
 * the tests cover a stop that is refused and repeated, a deletion that is already approved, and
 * schools with empty properties.
 */
import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { UsersApi } from '@/api/UsersApi'
import { schools } from '@/models/people/schools'
import { open } from '@tests/open'
import UserDeletionInfo from './UserDeletionInfo.vue'

const card = { name: /Ihr Account wird gelöscht/ }

/** Opens the card once somebody has asked for the deletion of Ben's account. */
async function requested(approval: string | null = null) {
  const shown = ref(false)
  // Renders nothing until show() sets the ref. The record below must be changed before that, or
  // the card could ask too early.
  const page = await open(() => shown.value && h(UserDeletionInfo), { as: 'ben' })
  const deletion = { deletion_requested_at: '2025-03-10 12:00:00', deletion_approved_at: approval }
  Object.assign(page.platform.person(8)!, deletion)
  return { ...page, show: () => (shown.value = true) }
}

it('says that the deletion is stopped only when the platform has stopped it', async () => {
  const { screen, user, platform, sent, show } = await requested()
  const path = '/users/8/cancel-deletion'
  platform.rules.push({ path, status: 500, times: 1 })
  show()
  await user.click(await screen.findByRole('button', card))
  await user.click(await screen.findByRole('button', { name: 'Löschung stoppen' }))
  const question = await screen.findByRole('dialog', { description: 'Möchten Sie die Löschung stoppen?' })
  const stop = within(question).getByRole<HTMLButtonElement>('button', { name: 'Löschung stoppen' })
  await user.click(stop)
  await expect.poll(() => sent('PUT', path)).toHaveLength(1)
  // Waits until the refusal has been dealt with. Without this, the missing success text would
  // prove nothing, as the reply could still be on its way.
  await expect.poll(() => stop.disabled).toBe(false)
  expect(screen.queryByText('Die Löschung ist gestoppt')).toBeNull()

  await user.click(stop)
  await screen.findByText('Die Löschung ist gestoppt')
  await user.click(await screen.findByRole('button', { name: 'Schließen' }))
  await expect.poll(() => screen.queryByRole('button', card)).toBeNull()
  expect(platform.person(8)!.deletion_requested_at).toBeNull()
})

it('lets nobody stop what can no longer be stopped', async () => {
  const { screen, user, show } = await requested('2025-03-11 12:00:00')
  show()
  await user.click(await screen.findByRole('button', card))
  const stop = await screen.findByRole('button', { name: 'Löschung stoppen' })
  screen.getByText('Die Löschung lässt sich nicht mehr stoppen.')
  expect(stop).toHaveProperty('disabled', true)
})

it('asks for nothing at schools that delete accounts otherwise', async () => {
  const { platform, show } = await requested()
  for (const school of schools.all()) schools.update(school.id, { properties: {} })
  show()
  // Lets the card mount and send whatever it wants to ask before the request that serves as the
  // end mark.
  await nextTick()
  // asked later, answered later
  await UsersApi.getActivitySummary()
  expect(platform.received.filter(({ path }) => path.includes('deletion'))).toEqual([])
})
