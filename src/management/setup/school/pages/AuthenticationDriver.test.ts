/*
 * Checks the page that sets how a school's people sign in, first through `formFor` alone and then
 * through the routed page against a simulated platform. The page tests open the app as a given
 * user, work the controls by their German labels and then compare the requests that reached the
 * platform. They share one school and one drivers path, and they wait with `findBy` or
 * `expect.poll` wherever an answer has to arrive first.
 */
import { expect, it } from 'vitest'
import { RouterView } from 'vue-router'
import { ManagementApi } from '@/api/ManagementApi'
import { open } from '@tests/open'
import { uuid } from '../../../../../sandbox/records/uuid'
import { formFor } from '../login-method/authForm'

const school = uuid('school', 3)
const drivers = `/management/schools/${school}/authdrivers`

it('keeps what is stored apart from what another method begins with', () => {
  const stored = {
    method: 'idm',
    uri: 'a',
    port: 1,
    external_api_secret: 'x',
    identifier: 'y',
    is_locked_creation: false,
  }
  // `port` and `identifier` are not expected back for `idm`, and the secret comes back blank
  // although 'x' is stored.
  expect(formFor('idm', stored)).toEqual({
    method: 'idm',
    uri: 'a',
    external_api_secret: '',
    is_locked_creation: false,
  })
  // The stored method is `idm`, so `ldap` must start from its own beginnings: the stored 'a' and 1
  // may not show up as its host and port.
  expect(formFor('ldap', stored)).toMatchObject({ method: 'ldap', uri: '', port: '', use_tls: true, username: 'kivo' })
  // With the same method stored, nothing is filled in: two fields go in and the same two come out.
  expect(formFor('ldap', { method: 'ldap', identifier: 'uid' })).toEqual({ method: 'ldap', identifier: 'uid' })
  const fresh = formFor('idm', null)
  expect(fresh).toMatchObject({ description_name: '', has_no_password: true, is_locked_creation: true })
  // The keys are looked at because `toMatchObject` says nothing about additional fields.
  expect(Object.keys(fresh)).not.toContain('port')
})

it('stores a method whose secret has its 32 characters, tests it and removes it again', async () => {
  const at = `/management/${school}/school-data/authentication-driver`
  const { screen, user, sent } = await open(RouterView, { as: 'olga', at })
  const choose = async (field: string, option: string) => {
    await user.click(await screen.findByRole('combobox', { name: field }))
    await user.click(await screen.findByRole('option', { name: option }))
  }
  await choose('Zieltreiber', 'idm')
  await user.type(screen.getByLabelText('Host'), 'https://idm.example')
  await user.type(screen.getByLabelText('Name auf der Anmeldeseite'), 'Schul-Account')
  const secret = screen.getByLabelText<HTMLInputElement>('External API Secret')
  await user.type(secret, 'x'.repeat(31))
  // One character too few is no complaint while somebody still types; the alert comes once Tab
  // leaves the field.
  expect(screen.queryByRole('alert')).toBeNull()
  await user.tab()
  await screen.findByRole('alert')
  // Typing appends, so 31 + 1 gives the 32 characters.
  await user.type(secret, 'x')
  await user.click(screen.getByRole('button', { name: 'External API Secret: Passwort anzeigen' }))
  expect(secret.type).toBe('text')
  // Testing is offered only after the method has been applied, which the next two presses show.
  expect(screen.queryByRole('button', { name: 'Verbindung testen' })).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Anwenden' }))
  await user.click(await screen.findByRole('button', { name: 'Verbindung testen' }))
  await expect.poll(() => sent('POST', `${drivers}/test`)).toHaveLength(1)
  const form = { method: 'idm', uri: 'https://idm.example', is_locked_creation: true }
  // The array has one entry, so this also proves that a single PUT went out.
  expect(sent('PUT', drivers)).toMatchObject([form])

  await choose('Zieltreiber', 'ldap')
  // Another method does not take over the host; going back to `idm` brings the stored one again.
  expect(screen.getByLabelText<HTMLInputElement>('Host').value).toBe('')
  await choose('Zieltreiber', 'idm')
  expect(screen.getByLabelText<HTMLInputElement>('Host').value).toBe('https://idm.example')
  await user.click(screen.getByRole('button', { name: 'Entfernen' }))
  await user.click(await screen.findByRole('button', { name: 'Verbindung entfernen' }))
  await expect.poll(() => screen.queryByLabelText('Host')).toBeNull()
  expect(sent('DELETE', drivers)).toHaveLength(1)
})

it('leaves a password that a colleague has changed meanwhile, without which nobody could sign in', async () => {
  const { screen, user, sent, router } = await open(RouterView, { as: 'olga' })
  const directory = { port: '636', based_dn: 'dc=goethe', ldap_schema: 'iserv', filter: 'uid', mapper: 'uid' }
  const stored = { ...formFor('ldap', null), ...directory, uri: 'ldaps://goethe', password: 'alt' }
  // Stored before the page is opened, so that the form begins with the password 'alt'.
  await ManagementApi.putAuthDriverSettings(school, stored)
  await router.push(`/management/${school}/school-data/authentication-driver`)
  await user.type(await screen.findByLabelText('Host'), '.example')
  // Changed behind the open form, which still holds 'alt' when it is applied.
  await ManagementApi.putAuthDriverSettings(school, { ...stored, password: 'neu' })
  await user.click(screen.getByRole('button', { name: 'Anwenden' }))
  // Two of the three PUTs are the direct calls above, the third is the form's. It has to join the
  // host typed here with the colleague's password.
  await expect.poll(() => sent('PUT', drivers)).toHaveLength(3)
  expect(sent('PUT', drivers).at(-1)).toMatchObject({ uri: 'ldaps://goethe.example', password: 'neu' })
})

it('asks once for what was typed quickly, and assigns the chosen source', async () => {
  const at = `/management/${school}/school-data/authentication-driver`
  const { screen, user, sent, platform } = await open(RouterView, { as: 'olga', at })
  const searches = () => platform.received.filter(({ path }) => path.startsWith('/management/sources?')).length
  const field = await screen.findByRole('combobox', { name: 'Quelltreiber' })
  await user.click(field)
  await user.type(await screen.findByLabelText('Quelltreiber: Suchen'), 'humb')
  // Four letters were typed, but the list is expected to be asked for just twice in all, not once
  // per letter.
  await expect.poll(searches).toBe(2)
  await user.click(await screen.findByRole('option', { name: /Humboldt/ }))
  // One placeholder for each of the eight entries in `sourceFields`, until the details are asked
  // for.
  expect(screen.getAllByText('--')).toHaveLength(8)
  await user.click(screen.getByRole('button', { name: 'Details anzeigen' }))
  await screen.findByText('kivo-2')
  // Showing the details must not yet reveal the secret in plain text.
  expect(screen.queryByText('geheim-2')).toBeNull()
  await user.click(screen.getAllByRole('button', { name: 'Speichern' })[0]!)
  const source_driver_uuid = '00000000-0000-4000-8d00-000000000002'
  await expect.poll(() => sent('PUT', `/management/schools/${school}/source`)).toEqual([{ source_driver_uuid }])
})
