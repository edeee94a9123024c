/*
 * Tests editing, leaving, creating and deleting roles, mostly around changes that are not saved
 * yet. `openRole` starts the app at one role and returns short helpers for the steps that recur.
 * Failures and delays come from rules and held answers of the simulated platform, and the requests
 * show what was really sent. The save button serves as the sign of open changes, since it exists
 * only while there are some.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { SchoolApi } from '@/api/SchoolApi'
import { open } from '@tests/open'
import { uuid } from '../../../../sandbox/records/uuid'

const page = { template: '<RouterView />' }
const roles = `/management/${uuid('school', 3)}/roles`
/**
 * Ids of roles in the simulated school, as they appear in the address: `PLANNERS` opens
 * `/roles/2`.
 */
const SECRETARIAT = 1
const PLANNERS = 2
const TEACHERS = 4

/**
 * Starts at the given role and adds helpers that wait for their control before they click.
 * `answer` searches inside the dialog only, which matters where the page has a button of the same
 * name, such as `Speichern`.
 */
const openRole = async (id: number) => {
  const opened = await open(page, { as: 'ada', at: `${roles}/${id}` })
  const { screen, user, router } = opened
  const toggle = async (name: RegExp) => user.click(await screen.findByRole('switch', { name }))
  const press = async (name: string | RegExp) => user.click(await screen.findByRole('button', { name }))
  const answer = async (name: string) =>
    user.click(await within(await screen.findByRole('dialog')).findByRole('button', { name }))
  return { ...opened, toggle, press, answer, path: () => router.currentRoute.value.path }
}

it('saves the keys of all permissions, after a warning where others have the role', async () => {
  const { screen, toggle, press, answer, sent } = await openRole(SECRETARIAT)
  const isUnchanged = () => vi.waitFor(() => expect(screen.queryByRole('button', { name: 'Speichern' })).toBeNull())
  await toggle(/Links verwalten/)
  await screen.findByRole('button', { name: 'Speichern' })
  // Switching the same right on and off again has to count as no change, so the button goes away
  // without saving.
  await toggle(/Links verwalten/)
  await isUnchanged()
  await toggle(/Links verwalten/)
  await press('Speichern')
  await within(await screen.findByRole('dialog')).findByText(/Diese Rolle ist schon vergeben/)
  // While the warning is open nothing may have been sent; the request follows the confirmation.
  expect(sent('PUT', `/schools/${uuid('school', 3)}/roles/1`)).toEqual([])
  await answer('Trotzdem speichern')
  // The right that the role already had is in the list beside the new one: a save replaces all
  // permissions.
  await expect
    .poll(() => sent('PUT', `/schools/${uuid('school', 3)}/roles/1`))
    .toMatchObject([{ name: 'Sekretariat', permissions: ['manage-absences', 'manage-links'] }])
  await isUnchanged()
})

it('keeps a right that is given while others are saved, until it is saved too', async () => {
  const { toggle, press, platform, sent, screen } = await openRole(PLANNERS)
  const at = `/schools/${uuid('school', 3)}/roles/2`
  const answer = platform.hold(at, { method: 'PUT' })
  await toggle(/Links verwalten/)
  await press('Speichern')
  // The second right must be given after the first request has left, otherwise both would travel
  // in it and the test would prove nothing.
  await expect.poll(() => sent('PUT', at)).toHaveLength(1)
  await toggle(/Krankmeldungen bearbeiten/)
  answer()
  const save = await screen.findByRole('button', { name: 'Speichern' })
  await expect.poll(() => save.getAttribute('aria-disabled')).toBeNull()
  await press('Speichern')
  await expect
    .poll(() => sent('PUT', at)[1])
    .toMatchObject({ permissions: expect.arrayContaining(['manage-links', 'manage-absences']) })
})

