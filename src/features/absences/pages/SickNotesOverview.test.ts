/*
 * Drives the page of sick notes, and `useSickNotes` on its own, against a sandbox platform. `open`
 * hands each test the screen, a user, the router and that platform, signed in as the person named
 * in `as`. A test can push rules so that a request fails or loses its answer, or change the
 * platform's records before the page asks for them. The outcome is then read from the screen, from
 * the requests in `sent` or from the records themselves.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { keepFormDraft } from '@/store/formDrafts'
import { open } from '@tests/open'
import { absencesOf } from '../../../../sandbox/records/absence'
import { HOUR, later } from '../../../../sandbox/times'
import { useSickNotes } from '../sick-notes/useSickNotes'
import SickNotesOverview from './SickNotesOverview.vue'

/**
 * It has to end with the slash, as one test compares it with the path of the current route.
 */
const at = '/sicknotes/2/overview/'

it('lets a mother report one of her children ill, once, though the first answer is lost', async () => {
  const { screen, user, sent, platform } = await open(SickNotesOverview, { as: 'cora', at })
  await user.click(screen.getByRole('button', { name: 'Neue Krankmeldung' }))
  // The name may also stand in the list behind, so only the dialog is searched.
  await user.click(await screen.findByText('Ben Keller', { selector: '[role=dialog] *' }))
  await user.type(await screen.findByLabelText('Begründung'), 'Fieber ')
  // `arrives` lets the platform store the note although the sender gets no answer, and `times: 1`
  // leaves the next attempt alone.
  platform.rules.push({ method: 'POST', path: '/classbooks/2/absences', status: 0, arrives: true, times: 1 })
  const send = screen.getByRole('button', { name: 'Krankmeldung einsenden' })
  await user.dblClick(send)
  // the second press may have been the new try already
  await expect.poll(() => send.isConnected && send.ariaDisabled).not.toBe('true')
  // Here the form has either closed after a successful second press, or its button is ready for
  // another try.
  await user.click(send)
  await vi.waitFor(() => expect(screen.queryByLabelText('Begründung')).toBeNull())
  // An array given to `toMatchObject` must match in length too, so a second POST would fail here.
  // The space typed after "Fieber" must be gone.
  expect(sent('POST', '/classbooks/2/absences')).toMatchObject([{ user_id: 8, type_id: 2, excuse_note: 'Fieber' }])
})

it('leads a father without a child to adding one, whom no sick note can be about', async () => {
  const { screen, user, router } = await open(SickNotesOverview, { as: 'rolf', at })
  await user.click((await screen.findAllByRole('button', { name: 'Neue Krankmeldung' }))[0]!)
  await user.click(await screen.findByRole('button', { name: 'Kind hinzufügen' }))
  // The click starts a navigation that nobody here can await, so the route is polled.
  await expect.poll(() => router.currentRoute.value.name).toBe('add-child-activation-key')
})

it('corrects a sick note that had arrived when its answer was lost', async () => {
  const { screen, user, sent, platform } = await open(SickNotesOverview, { as: 'cora', at })
  await user.click(screen.getByRole('button', { name: 'Neue Krankmeldung' }))
  await user.click(await screen.findByText('Ben Keller', { selector: '[role=dialog] *' }))
  await user.type(await screen.findByLabelText('Begründung'), 'Mumps')
  platform.rules.push({ method: 'POST', path: '/classbooks/2/absences', status: 0, arrives: true, times: 1 })
  const send = screen.getByRole('button', { name: 'Krankmeldung einsenden' })
  await user.click(send)
  // Without this wait the next line could pass before the button has been disabled at all, and the
  // text would change while the first request is still being prepared.
  await expect.poll(() => sent('POST', '/classbooks/2/absences')).toHaveLength(1)
  await expect.poll(() => send.ariaDisabled).not.toBe('true')
  // Typing goes on at the end of the field, so the text becomes "Mumps und Husten" while the
  // platform already holds "Mumps".
  await user.type(screen.getByLabelText('Begründung'), ' und Husten')
  await user.click(send)
  await vi.waitFor(() => expect(screen.queryByLabelText('Begründung')).toBeNull())
  const notes = absencesOf(platform).absences.map(({ excuse_note }) => excuse_note)
  // Neither the short text nor a second note may remain: the new try has to change the one that
  // arrived.
  expect(notes.filter((note) => note?.startsWith('Mumps'))).toEqual(['Mumps und Husten'])
})

