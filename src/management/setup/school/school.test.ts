/*
 * Checks the school pages as a user meets them: the form for the school's data, the switches, the
 * billing data and the material. Each test opens the app on a simulated platform, whose answers it
 * can hold back, refuse or lose, and compares what the screen shows, what the management store
 * holds and what was sent. Much of it is about overlap: saving while typing, two savings at once,
 * or changes by others. `isOn` is tested alone, without a page.
 */
import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { RouterView } from 'vue-router'
import { complaints, isWithdrawn } from '@/core/notices/notices'
import { schools } from '@/models/people/schools'
import { useManagementStore } from '@/store/management'
import { useSchoolBrandingStore } from '@/store/session/schoolBranding'
import { open } from '@tests/open'
import { uuid } from '../../../../sandbox/records/uuid'
import { isOn } from './settings/values'

const school = uuid('school', 3)
const base = `/management/${school}/school-data`
const material = `/management/${school}/school-additional-content`
const record = `/schools/${school}`
const properties = `/management/schools/${school}/properties`

it('never undoes what another tab has saved', async () => {
  const { screen, user, sent, router } = await open(RouterView, { as: 'olga', at: `${base}/edit-school` })
  const name = await screen.findByLabelText<HTMLInputElement>('Einrichtungs-Name')
  await user.clear(name)
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await screen.findByRole('alert')
  // An emptied name blocks saving until something is written again.
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Speichern' }).disabled).toBe(true)
  await user.type(name, 'Schillerschule')
  // This text must not reach the platform: the PUT below still carries the shortcut 'GOETHE'.
  await user.type(screen.getByLabelText('Kurzname'), 'THE-SCHOOL')
  // the administration reads its school again at times
  await useManagementStore().load()
  // The store was read anew in the middle of the editing, and the typed name has to survive that.
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await expect.poll(() => sent('PUT', record)).toMatchObject([{ name: 'Schillerschule', shortcut: 'GOETHE' }])

  await router.push(`${base}/edit-settings`)
  await user.click(await screen.findByRole('switch', { name: 'Umfragen aktivieren' }))
  await user.click(screen.getByRole('combobox', { name: 'App-Branding' }))
  await user.click(await screen.findByRole('option', { name: 'Yax Messenger' }))
  const edition = { uuid: school, name: 'Schillerschule', shortcut: 'GOETHE', app_branding: 'YAX' }
  // The second PUT of the record comes from the branding. It has to carry the name saved a moment
  // ago, or it would put the old one back; `toEqual` allows no further fields.
  await expect.poll(() => sent('PUT', record)[1]).toEqual(edition)
  // A switch goes to its own path as a boolean; in the record it reads '0' afterwards, as the
  // billing PUT below shows.
  await expect.poll(() => sent('PUT', properties)).toEqual([{ 'channels.surveys': false }])

  await router.push(`${base}/edit-school-billing`)
  await user.type(await screen.findByLabelText('Name'), 'Jo Kranz')
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  // Two more fields are demanded besides the name, and both are filled next. The Enter at the end
  // sends the form.
  expect(await screen.findAllByRole('alert')).toHaveLength(2)
  await user.type(screen.getByLabelText('E-Mail-Adresse'), 'kasse@goethe.example')
  await user.type(screen.getByLabelText(/^Ansprechperson/), 'Kim Abt{Enter}')
  // The third PUT of the record again contains what the two earlier pages saved, next to the new
  // billing entries.
  await expect
    .poll(() => sent('PUT', record)[2])
    .toMatchObject({
      name: 'Schillerschule',
      app_branding: 'YAX',
      properties: { 'channels.surveys': '0', accounting_name: 'Jo Kranz', account_contact_person: 'Kim Abt' },
    })
})

