/*
 * Tests the event editor from its opening through the address to what the platform stores.
 * openAsAnna mounts the host of the editor over a settings page, and the tests then open the
 * editor with openEditor or by starting at an address that already names it. The tests that save
 * or discard wait until the address is back to what it was, which shows that the editor has
 * closed. Several tests let a request fail, to prove that a second press neither stores an event
 * twice nor mistakes a different event for its own.
 */
import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { d } from '@/core/utils/dates'
import { calendarChanges } from '@/models/calendar/events'
import { keepFormDraft, readFormDraft } from '@/store/formDrafts'
import { open } from '@tests/open'
import { closeEditor, openEditor } from './editorAddress'
import EventEditorHost from './EventEditorHost.vue'

/**
 * Serves both as the path in the platform's failure rules and as the path by which sent requests
 * are looked up.
 */
const events = '/channels/calendars/events'

async function openAsAnna(at = '/settings') {
  const page = await open(EventEditorHost, { as: 'anna', at })
  return {
    ...page,
    address: () => page.router.currentRoute.value.fullPath,
    // The title of the dialog tells which page of the editor is open, such as "Neuer Termin" for
    // the form and "Kategorie" for the choice of a category.
    editor: (title: string) => page.screen.findByRole('dialog', { name: title }),
  }
}

it('stores a new event with its guests, and leaves nothing in the address', async () => {
  const { screen, user, router, platform, sent, address, editor } = await openAsAnna('/settings?a=b')
  await openEditor(router)
  // Pressed without a title, the button only brings up the hint about the missing field. The count
  // of requests at the end proves that nothing was sent.
  await user.click(within(await editor('Neuer Termin')).getByRole('button', { name: 'Termin erstellen' }))
  await screen.findByText('Bitte ausfüllen: Titel')
  await user.type(screen.getByRole('textbox', { name: 'Titel' }), 'Ausflug')

  await user.click(screen.getByRole('button', { name: /Kategorie/ }))
  await user.click(await screen.findByRole('radio', { name: 'Ausflug' }))
  await user.click(await screen.findByRole('button', { name: /Nur für mich/ }))
  await user.click(await screen.findByRole('button', { name: 'Klassen' }))
  await user.click(await screen.findByRole('checkbox', { name: /Klasse 7b/ }))
  await user.click(screen.getByRole('button', { name: 'Nutzer' }))
  await user.click(await screen.findByRole('checkbox', { name: /Cora Keller/ }))
  await user.click(screen.getByRole('button', { name: 'Teilnehmer hinzufügen' }))

  await screen.findByRole('button', { name: /1 Gruppe, 1 Person/ })
  // the answer to the first try is lost
  platform.rules.push({ method: 'POST', path: events, status: 0, arrives: true, times: 1 })
  const create = screen.getByRole('button', { name: 'Termin erstellen' })
  await user.click(create)
  // While the request is on its way the button is marked as disabled, and the second press has to
  // wait until that is over.
  await expect.poll(() => create.ariaDisabled).not.toBe('true')
  await user.click(create)
  await expect.poll(address).toBe('/settings?a=b')
  expect(screen.queryByRole('dialog')).toBeNull()
  // An array must match in length too, so this also proves that there was a single POST. The
  // second press recognised the event that had arrived although its answer was lost.
  expect(sent('POST', events)).toMatchObject([
    { name: 'Ausflug', category: 'TRIP', channels: [12], users: [9], is_all_day: true },
  ])

  // the next one begins empty
  await openEditor(router)
  await editor('Neuer Termin')
  expect(screen.getByRole<HTMLInputElement>('textbox', { name: 'Titel' }).value).toBe('')
  // One channel and one user were sent, and the stored event has two channel ids.
  expect(platform.events.at(-1)!.channel_ids).toHaveLength(2)
})

it('saves what was corrected after a lost answer in the event that has arrived', async () => {
  const { screen, user, router, platform, sent, address, editor } = await openAsAnna()
  // With arrives set, the platform stores the event, yet the editor sees a failed request.
  platform.rules.push({ method: 'POST', path: events, status: 0, arrives: true, times: 1 })
  await openEditor(router)
  await editor('Neuer Termin')
  const name = screen.getByRole('textbox', { name: 'Titel' })
  // as phones write what they suggest
  await user.type(name, 'Lesung ')
  const create = screen.getByRole('button', { name: 'Termin erstellen' })
  await user.click(create)
  await expect.poll(() => create.ariaDisabled).not.toBe('true')
  // Remembered before the second press, so that the growth checked below comes from the correction
  // and not from the first try.
  const seen = calendarChanges.value
  await user.type(name, 'im Hof')
  await user.type(screen.getByRole('textbox', { name: 'Beschreibung' }), 'Um 19 Uhr')
  await user.click(create)
  await expect.poll(address).toBe('/settings')
  // The correction must not create a second event: there is still one POST, and the stored event
  // carries the name put together from both rounds of typing and the new description.
  expect(sent('POST', events)).toHaveLength(1)
  expect(platform.events.at(-1)).toMatchObject({ name: 'Lesung im Hof', description: 'Um 19 Uhr' })
  expect(calendarChanges.value).toBeGreaterThan(seen)
})