it('leaves a changed role only once the platform has taken the changes', async () => {
  const { toggle, press, answer, path, platform, screen } = await openRole(PLANNERS)
  // With this rule each PUT fails until the rules are emptied below, so choosing to save in the
  // dialog must not lead on to the next role.
  const refusal = { method: 'PUT', path: `/schools/${uuid('school', 3)}/roles/2`, status: 500 }
  platform.rules.push(refusal)
  await toggle(/Links verwalten/)
  await press(/^Schulsozialarbeit/)
  await answer('Speichern')
  await vi.waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(path()).toBe(`${roles}/2`)
  expect((await screen.findByRole<HTMLInputElement>('switch', { name: /Links verwalten/ })).checked).toBe(true)

  platform.rules = []
  await press(/^Schulsozialarbeit/)
  await answer('Speichern')
  await expect.poll(path).toBe(`${roles}/3`)
  await press(/^Vertretungsplanung/)
  await expect.poll(path).toBe(`${roles}/2`)
  // After going to role 3 and back, the switch shows what the platform has stored.
  const kept = await screen.findByRole<HTMLInputElement>('switch', { name: /Links verwalten/ })
  await expect.poll(() => kept.checked).toBe(true)
})

it('goes on without the changes when nobody wants them, and stays when the question is closed', async () => {
  const { toggle, press, answer, path, sent, screen, router } = await openRole(PLANNERS)
  await toggle(/Links verwalten/)
  // the public help is no way round the question
  void router.push({ name: 'login-start-help' })
  // Closing the question cancels the navigation and keeps the change. That is why the next attempt
  // to leave asks again.
  await answer('Schließen')
  await vi.waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(path()).toBe(`${roles}/2`)
  await press(/^Schulsozialarbeit/)
  await answer('Nicht speichern')
  await expect.poll(path).toBe(`${roles}/3`)
  expect(sent('PUT', `/schools/${uuid('school', 3)}/roles/2`)).toEqual([])
})

it('does not ask to save a role that was deleted with open changes', async () => {
  const { toggle, press, answer, path, screen, user } = await openRole(PLANNERS)
  await toggle(/Links verwalten/)
  await press('Aktionen anzeigen')
  await user.click(await screen.findByRole('menuitem', { name: 'Löschen' }))
  await answer('Rolle löschen')
  // The path is reached without answering another question, although a right was still changed
  // when the role was deleted.
  await expect.poll(path).toBe(roles)
  await screen.findByText(/Wählen Sie eine Rolle aus/)
  expect(screen.queryByRole('button', { name: /^Vertretungsplanung/ })).toBeNull()
})

it('keeps the open role when another one is created, and deletes none of the platform', async () => {
  const { press, answer, path, screen, user, platform, sent } = await openRole(TEACHERS)
  const address = `/schools/${uuid('school', 3)}/roles`
  // it gets there, but its answer does not come back
  platform.rules.push({ method: 'POST', path: address, status: 0, arrives: true, times: 1 })
  await press('Neue Rolle')
  await user.type(await screen.findByRole('textbox', { name: 'Name' }), 'Elternbeirat')
  await answer('Rolle anlegen')
  // The platform has created the role at this point, but the page sees a failure. The second
  // attempt must end with one role: `findByRole` below would fail if two matched.
  await expect.poll(() => sent('POST', address)).toHaveLength(1)
  await expect.poll(() => screen.getByRole('button', { name: 'Rolle anlegen' }).ariaDisabled).toBeNull()
  await answer('Rolle anlegen')
  await screen.findByRole('button', { name: /^Elternbeirat/ })
  expect(path()).toBe(`${roles}/4`)
  await press('Aktionen anzeigen')
  const remove = await screen.findByRole('menuitem', { name: /^Löschen/ })
  // The check accepts either form of disabling, the ARIA attribute or the native one.
  expect(remove.getAttribute('aria-disabled') ?? remove.hasAttribute('disabled')).toBeTruthy()
})

it('shows the role for whose name a new one is refused', async () => {
  const { press, answer, screen, user } = await openRole(PLANNERS)
  // Created through the API and not through the page, so the name is taken while the list on the
  // screen does not show it. The refusal has to make it appear.
  await SchoolApi.postSchoolRole(uuid('school', 3), { name: 'Mensa', description: '', users: [], permissions: [] })
  await press('Neue Rolle')
  await user.type(await screen.findByRole('textbox', { name: 'Name' }), 'Mensa')
  await answer('Rolle anlegen')
  await screen.findByRole('button', { name: /^Mensa/ })
})
