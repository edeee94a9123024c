/*
 * Walks a parent through the wizard for adding a child, from the key to the relation, or out of it
 * by signing out. A bare RouterView is mounted, so the address picks the step. The tests then
 * compare the route name, the requests sent and the platform's own records.
 */
import { expect, it } from 'vitest'
import { users } from '@/models/people/users'
import { grades } from '@/models/timetable/grades'
import { open } from '@tests/open'

const page = { template: '<RouterView />' }

it('lets a mother sign out whose child waits for its registration', async () => {
  const { screen, user, sent } = await open(page, { as: 'dora', at: '/settings/add-child' })
  await user.dblClick(await screen.findByRole('button', { name: 'Abmelden' }))
  await expect.poll(() => localStorage.getItem('auth_token')).toBe(null)
  expect(sent('POST', '/logout')).toHaveLength(1)
})

it('links a child that has an account already, after a wrong code and a refusal', async () => {
  const { screen, user, router, sent, platform } = await open(page, {
    as: 'cora',
    at: '/settings/add-child/relationship',
  })
  // The address names another step, yet the wizard starts at the key, because no code has been
  // checked so far.
  expect(router.currentRoute.value.name).toBe('add-child-activation-key')
  platform.person(10)!.parent_code = 'cemscode'
  const next = () => screen.findByRole<HTMLButtonElement>('button', { name: 'Weiter' })
  const field = await screen.findByLabelText('Aktivierungscode')
  expect((await next()).ariaDisabled).toBe('true')
  await user.type(field, 'falsch')
  await user.click(await next())
  // The button is usable again once the refusal is in. Read any earlier, the unchanged route would
  // prove nothing.
  await expect.poll(async () => (await next()).ariaDisabled).toBeNull()
  expect(router.currentRoute.value.name).toBe('add-child-activation-key')

  await user.clear(field)
  // Dash, underscore and blank are dropped before sending: 'cems-co_de ' goes out as 'cemscode'.
  await user.type(field, 'cems-co_de ')
  await user.click(await next())
  await user.click(await screen.findByLabelText('Mutter'))
  expect(sent('POST', '/users/9/childs/check-code')).toEqual([{ code: 'falsch' }, { code: 'cemscode' }])
  expect(router.currentRoute.value.name).toBe('add-child-relation')

  // the second of two requests
  platform.rules.push({ method: 'PUT', path: '/users/9/childs', status: 422, times: 1 })
  await user.click(await next())
  await expect.poll(async () => (await next()).ariaDisabled).toBeNull()
  expect(screen.getByLabelText<HTMLInputElement>('Mutter').checked).toBe(true)
  // The second try repeats the PUT alone. The POST got through the first time, so just one may be
  // counted below.
  await user.click(await next())
  await expect.poll(() => router.currentRoute.value.name).toBe('settings-overview-01')
  expect(sent('POST', '/users/9/childs')).toHaveLength(1)
  expect(platform.person(9)!.children).toContainEqual({ id: 10, relation: 'MOTHER' })
  await expect.poll(() => users.find(10)?.can).toEqual({ register: 0 })
})

it('offers the classes that the platform names for a child, and none of another year', async () => {
  const { screen, user } = await open(page, { as: 'dora', at: '/settings/add-child' })
  grades.insertOrUpdate({ id: 999, school_id: 3, shortcut: '4z' })
  const next = async () => user.click(await screen.findByRole('button', { name: 'Weiter' }))
  await next()
  await screen.findByLabelText('Vorname')
  await next()
  await user.click(await screen.findByRole('combobox'))
  // Waiting for 5a shows that the list is filled. In an empty list 4z, which was put into the
  // local store alone, would be missing too.
  await screen.findByRole('option', { name: '5a' })
  expect(screen.queryByRole('option', { name: '4z' })).toBeNull()
})
