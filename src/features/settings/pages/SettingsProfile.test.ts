/*
 * Exercises the profile page with its dialogs, for one's own account and for those of others. The
 * address selects the profile and may open a form through its modal parameter; who is signed in
 * decides what is offered. Most tests submit a form and compare the request or the platform's
 * record with what the page then shows. Several of them change or delay the platform midway, to
 * see that the page does not rely on what it loaded earlier.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { me } from '@/models/people/me'
import { loaded } from '@tests/loadPage'
import { open } from '@tests/open'
import SettingsProfile from './SettingsProfile.vue'

/**
 * Opens the profile at an address and adds short ways to its rows and titled dialogs. They search
 * anew on each call, so they also find what was drawn later.
 */
const at = async (as: string, address: string) => {
  const opened = await open(SettingsProfile, { as, at: address })
  const { screen, user } = opened
  const row = (name: string | RegExp) => screen.findByRole('button', { name })
  const dialog = async (title: string) => within(await screen.findByRole('dialog', { name: title }))
  return { ...opened, row, dialog, press: async (name: string | RegExp) => user.click(await row(name)) }
}

it('opens nothing when the address names a form that there is not', async () => {
  // Every plain object inherits a property of this name, so looking the form up without an
  // own-property check would find something.
  const { screen, row } = await at('anna', '/settings/7?modal=constructor')
  await row(/^Benutzername/)
  // Absence cannot be awaited, so the dialog gets 50 ms in which it could wrongly appear.
  await new Promise((passed) => setTimeout(passed, 50))
  expect(screen.queryByRole('dialog')).toBeNull()
})

it.each([
  ['anna', 7, ['Name', 'Kürzel', 'Passwort', 'Klassenleitung von …', 'Account löschen'], ['Klasse7', 'Eltern']],
  ['ada', 8, ['Name', 'Klasse', 'Elternteil hinzufügen', 'Auf allen Geräten abmelden'], ['Kürzel', 'Kind verknüpfen']],
  ['cora', 8, ['Name', 'Klasse', 'Elternteil hinzufügen'], ['Passwort', 'Benutzername', 'Account löschen']],
  ['ada', 9, ['Kind verknüpfen', 'Emma Keller'], ['Klasse', 'Elternteil hinzufügen']],
])('offers to %s in the profile of %i what the platform allows', async (as, id, offered, missing) => {
  const { screen } = await at(as, `/settings/${id}`)
  // Rows may be buttons or links, and their text can go on with the current value, hence the
  // comparison by its beginning.
  const names = () =>
    [...screen.queryAllByRole('button'), ...screen.queryAllByRole('link')].map((row) => row.textContent.trim())
  // The offered rows are awaited one by one before the missing ones are checked. On a page still
  // loading, everything would be missing.
  for (const name of offered) await vi.waitFor(() => expect(names().some((text) => text.startsWith(name))).toBe(true))
  for (const name of missing) expect(names().filter((text) => text.startsWith(name))).toEqual([])
})

it('makes a code for parents, beside the one by which their child registers', async () => {
  const { dialog, press, row } = await at('ada', '/settings/20')
  await press('Elternteil hinzufügen')
  await dialog('Eltern hinzufügen')
  // The child's own activation code must stay in view next to the new one for parents, as the two
  // serve different registrations.
  expect((await row(/^Aktivierungscode/)).textContent).toContain('leni23456789')
})

it('says nothing wrong about a child whose profile is still on its way', async () => {
  const { screen, user, platform } = await at('cora', '/settings/9')
  const ben = await screen.findByRole('link', { name: /Ben Keller/ })
  // The profile's answer is held back, which keeps the page in the state between the click and the
  // data.
  const answer = platform.hold('/users/8')
  await user.click(ben)
  // The rule is used up once the request has arrived, so from here on the profile is surely on its
  // way.
  await vi.waitFor(() => expect(platform.rules[0]?.times).toBe(0))
  // A user name that is not loaded yet must not be reported as one that does not exist.
  expect(screen.queryByText('Kein Benutzername')).toBeNull()
  answer()
  await screen.findByText('ben.keller@goethe.example')
})

it('keeps the title of somebody who corrects his name, also one that a colleague gives him meanwhile', async () => {
  const { screen, user, press, dialog, sent, platform } = await at('anna', '/settings/7')
  await press(/^Name/)
  const form = await dialog('Name ändern')
  // The title changes after the form has opened, so the one sent below cannot come from what the
  // page had loaded before.
  platform.person(7)!.title = 'Dr.'
  await user.type(form.getByLabelText('Vorname'), 'Anna')
  // Nothing is cleared first: typing appends, and the result is exactly this name, so the field
  // starts out empty.
  await user.type(form.getByLabelText('Nachname'), 'Weber-Hoffmann')
  await user.click(form.getByRole('button', { name: 'Name speichern' }))
  await vi.waitFor(() => expect(me.value?.lastname).toBe('Weber-Hoffmann'))
  expect(sent('PUT', '/users/7/update-name')).toMatchObject([{ title: 'Dr.' }])
  await vi.waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
})

it('breaks a connection only after a question, and then shows the profile without it', async () => {
  const { screen, user, press, sent } = await at('ada', '/settings/8')
  // Connected parents can be chosen for removal only after switching to editing.
  await press('Bearbeiten')
  await press(/Cora Keller/)
  await user.click(await screen.findByRole('button', { name: 'Verknüpfung lösen' }))
  await vi.waitFor(() => expect(screen.queryByText('Cora Keller')).toBeNull())
  // Exactly one request went out, and only after the confirmation button was pressed.
  expect(sent('POST', '/users/8/parents/remove')).toEqual([{ parent_id: 9 }])
})