it('keeps what is written while it saves, and sends it with the next press', async () => {
  const { screen, user, sent, platform } = await open(RouterView, { as: 'olga', at: `${base}/edit-school` })
  const name = await screen.findByLabelText<HTMLInputElement>('Einrichtungs-Name')
  const save = screen.getByRole('button', { name: 'Speichern' })
  // Holds back the answer to the PUT, so that the typing below happens while the form is still
  // saving.
  const answer = platform.hold(record, { method: 'PUT' })
  await user.type(screen.getByLabelText('Schulwebsite'), '/start')
  await user.click(save)
  await expect.poll(() => sent('PUT', record)).toHaveLength(1)
  await user.type(name, ' Marburg')
  answer()
  // The button loses `aria-disabled` when saving has ended; before that, a second press would
  // prove nothing.
  await expect.poll(() => save.getAttribute('aria-disabled')).toBeNull()
  expect(name.value).toBe('Goethe-Schule Marburg')
  // The store has what was sent and no more: the new address, but not yet ' Marburg', which was
  // typed after the press.
  expect(useManagementStore().school).toMatchObject({ name: 'Goethe-Schule', url: 'https://goethe.example/start' })
  await user.click(save)
  await expect.poll(() => sent('PUT', record)[1]).toMatchObject({ name: 'Goethe-Schule Marburg' })
})

it('begins with what others have changed since', async () => {
  const { screen, router, platform } = await open(RouterView, { as: 'olga', at: `${base}/edit-school` })
  await screen.findByDisplayValue('Goethe-Schule')
  await router.push(material)
  // Changed on the platform directly, so the page can learn of it only by reading the school again
  // when it is reopened.
  platform.schools.find(({ uuid }) => uuid === school)!.name = 'Schillerschule'
  await router.push(`${base}/edit-school`)
  await screen.findByDisplayValue('Schillerschule')
})

it('takes a switch for on whose value is an address: pressed, it would have replaced it', () => {
  // An address becomes NaN as a number, and NaN is not 0, so it counts as on; the same holds for
  // 'true'.
  expect([true, 'true', '1', 1, 'https://goethe.example'].map(isOn)).not.toContain(false)
  // `null` and `undefined` turn into the empty text, which is off; 0 and '0' are off because their
  // number is 0.
  expect([false, 'false', '0', 0, '', null, undefined].map(isOn)).not.toContain(true)
})

it('puts a refused switch back, and finds switches by any sign', async () => {
  const { screen, user, platform } = await open(RouterView, { as: 'olga', at: `${base}/edit-settings` })
  const one = await screen.findByRole<HTMLInputElement>('switch', { name: 'Kalender aktivieren' })
  expect(screen.getAllByRole('switch')).toHaveLength(42)
  // Two refusals, one for the switch and one for the menu. The delay leaves time to see the new
  // state before it is taken back.
  platform.rules.push({ path: properties, method: 'PUT', status: 500, delay: 100, times: 2 })
  await user.click(one)
  // First the pressed state, then the former one. Checking only the second would also pass if the
  // press had done nothing.
  await expect.poll(() => one.checked).toBe(false)
  await expect.poll(() => one.checked).toBe(true)
  const menu = screen.getByRole('combobox', { name: 'Menü-Typ' })
  await user.click(menu)
  await user.click(await screen.findByRole('option', { name: 'Nur digitales Klassenbuch' }))
  await expect.poll(() => menu.textContent).toContain('Nur digitales Klassenbuch')
  // The menu goes the same way: it shows the choice first and returns to the default after the
  // refusal.
  await expect.poll(() => menu.textContent).toContain('Standardeinstellung')

  const search = screen.getByRole('searchbox')
  // `user.type` reads '[[' as one typed bracket, so the field holds '[exp'. That is no valid
  // regular expression, yet it has to find the one switch.
  await user.type(search, '[[exp')
  expect(screen.getAllByRole('switch')).toHaveLength(1)
  // A heading goes too when none of its switches match.
  expect(screen.queryByText('Nutzerverwaltung', { selector: 'h2' })).toBeNull()
  await user.type(search, 'x')
  screen.getByText('Nicht gefunden')
  await user.clear(search)
  // A valid pattern does work as one: the two alternatives find one switch each.
  await user.type(search, '^kalender|^anklopf')
  expect(screen.getAllByRole('switch')).toHaveLength(2)
})