it('lets a mother add to a sick note with a reason that only the school may choose', async () => {
  const { screen, user, platform } = await open(SickNotesOverview, { as: 'cora', at })
  // The note in question already has type 3, the one a mother cannot pick for herself.
  await user.click(await screen.findByRole('button', { name: /Ben Keller.*Krank mit Attest/ }))
  await user.type(await screen.findByLabelText('Begründung'), ' und Fieber')
  await user.click(screen.getByRole('button', { name: 'Änderungen speichern' }))
  await vi.waitFor(() => expect(screen.queryByLabelText('Begründung')).toBeNull())
  const notes = absencesOf(platform).absences.filter(({ user_id }) => user_id === 8)
  // The old text has to be kept in front of the addition, and the type must not fall back to one
  // that she may choose.
  expect(notes).toMatchObject([{ type_id: 3, excuse_note: 'Magen-Darm und Fieber' }])
})

it('shows an internal comment that has outlived its page, instead of sending it unseen', async () => {
  const { screen, user } = await open(SickNotesOverview, { as: 'anna', at })
  // The draft is put there before the form opens, since the form takes it up when it is drawn. Its
  // key ends in 8, the id of Ben Keller.
  keepFormDraft('absences', 'comment-users-8', 'Attest verlangen', '')
  await user.click(screen.getByRole('button', { name: 'Neue Krankmeldung' }))
  await user.click(await screen.findByText('Ben Keller', { selector: '[role=dialog] *' }))
  expect((await screen.findByLabelText<HTMLTextAreaElement>('Interner Kommentar')).value).toBe('Attest verlangen')
})

it('asks whoever leaves a sick note that he has not sent', async () => {
  const { screen, user, router } = await open(SickNotesOverview, { as: 'cora', at })
  await user.click(screen.getByRole('button', { name: 'Neue Krankmeldung' }))
  await user.click(await screen.findByText('Ben Keller', { selector: '[role=dialog] *' }))
  await user.type(await screen.findByLabelText('Begründung'), 'Fieber')
  // Not awaited yet: the navigation is held until the question has been answered, so an `await`
  // here would never come back.
  const left = router.push('/more')
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  // Only now is the navigation settled, and the path can be compared.
  await left
  expect(router.currentRoute.value.path).toBe(at)
  expect(screen.getByLabelText<HTMLTextAreaElement>('Begründung').value).toBe('Fieber')
})

it('lets one report somebody ill after a line that broke at the beginning', async () => {
  // Opened without an address, so that the rules below are in place before the page sends its
  // first requests.
  const { screen, user, platform, router } = await open(SickNotesOverview, { as: 'cora' })
  // Each of the two requests fails once, so the press on "Neu laden" gets through.
  for (const path of ['/classbooks/2', '/classbooks/2/absences/sick'])
    platform.rules.push({ path, status: 0, times: 1 })
  await router.push(at)
  await user.click(await screen.findByRole('button', { name: 'Neu laden' }))
  await screen.findByText('Ben Keller')
  await user.click(screen.getByRole('button', { name: 'Neue Krankmeldung' }))
  await screen.findByText('Um welches Kind geht es?')
})

it('moves what the office has seen to the others', async () => {
  const { screen, user, router, platform } = await open(SickNotesOverview, { as: 'anna' })
  // on some days those that nobody has explained fill the first page
  const kept = absencesOf(platform)
  // Changes the platform's own list before the page is reached, so its first answer already lacks
  // type 1.
  kept.absences = kept.absences.filter(({ type_id }) => type_id !== 1)
  await router.push(at)
  const button = await screen.findByRole('button', { name: /Neue als gesehen markieren/ })
  // Read before the click, because the button, and with it the way to its section, disappears
  // afterwards.
  const name = button.closest('section')!.querySelector('strong')!.textContent
  await user.click(button)
  await vi.waitFor(() => expect(screen.queryByRole('button', { name: /Neue als gesehen/ })).toBeNull())
  // The name may be found elsewhere on the page, so the search is limited to the section in which
  // the note has to turn up.
  const seen = within(screen.getByRole('heading', { name: /Abwesend heute/ }).closest('section')!)
  seen.getAllByText(name)
})

