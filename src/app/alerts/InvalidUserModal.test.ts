/*
 * Signs out through the modal and checks that an unsent text is still in localStorage, reading it
 * only after the login page was asked for.
 */
import { expect, it } from 'vitest'
import { loaded } from '@tests/loadPage'
import { open } from '@tests/open'
import InvalidUserModal from './InvalidUserModal.vue'

it('keeps what somebody has begun to write whom we ask to sign out and in again', async () => {
  const { screen, user } = await open(InvalidUserModal, { as: 'anna' })
  localStorage.setItem('unsent_text:7:1012', 'Liebe Eltern')
  await user.click(await screen.findByRole('button', { name: 'Abmelden' }))
  await expect.poll(() => loaded).toEqual(['/goethe/login'])
  expect(localStorage.getItem('unsent_text:7:1012')).toBe('Liebe Eltern')
})