it('shows a switch as the platform has it when only the answer got lost, and asks nobody to try again', async () => {
  const { screen, user, platform } = await open(RouterView, { as: 'olga', at: `${base}/edit-settings` })
  const one = await screen.findByRole<HTMLInputElement>('switch', { name: 'Kalender aktivieren' })
  // The change arrives and only its answer is lost, so the platform has the switch off while the
  // page sees a failure.
  platform.rules.push({ path: properties, method: 'PUT', status: 0, arrives: true, delay: 100, times: 1 })
  const isSaving = () => document.querySelector('.k-switch-row__switch.saving') !== null
  // Complaints from earlier tests may still be in the list, so only those added from here on are
  // compared.
  const before = complaints.length
  await user.click(one)
  await expect.poll(isSaving).toBe(true)
  await expect.poll(isSaving).toBe(false)
  expect(one.checked).toBe(false)
  // Exactly one complaint came up, and it was withdrawn once the real state was known.
  expect(complaints.slice(before).map(isWithdrawn)).toEqual([true])
})

it('keeps both of two switches that are saved at one moment', async () => {
  const { screen, user, platform } = await open(RouterView, { as: 'olga', at: `${base}/edit-settings` })
  // Both answers wait until both switches are pressed, so that the two savings overlap.
  const answer = [platform.hold(properties, { method: 'PUT' }), platform.hold(properties, { method: 'PUT' })]
  await user.click(await screen.findByRole('switch', { name: 'Kalender aktivieren' }))
  await user.click(screen.getByRole('switch', { name: 'Umfragen aktivieren' }))
  for (const release of answer) release()
  const changed = { 'calendars.enabled': '0', 'channels.surveys': '0' }
  // If an answer wrote back the properties as they were at its own press, the other switch would
  // be on again here.
  await expect.poll(() => useManagementStore().school?.properties).toMatchObject(changed)
})

it('fills in a language only when the form is saved, and loses none', async () => {
  const { screen, user, sent, router } = await open(RouterView, { as: 'olga', at: `${base}/edit-school` })
  await user.click(await screen.findByRole('button', { name: 'Schulsprache: Deutsch' }))
  const german = await screen.findByRole<HTMLInputElement>('radio', { name: /^Deutsch/ })
  expect(german.checked).toBe(true)
  await user.click(screen.getByRole('radio', { name: /Français|Französisch/ }))
  // The page has a button of the same name, hence the search within the dialog. This one only
  // fills in the form.
  await user.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'Speichern' }))
  await screen.findByRole('button', { name: /^Schulsprache: Fran/ })
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  // Not awaited here: the navigation stays open until the question about unsaved changes is
  // answered, so waiting would block the test.
  const leaving = router.push(material)
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  await leaving
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  // Neither the choice in the dialog nor the attempt to leave has sent anything.
  expect(sent('PUT', record)).toEqual([])
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await expect.poll(() => sent('PUT', record)).toMatchObject([{ locale: 'fr' }])
  // Once saved, leaving raises no question and the next page appears.
  await router.push(material)
  await screen.findByText('Ihr Ansprechpartner')
})

it('copies the link to the sign-in although nobody is known to look after the school', async () => {
  // Starts elsewhere, so that the failing contact and the branding are in place before the
  // material page asks for them.
  const { screen, user, router, platform } = await open(RouterView, { as: 'ada', at: '/nowhere' })
  platform.rules.push({ path: `${record}/contact-person`, status: 500 })
  useSchoolBrandingStore().setBranding({ app_branding: 'VARIDON-KIVO' })
  await router.push(material)
  await user.click(await screen.findByRole('button', { name: 'Link zum Login kopieren' }))
  await expect.poll(() => navigator.clipboard.readText()).toMatch(/\/goethe\/login\?branding=FENRA$/)
  // The failed request hides the contact, but not the button that copies the link.
  expect(screen.queryByText('Ihr Ansprechpartner')).toBeNull()
})

it('writes a mail that no sign in the name of a school cuts', async () => {
  const { screen, user } = await open(RouterView, { as: 'ada', at: material })
  // Renamed while the page is open; the link has to follow the new name.
  schools.update(3, { name: 'Grund- & Hauptschule' })
  await user.click(await screen.findByRole('button', { name: 'Kontakt aufnehmen' }))
  const mail = await screen.findByRole('link', { name: /E-Mail/ })
  // In a mailto address a bare '&' begins the next field, so the text would end after 'Grund- '.
  // It has to be written as %26.
  await expect.poll(() => mail.getAttribute('href')).toMatch(/^mailto:[^?]+@.+Ada%20Brandt.+Grund-%20%26%20Haupt/)
})