// Both cases put an event on the platform that resembles the new one in name, author and day. The
// first keeps its own guests, while the new event has none. The second has no guests either and
// differs in its description. Neither may be taken for the event whose creation failed.
it.each([
  ['for other guests', {}],
  ['with another description', { channel_ids: [], description: 'Mit Frau Keller' }],
])('takes no event %s for one that has not arrived', async (_, differences) => {
  const { screen, user, router, platform, sent, address, editor } = await openAsAnna()
  const day = d.yearlong_month_date(new Date())
  const times = { begins_at: `${day} 00:00:00`, ends_at: `${day} 23:59:59` }
  Object.assign(
    platform.events.find(({ user_id }) => user_id === 7)!,
    { name: 'Sommerfest', ...times, ...differences },
  )
  // Unlike a lost answer, this failure has no arrives, so nothing was stored and the event has to
  // be sent again.
  platform.rules.push({ method: 'POST', path: events, status: 503, times: 1 })
  await openEditor(router)
  await editor('Neuer Termin')
  await user.type(screen.getByRole('textbox', { name: 'Titel' }), 'Sommerfest')
  const create = screen.getByRole('button', { name: 'Termin erstellen' })
  await user.click(create)
  await expect.poll(() => create.ariaDisabled).not.toBe('true')
  await user.click(create)
  await expect.poll(address).toBe('/settings')
  // A single POST would mean that the editor had accepted the similar event as its own and dropped
  // what was written.
  expect(sent('POST', events)).toHaveLength(2)
})

it('asks before the back button loses what was written', async () => {
  const { screen, user, router, address, editor } = await openAsAnna()
  await openEditor(router)
  await editor('Neuer Termin')
  await user.type(screen.getByRole('textbox', { name: 'Titel' }), 'Ausflug')
  // Going back brings up the question instead of leaving. After the choice to go on, both the
  // address and the typed title must be as before.
  router.back()
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  await expect.poll(() => screen.queryByRole('button', { name: 'Weiter bearbeiten' })).toBeNull()
  expect(address()).toContain('event-creation')
  expect(screen.getByRole<HTMLInputElement>('textbox', { name: 'Titel' }).value).toBe('Ausflug')

  // The close button asks the same question, and this time the draft is given up.
  await user.click(within(await editor('Neuer Termin')).getByRole('button', { name: 'Schließen' }))
  await user.click(await screen.findByRole('button', { name: 'Verwerfen' }))
  await expect.poll(address).toBe('/settings')
})

it('changes the event of an address, and keeps everything when the platform refuses', async () => {
  // The address names event 1 and also opens the page of categories, so the test begins one level
  // above the form.
  const { screen, user, platform, sent, address, editor } = await openAsAnna(
    '/settings?event-creation=true&event-categories=true&id=1',
  )
  // after a reload there is no page before this one
  await user.click(within(await editor('Kategorie')).getByRole('button', { name: 'Zurück' }))
  const save = await screen.findByRole<HTMLButtonElement>('button', { name: 'Speichern' })
  expect(save.disabled).toBe(true)
  await user.click(screen.getByRole('switch', { name: 'Teilnehmer benachrichtigen' }))
  // The switch for notifications is no change to the event, so on its own it does not make saving
  // possible.
  expect(save.disabled).toBe(true)

  const name = screen.getByRole<HTMLInputElement>('textbox', { name: 'Titel' })
  expect(name.value).toBe('Elternabend der 7b')
  await user.type(name, ' und 7c')
  // Takes the right away after the form has loaded, so that the platform refuses the save itself.
  platform.person(7)!.can['create-events'] = 0
  await user.click(save)
  await expect.poll(() => sent('PUT', `${events}/1`)).toHaveLength(1)
  // until the refusal has arrived, a press does nothing
  await expect.poll(() => save.ariaDisabled).toBeNull()
  // A refusal leaves the editor open with the typed title, so the same press succeeds once the
  // right is back.
  expect(name.value).toBe('Elternabend der 7b und 7c')

  platform.person(7)!.can['create-events'] = 1
  await user.click(save)
  await expect.poll(address).toBe('/settings')
  expect(platform.events.find(({ id }) => id === 1)).toMatchObject({
    name: 'Elternabend der 7b und 7c',
    channel_ids: [13],
  })
})

