/*
 * Mounts a button around the composable and follows the request from the confirmation to the
 * opened chat.
 */
import { expect, it } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { allTexts } from '@/core/text/texts'
import { open } from '@tests/open'
import { useDeletionMessage } from './useDeletionMessage'

const Asking = defineComponent(() => {
  const { onRequestAdminDeletion } = useDeletionMessage(ref(11))
  return () => h('button', { onClick: onRequestAdminDeletion }, 'Fragen')
})

it('asks the administration to delete the account, in the chat with it', async () => {
  const { screen, user, router, platform } = await open(Asking, { as: 'ben' })
  // The dialog's words belong to the management texts, so they are loaded before the click.
  await allTexts('management')
  await user.click(screen.getByText('Fragen'))
  await user.click(await screen.findByRole('button', { name: 'Löschung beantragen' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('channel-single-chat')
  // Searches everything the platform received as text, so the check does not depend on the request
  // that carried the message.
  expect(JSON.stringify(platform.received)).toContain('Der Benutzer Ben Keller hat die Löschung')
})
