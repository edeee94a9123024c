/*
 * Mounts the form for roles or permissions in a modal, for the signed-in user's own account, and
 * checks what it shows and what it sends. The cases differ in who is signed in and in whether the
 * present permissions can be read. Saving is judged by the recorded body of the request.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import KivoModal from '@/kit/modals/KivoModal.vue'
import { me } from '@/models/people/me'
import { open } from '@tests/open'
import UserRightsForm from './UserRightsForm.vue'

/**
 * Gives back a render function, so `me.value` is read when the modal renders and not when
 * `inModal` is called.
 */
const inModal =
  (kind: 'roles' | 'permissions', onCloseModel = () => {}) =>
  () =>
    h(KivoModal, { modelValue: true, title: 'Rechte' }, () => h(UserRightsForm, { kind, user: me.value, onCloseModel }))

it('saves all permissions that are on, with those that a role brings and nobody can switch off here', async () => {
  const close = vi.fn()
  const { screen, user, sent } = await open(inModal('permissions', close), { as: 'ada' })
  const ofRole = await screen.findByRole<HTMLInputElement>('switch', { name: /Krankmeldungen/ })
  // A permission that comes with a role is on but locked.
  expect([ofRole.checked, ofRole.disabled]).toEqual([true, true])
  await user.click(screen.getByRole('switch', { name: /Links verwalten/ }))
  await user.click(await screen.findByRole('button', { name: 'Rechte speichern' }))
  await vi.waitFor(() => expect(close).toHaveBeenCalled())
  const [body] = sent('PUT', '/users/11/permissions') as [{ permissions: string[] }]
  // The locked permission is sent along with the one just switched on. Sorting makes the order
  // irrelevant.
  expect([...body.permissions].sort()).toEqual(['export-users', 'manage-absences', 'manage-links'])
})

it('saves roles as numbers', async () => {
  const { screen, user, sent } = await open(inModal('roles'), { as: 'ada' })
  await user.click(await screen.findByRole('checkbox', { name: /Schulsozialarbeit/ }))
  await user.click(await screen.findByRole('button', { name: 'Rollen speichern' }))
  // The whole set is sent, not just the role that was ticked.
  await expect.poll(() => sent('PUT', '/users/11/roles')).toEqual([{ roles: [1, 3] }])
})

it('only shows the permissions to who may not change them', async () => {
  const { screen } = await open(inModal('permissions'), { as: 'anna' })
  const switches = await screen.findAllByRole<HTMLInputElement>('switch')
  // `findAllByRole` fails when it finds none, so `every` cannot pass on an empty list.
  expect(switches.every(({ disabled }) => disabled)).toBe(true)
  expect(screen.queryByRole('button', { name: 'Rechte speichern' })).toBeNull()
})

it('shows and offers nothing when the present permissions could not be read, but to try again', async () => {
  const shown = ref(false)
  const form = inModal('permissions')
  const { screen, user, platform } = await open(() => shown.value && form(), { as: 'ada' })
  // Has to stand before the form is shown and reads. It applies once, so that trying again
  // succeeds.
  platform.rules.push({ path: '/users/11/permissions', status: 500, times: 1 })
  shown.value = true
  await user.click(await screen.findByRole('button', { name: 'Neu laden' }))
  expect(screen.queryByRole('button', { name: 'Rechte speichern' })).toBeNull()
  const ofRole = await screen.findByRole<HTMLInputElement>('switch', { name: /Krankmeldungen/ }, { timeout: 3000 })
  expect(ofRole.checked).toBe(true)
  screen.getByRole('button', { name: 'Rechte speichern' })
})
