/*
 * Follows one account from an approved deletion to its stop, and checks that the notice shows in
 * news and chats and then stays away.
 */
import { expect, it } from 'vitest'
import { expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

it('tells somebody in news and chats that his account is about to be deleted, until he stops that', async () => {
  const cem = sandbox.platform.people.find(({ username }) => username === 'cem')!
  const day = new Date().toISOString()
  // Written straight into the sandbox before the sign-in, so the notice is there on the first
  // page.
  Object.assign(cem, { deletion_requested_at: day, deletion_approved_at: day })
  const [page] = await signIn('cem')
  const card = page.getByRole('button', { name: 'Ihr Account wird gelöscht' })
  await card.waitFor()
  await expectNoBarriers(page)

  await page.getByRole('link', { name: 'Chats' }).click()
  await card.click()
  await page.getByText('47 Stunden').waitFor()
  await expectNoBarriers(page)
  await page.getByRole('button', { name: 'Löschung stoppen' }).click()
  await page.getByRole('dialog').filter({ hasText: 'Möchten Sie' }).getByRole('button', { name: 'Löschung' }).click()
  await page.getByText('Die Löschung ist gestoppt').waitFor()
  await expectNoBarriers(page)
  await page.getByRole('button', { name: 'Schließen' }).click()
  await card.waitFor({ state: 'hidden' })

  // Listening starts before the click, so the answer cannot slip by.
  const asked = page.waitForResponse(/deletion-status/)
  await page.getByRole('link', { name: 'News' }).click()
  expect(await (await asked).json()).toHaveProperty('data.deletion_request_submitted', false)
  // `count` does not wait. Only once the news are there does a count of 0 mean that the notice is
  // gone.
  await page.getByRole('heading', { name: 'Schulfest: Wer hilft mit?' }).waitFor()
  expect(await card.count()).toBe(0)
})
