/*
 * Drives the page for absence reasons in a running app against a simulated platform. Each test
 * signs in, reaches the page by its address and works it through roles and labels as a user would.
 * The outcome is then read from the screen, the router or the requests that the platform received.
 * Answers can be held back, so a test may act between a request and its reply.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { RouterView } from 'vue-router'
import { open } from '@tests/open'

/**
 * The address without a reason at its end. Tests append an id, such as `/6`, to start with that
 * reason open.
 */
const at = '/management/00000000-0000-4000-9000-000000000003/absence-categories'

it('adds a reason, and changes what it does', async () => {
  const { screen, user, sent, platform } = await open(() => h(RouterView), { as: 'ada', at })
  await user.click(await screen.findByRole('button', { name: 'Grund hinzufügen' }))
  await user.type(await screen.findByLabelText('Name des Grundes'), 'Arzttermin')
  await user.click(screen.getByRole('button', { name: 'Grund speichern' }))
  await screen.findByRole('heading', { name: 'Arzttermin' })
  // Comparing the whole list also proves that one press sent one request. The test typed nothing
  // but the name, so the state and the category `sick` come from the page.
  expect(sent('POST', '/classbooks/2/absences/types')).toEqual([
    { state: 'PENDING', category: 'sick', name: 'Arzttermin' },
  ])

  await user.click(screen.getByRole('radio', { name: /gültig entschuldigt/ }))
  await screen.findByText(/endgültig einordnen/)
  // The hint about final classification shows while the reason counts as excused and this switch
  // is off. Turning it on removes the hint and locks the switch for parents, because the two
  // choices exclude each other.
  const onlyTeachers = screen.getByRole('switch', { name: /Darf nur/ })
  await user.click(onlyTeachers)
  expect(screen.queryByText(/endgültig einordnen/)).toBeNull()
  expect(screen.getByRole('switch', { name: /Eltern dürfen/ })).toHaveProperty('disabled', true)
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  // The body holds more than the two changed fields, so only those are compared. The assertion is
  // repeated because the request goes out some time after the click.
  await vi.waitFor(() =>
    expect(platform.received.find(({ method }) => method === 'PUT')?.body).toMatchObject({
      state: 'EXCUSED',
      is_choosable_excuser_only: true,
    }),
  )

  await user.click(screen.getByRole('button', { name: 'Abwesenheitsgrund, Aktionen' }))
  await user.click(await screen.findByRole('menuitem', { name: 'Löschen' }))
  const question = await screen.findByRole('dialog')
  // Searching inside the dialog makes sure that the click confirms the question and reaches no
  // other control of that name on the page.
  await user.click(within(question).getByRole('button', { name: 'Löschen' }))
  // the first one takes its place
  await screen.findByRole('heading', { name: 'Krank gemeldet' })
  // The heading may change before the list is drawn anew, so the disappearance is polled rather
  // than checked at once.
  await expect.poll(() => screen.queryByRole('button', { name: 'Arzttermin' })).toBeNull()
})

it('puts no new reason into a category that has room for one only', async () => {
  const { screen, user, sent } = await open(() => h(RouterView), { as: 'ada', at: `${at}/6` })
  await screen.findByRole('heading', { name: 'Klassenfahrt' })
  await user.click(screen.getByRole('button', { name: 'Grund hinzufügen' }))
  await user.type(await screen.findByLabelText('Name des Grundes'), 'Arzttermin')
  await user.click(screen.getByRole('button', { name: 'Grund speichern' }))
  await screen.findByRole('heading', { name: 'Arzttermin' })
  // The page was opened at a reason whose category has no room left, yet the request names `sick`:
  // the category of the open reason is not simply taken over.
  expect(sent('POST', '/classbooks/2/absences/types')).toMatchObject([{ category: 'sick' }])
})

it('asks before another reason takes the place of one with changes', async () => {
  const { screen, user } = await open(() => h(RouterView), { as: 'ada', at: `${at}/3` })
  // Looks the radio button up again at each call, since an element kept from before the dialog
  // might no longer be the one on the page.
  const excuse = () => screen.findByRole<HTMLInputElement>('radio', { name: /^Unentschuldigt/ })
  await user.click(await excuse())
  await user.click(screen.getByRole('button', { name: 'Krank gemeldet' }))
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  expect((await excuse()).checked).toBe(true)
  // The first question has to be gone before the next click, or the later search could find a
  // button of the old dialog.
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Krank gemeldet' }))
  await user.click(await screen.findByRole('button', { name: 'Verwerfen' }))
  await screen.findByRole('heading', { name: 'Krank gemeldet' })
})

it('keeps what somebody changes while a reason is saved, and closes the window that renames it', async () => {
  const { screen, user, platform } = await open(() => h(RouterView), { as: 'ada', at })
  const statistics = () => screen.getByRole<HTMLInputElement>('switch', { name: /Statistik/ })
  const save = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Speichern' })
  await user.click(await screen.findByRole('radio', { name: /gültig entschuldigt/ }))
  // From here the answer to the PUT waits until `answer()` is called. The switch is changed in
  // that gap, after the request has left with the older value.
  const answer = platform.hold('/classbooks/2/absences/types/*', { method: 'PUT' })
  await user.click(save())
  await user.click(statistics())
  answer()
  await expect.poll(() => save().getAttribute('aria-disabled')).not.toBe('true')
  // The switch was on, so the click turned it off. It must still be off after the reply, and
  // saving must be possible again because this change was not in the request.
  expect([statistics().checked, save().disabled]).toEqual([false, false])

  await user.click(screen.getByRole('button', { name: /Optionen|Aktionen/ }))
  await user.click(await screen.findByRole('menuitem', { name: 'Umbenennen' }))
  const name = await screen.findByLabelText('Name des Grundes')
  await user.clear(name)
  await user.type(name, 'Unwohl')
  await user.click(screen.getByRole('button', { name: 'Änderungen speichern' }))
  await screen.findByRole('heading', { name: 'Unwohl' })
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
})

it('says where a school has no class register, and so no reasons', async () => {
  const { screen, router, platform } = await open(() => h(RouterView), { as: 'ada' })
  // The record is changed in place after the app has started but before the page is entered, so
  // the page meets a school without an active year.
  Object.assign(
    platform.schools.find(({ slink }) => slink === 'goethe')!,
    { active_year_id: null },
  )
  await router.push(at)
  await screen.findByText(/kein digitales Klassenbuch/)
})

it('leads a phone from a reason back to the list', async () => {
  // The width is set before the app opens, so that the first layout is already the narrow one,
  // where list and reason take turns on the screen.
  vi.stubGlobal('innerWidth', 412)
  const { screen, user, router } = await open(() => h(RouterView), { as: 'ada', at })
  await user.click(await screen.findByRole('button', { name: 'Krank mit Attest' }))
  await screen.findByRole('heading', { name: 'Krank mit Attest' })
  router.back()
  await screen.findByRole('button', { name: 'Krank mit Attest' })
  expect(router.currentRoute.value.path).toBe(at)
})