it('misses no sick note that moves up on the server once others are seen', async () => {
  // Assigned in `setup`, which has run by the time `open` resolves, hence the `!`.
  let notes!: ReturnType<typeof useSickNotes>
  // A component that draws nothing gives the composable the setup context it needs, without the
  // page loading pages of its own accord.
  const page = { setup: () => void (notes = useSickNotes(() => '2', ref('CURRENT'))), render: () => null }
  await open(page, { as: 'anna', at })
  await notes.list.reload()
  // Unread notes may begin further down than the first page. The loop relies on the sandbox having
  // at least one.
  while (!notes.unread.value.length) await notes.list.next()
  await notes.markAllRead()
  // Marking notes as read changes their order on the server. Simply asking for the following page
  // could then skip those that moved up into pages already loaded, and the number of rows would
  // stay below the total.
  while (notes.list.more.value) await notes.list.next()
  expect(notes.rows.value).toHaveLength(notes.list.total.value!)

  // who changes one of the last stays where he is
  await notes.refresh(notes.rows.value.at(-1)!)
  // Refreshing the very last row must not shorten the list to its first page.
  expect(notes.rows.value).toHaveLength(notes.list.total.value!)
})

it('opens the absence that a notice on the phone is about, though others come before it', async () => {
  const { screen, router, platform } = await open(SickNotesOverview, { as: 'anna' })
  // User 8 is Ben Keller, whose name the dialog has to show.
  const { uuid } = absencesOf(platform).absences.find(({ user_id }) => user_id === 8)!
  await router.push(`${at}?selectedAbsence=${uuid}`)
  await within(await screen.findByRole('dialog')).findByText('Ben Keller')
})

it('opens the absence that a notice on the phone is about, once', async () => {
  // Starts elsewhere, so that the absence can be altered before the list is fetched.
  const { screen, user, router, platform } = await open(SickNotesOverview, { as: 'cora', at: '/nowhere' })
  const absence = absencesOf(platform).absences.find(({ user_id }) => user_id === 8)!
  // Turns the note into an unexplained absence that is going on now, from an hour ago until an
  // hour from now, and that looks unchanged since it was created.
  Object.assign(absence, { type_id: 1, begins_at: later(-HOUR), ends_at: later(HOUR), updated_at: absence.created_at })
  await router.push(`${at}?selectedAbsence=${absence.uuid}`)
  await user.click(await screen.findByRole('button', { name: /Kategorie/ }))
  await user.click(await screen.findByRole('button', { name: /^Krank gemeldet/ }))
  await user.click(screen.getByRole('button', { name: 'Änderungen speichern' }))
  // With its new category the absence leaves this group, and as it was the only one there, the
  // heading goes too.
  await vi.waitFor(() => expect(screen.queryByRole('heading', { name: /Ungeklärte Abwesenheiten/ })).toBeNull())
  await screen.findByText('Krank gemeldet')
  // The row is drawn anew in another group. Were the absence still selected, its dialog would open
  // a second time.
  expect(screen.queryByRole('dialog')).toBeNull()
})

it('offers to tell parents once, also when nobody hears that they were told', async () => {
  let notes!: ReturnType<typeof useSickNotes>
  const page = { setup: () => void (notes = useSickNotes(() => '2', ref('CURRENT'))), render: () => null }
  const { platform, sent } = await open(page, { as: 'anna', at })
  await notes.list.reload()
  // Taken before `notifyAll`, since `notifiable` is expected to lose these rows.
  const told = notes.notifiable.value.map(({ uuid }) => uuid)
  const path = '/classbooks/2/absences/notify-users'
  // The platform carries out the request but answers 502, so the caller cannot tell that the
  // parents were told.
  platform.rules.push({ path, status: 502, arrives: true, times: 1 })
  await notes.notifyAll()
  expect(sent('POST', path)).toEqual([{ absences_uuids: told }])
  // With an empty list the checks around this line would prove nothing.
  expect(told.length).toBeGreaterThan(0)
  expect(notes.notifiable.value.filter(({ uuid }) => told.includes(uuid))).toEqual([])
})