it('makes up a password, and a user name for who has none, once one’s own password is right', async () => {
  const { user, press, dialog, sent, platform } = await at('ada', '/settings/20')
  await press(/^Passwort/)
  const form = await dialog('Passwort ändern')
  const own = form.getByLabelText('Ihr eigenes Passwort')
  const generate = form.getByRole('button', { name: 'Passwort erzeugen' })
  await user.type(own, 'falsch')
  await user.click(generate)
  // The wrong password is judged by the platform, so the request does go out.
  await vi.waitFor(() => expect(sent('PUT', '/users/20/update-username')).toHaveLength(1))
  // The answer has come by the time the button is usable again; only then do the empty values show
  // that nothing was changed.
  await vi.waitFor(() => expect(generate.getAttribute('aria-disabled')).toBeNull())
  expect(platform.person(20)).toMatchObject({ username: '', password: '' })

  await user.clear(own)
  await user.type(own, 'kivo')
  await user.click(generate)
  const result = await dialog('Die Zugangsdaten sind geändert')
  // Read after the dialog has opened, when the platform holds the new values, and compared with
  // what the dialog displays.
  const { username, password } = platform.person(20)!
  expect(result.getByText('Neuer Benutzername:').nextElementSibling?.textContent).toBe(username)
  expect(result.getByText('Neues Passwort:').nextElementSibling?.textContent).toBe(password)
  // Three groups of four word characters, joined by dashes.
  expect(password).toMatch(/^\w{4}-\w{4}-\w{4}$/)
  await user.click(result.getByRole('button', { name: 'Daten kopieren' }))
  // The text is compared to the letter, including the blanks around the line breaks.
  expect(await navigator.clipboard.readText()).toBe(
    `Neuer Benutzername: ${username}  \n Neues Passwort: ${password} \n Link zur Anmeldung: ${location.origin}/goethe/login`,
  )
})

it('takes a new password for changed, also when the answer to the first try was lost', async () => {
  const { screen, user, platform, dialog } = await at('ben', '/settings/8?modal=changePassword')
  const form = await dialog('Passwort ändern')
  await form.findByLabelText('Aktuelles Passwort')
  // The first input takes the current password, and all the others take the new one.
  const [own, ...others] = screen.getByRole('dialog').querySelectorAll('input')
  await user.type(own!, 'kivo')
  for (const field of others) await user.type(field, 'drei-rote-Fische')
  // The change reaches the platform, but its answer is lost: status 0 looks like a broken
  // connection to the page.
  platform.rules.push({ path: '/users/8/update-password', status: 0, arrives: true, times: 1 })
  await user.click(form.getByRole('button', { name: 'Speichern' }))
  // From here on 'kivo', which still stands in the form, is no longer the current password.
  await vi.waitFor(() => expect(platform.person(8)!.password).toBe('drei-rote-Fische'))
  const save = form.getByRole('button', { name: 'Speichern' })
  await vi.waitFor(() => expect(save.getAttribute('aria-disabled')).toBeNull())
  // The second try sends the outdated password. The dialog must close all the same, since the
  // wanted password is already in force.
  await user.click(save)
  await vi.waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
})

it.each([
  ['anna', 7, 'changeShortcut', 'Kürzel ändern', 'WEB', 'shortcut_id'],
  ['ada', 8, 'changeGrade', 'Klasse ändern', '7b', 'grade_id'],
] as const)('lets %s save the profile of %i in the form %s as it is', async (as, id, name, title, value, field) => {
  const { dialog, user, platform } = await at(as, `/settings/${id}?modal=${name}`)
  // The stored id is noted before saving, because the form shows a short name such as WEB or 7b
  // and has to turn it back into that id.
  const before = platform.person(id)![field]
  const form = await dialog(title)
  // Saving before the list has been matched to the stored id could send an empty choice, so the
  // shown value is awaited.
  await vi.waitFor(() => expect(form.getByRole('combobox').textContent).toContain(value))
  await user.click(form.getByRole('button', { name: 'Speichern' }))
  // The unchanged id says something only once a PUT has really arrived.
  await vi.waitFor(() => expect(platform.received.some(({ method }) => method === 'PUT')).toBe(true))
  expect(platform.person(id)![field]).toBe(before)
})

it('says that a profile is closed to somebody, instead of doubting his connection, and leads back', async () => {
  const { screen, user, router } = await at('cora', '/settings/99999')
  await screen.findByText(/Das dürfen Sie nicht sehen/)
  // A refusal and a broken connection need different texts, so the general one about the internet
  // must not appear beside the first.
  expect(screen.queryByText(/Internetverbindung/)).toBeNull()
  // More than one button may bear this name; the last in the document is taken. With no earlier
  // page to return to, it leads to the news.
  await user.click(screen.getAllByRole('button', { name: 'Zurück' }).at(-1)!)
  await expect.poll(() => router.currentRoute.value.path).toBe('/news')
})

it('stays signed in who moves himself to a school whose edition signs out of closed browsers', async () => {
  const { user, dialog } = await at('olga', '/settings/12?modal=changeSchool')
  const search = await dialog('Schule wechseln')
  await user.type(search.getByRole('searchbox'), 'Goethe')
  await user.click(await search.findByRole('button', { name: /Goethe-Schule/ }))
  // Changing one's own school ends in a full page load, which the tests record instead of carrying
  // out.
  await vi.waitFor(() => expect(loaded).toHaveLength(1))
  // This entry has to be written before the page loads anew, or the session would end under the
  // rules of the new school.
  expect(localStorage.getItem('keep_alive')).not.toBeNull()
})
