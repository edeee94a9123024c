/*
 * Opens a bare router view as a signed-in user and lets a navigation end at the form for missing
 * personal details. Both tests compare the bodies of the PUT to the user's setup path and the
 * route that is reached afterwards. Each saves twice: a first try that must leave the form open,
 * then one that goes through.
 */
import { expect, it } from 'vitest'
import { users } from '@/models/people/users'
import { open } from '@tests/open'

const page = { template: '<RouterView />' }

it('asks for a name that is missing, and goes on to where the user was led away from', async () => {
  const { screen, user, router, sent } = await open(page, { as: 'nils', at: '/more' })
  await router.push('/channels')
  const save = await screen.findByRole('button', { name: 'Speichern' })
  // One letter and no salutation bring an alert and send nothing. The letter stays in the field,
  // so typing 'erg' later completes it to 'Berg'.
  await user.type(screen.getByLabelText('Nachname'), 'B')
  await user.click(save)
  await screen.findByRole('alert')
  expect(sent('PUT', '/users/13/setup')).toEqual([])

  await user.type(screen.getByLabelText('Nachname'), 'erg')
  await user.click(screen.getByLabelText('Keine Angabe'))
  await user.click(save)
  await expect.poll(() => router.currentRoute.value.name).toBe('channels')
  expect(sent('PUT', '/users/13/setup')).toEqual([{ sex: 'n', firstname: 'Nils', lastname: 'Berg', title: '' }])
})

it('asks whose name is known for the salutation alone, and stays open after a failure', async () => {
  const { screen, user, router, sent, platform } = await open(page, { as: 'ben', at: '/news' })
  // The record is changed before the push, since that navigation is the one that has to end at the
  // form.
  users.insertOrUpdate({ id: 8, sex: '' })
  await router.push('/more')
  // The rule holds for one request, so the second click gets through and the same body is recorded
  // twice.
  platform.rules.push({ path: '/users/8/setup', status: 500, times: 1 })
  await user.click(await screen.findByLabelText('Frau'))
  expect(screen.queryByLabelText('Nachname')).toBeNull()
  const save = screen.getByRole<HTMLButtonElement>('button', { name: 'Speichern' })
  await user.click(save)
  // Waits for the button as well as the request: a click while it is still disabled would do
  // nothing.
  await expect.poll(() => sent('PUT', '/users/8/setup').length === 1 && !save.disabled).toBe(true)
  expect(router.currentRoute.value.name).toBe('fill-user-details')
  await user.click(save)
  await expect.poll(() => router.currentRoute.value.name).toBe('more')
  expect(sent('PUT', '/users/8/setup')).toEqual([{ sex: 'f' }, { sex: 'f' }])
})
