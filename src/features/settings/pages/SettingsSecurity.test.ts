/*
 * Runs the sign-out on all devices through its routed page while an unsent draft exists. The
 * warning must come first; cancelling sends nothing, and confirming on the second round sends
 * exactly one request.
 */
import { expect, it } from 'vitest'
import { keepDraft } from '@/store/drafts'
import { open } from '@tests/open'

it('asks before a sign-out on all devices takes texts along that nobody has sent', async () => {
  const { screen, user, sent } = await open({ template: '<RouterView />' }, { as: 'anna', at: '/settings/security/7' })
  // The draft has to exist before the button is clicked, and its first argument is the same 7 as
  // in the address.
  keepDraft(7, 12, 'Bis mor')
  await user.click(await screen.findByRole('button', { name: 'Auf allen Geräten abmelden' }))
  await screen.findByText(/gehen dabei verloren/)
  await user.click(await screen.findByRole('button', { name: 'Abbrechen' }))
  expect(sent('POST', '/logout-all')).toEqual([])

  await user.click(await screen.findByRole('button', { name: 'Auf allen Geräten abmelden' }))
  await user.click(await screen.findByRole('button', { name: 'Abmelden' }))
  await expect.poll(() => sent('POST', '/logout-all')).toHaveLength(1)
})