// The event lasts from 9 to 11 March. A new first day within that span keeps the end, so beginning
// on the 10th leaves the 10th and 11th. A first day after the end moves the end along and keeps
// the length, so beginning on the 12th gives the 12th to the 14th.
it.each([
  ['Mittwoch, 10. März 2027', '2027-03-10', '2027-03-11'],
  ['Freitag, 12. März 2027', '2027-03-12', '2027-03-14'],
])('lets an event of three days begin on %s', async (name, begin, end) => {
  const { screen, user, router, platform, sent, editor } = await openAsAnna()
  const times = { begins_at: '2027-03-09 00:00:00', ends_at: '2027-03-11 23:59:59', is_all_day: true }
  Object.assign(
    platform.events.find(({ id }) => id === 1)!,
    times,
  )
  await openEditor(router, 1)
  await user.click(within(await editor('Termin bearbeiten')).getByRole('button', { name: /^Von/ }))
  await user.click(await screen.findByRole('button', { name }))
  // The chosen day counts for the form only once it has been confirmed here.
  await user.click(screen.getByRole('button', { name: 'Übernehmen' }))
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await expect
    .poll(() => sent('PUT', `${events}/1`))
    .toMatchObject([{ begins_at: `${begin} 00:00:00`, ends_at: `${end} 23:59:59` }])
})

it('leaves the history as it was, from any page', async () => {
  const { screen, user, router, address, editor } = await openAsAnna('/settings?event-creation=true')
  await editor('Neuer Termin')
  // Opens a second level over the editor, so that one call to closeEditor has both to undo.
  await user.click(await screen.findByRole('button', { name: /Kategorie/ }))
  await editor('Kategorie')
  // opened by a link, the editor has only the entry of this page to itself
  await closeEditor(router)
  expect(address()).toBe('/settings')
})

it('still has the day and the guests when a phone has ended the page', async () => {
  const { screen, user, router, sent, address, editor } = await openAsAnna()
  await openEditor(router)
  await editor('Neuer Termin')
  await user.type(screen.getByRole('textbox', { name: 'Titel' }), 'Ausflug')
  await user.click(screen.getByRole('button', { name: /^Bis/ }))
  const days = await screen.findAllByRole('button', { name: /^Montag, / })
  // Takes the last Monday on offer, whatever the month. The end expected below is read from the
  // draft, so no date needs to be fixed here.
  await user.click(days.at(-1)!)
  await user.click(screen.getByRole('button', { name: 'Übernehmen' }))
  await user.click(screen.getByRole('button', { name: /Nur für mich/ }))
  await user.click(await screen.findByRole('button', { name: 'Klassen' }))
  await user.click(await screen.findByRole('checkbox', { name: /Klasse 7b/ }))
  await user.click(screen.getByRole('button', { name: 'Teilnehmer hinzufügen' }))
  await screen.findByRole('button', { name: /1 Gruppe/ })
  // Copies both parts of the draft as text before the editor is closed, because discarding would
  // otherwise take them away. They are put back later, as if the page had ended without any
  // question.
  const left = ['new', 'plan-new'].map((part) => [part, JSON.stringify(readFormDraft('calendar', part))] as const)
  // Not awaited, because the question that it raises is answered only in the next line.
  void closeEditor(router)
  await user.click(await screen.findByRole('button', { name: 'Verwerfen' }))
  await expect.poll(address).toBe('/settings')

  // The drafts must be back before the editor opens, since it reads them to fill the form.
  for (const [part, draft] of left) keepFormDraft('calendar', part, JSON.parse(draft))
  await openEditor(router)
  await user.click(await screen.findByRole('button', { name: /1 Gruppe/ }))
  // Confirms the guests without choosing any, so channel 12 in the request can come only from the
  // draft.
  await user.click(await screen.findByRole('button', { name: 'Teilnehmer hinzufügen' }))
  await user.click(await screen.findByRole('button', { name: 'Termin erstellen' }))
  await expect.poll(address).toBe('/settings')
  // The second entry is the part "plan-new", which holds the chosen end.
  const { ends_at } = JSON.parse(left[1]![1]) as { ends_at: string }
  expect(sent('POST', events)).toMatchObject([{ name: 'Ausflug', channels: [12], ends_at }])
})
