/*
 * Renders the username form on its own, without its page, and follows it from an incomplete entry
 * through a refused password to success. The requests sent, the close callback and the username in
 * the store show how far each try came. A second test checks the wording for another user's
 * account.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { me } from '@/models/people/me'
import { users } from '@/models/people/users'
import { open } from '@tests/open'
import SettingsEditUsername from './SettingsEditUsername.vue'

it('asks for everything, stays open while the password is wrong, and stores the new name', async () => {
  const close = vi.fn()
  // The wrapping function makes me.value be read on rendering, not before open has been called.
  const { screen, user, sent } = await open(() => h(SettingsEditUsername, { user: me.value!, onClose: close }), {
    as: 'anna',
  })
  const path = '/users/7/update-username'
  const save = await screen.findByRole('button', { name: 'Speichern' })
  await user.click(save)
  await screen.findByText(/Bitte ausfüllen: Aktuelles Passwort/)
  expect(sent('PUT', path)).toEqual([])

  await user.type(screen.getByLabelText('Neuer Benutzername'), 'weber')
  await user.type(screen.getByLabelText('Ihr eigenes Passwort'), 'falsch')
  await user.click(save)
  await vi.waitFor(() => expect(sent('PUT', path)).toHaveLength(1))
  // The button is enabled again once the refused request is over. Checked any earlier, the missing
  // close call would prove nothing.
  await vi.waitFor(() => expect((save as HTMLButtonElement).disabled).toBe(false))
  expect(close).not.toHaveBeenCalled()

  // Typing appends, so without clearing the field the second password would be 'falschkivo'.
  await user.clear(screen.getByLabelText('Ihr eigenes Passwort'))
  await user.type(screen.getByLabelText('Ihr eigenes Passwort'), 'kivo')
  await user.click(save)
  await vi.waitFor(() => expect(close).toHaveBeenCalledTimes(1))
  // Takes the last request, because the list still holds the refused one.
  expect(sent('PUT', path).at(-1)).toEqual({ username: 'weber', password_current: 'kivo' })
  expect(me.value?.username).toBe('weber')
})

it('says whose name changes when it is somebody else’s', async () => {
  const ben = users.make({ id: 8, username: 'ben', meta: { displayname: 'Ben Keller' } })
  const { screen } = await open(() => h(SettingsEditUsername, { user: ben }), { as: 'ada' })
  // The name sits in an element of its own, so the whole sentence is read from the parent.
  expect((await screen.findByText('Ben Keller')).parentElement?.textContent).toContain('Benutzernamen von Ben Keller')
})
