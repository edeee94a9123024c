/*
 * Drives the pages for base data through the rendered router view while a simulated platform
 * answers the requests. Each test opens a tab with `openTab`, works the form by its German labels
 * and then looks in two places: the models in memory, which show a change at once, and the
 * requests that the platform has received, which come later and are mostly polled. What a
 * colleague or an upload did is set up by writing straight into the platform's data or the models,
 * past the form. Refusals and delays come from rules and holds on the platform, and they have to
 * be in place before the button is pressed that sends the request.
 */
import { fireEvent } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { RouterView } from 'vue-router'
import * as notices from '@/core/notices/notices'
import { dayjs } from '@/core/utils/dates'
import { courses } from '@/models/timetable/courses'
import { grades } from '@/models/timetable/grades'
import { lessons, lessonsOf } from '@/models/timetable/lessons'
import { subjects } from '@/models/timetable/subjects'
import { teachers } from '@/models/timetable/teachers'
import { times } from '@/models/timetable/times'
import { timetable_meta } from '@/models/timetable/timetableMeta'
import { useTimetablePlannerStore } from '@/store/timetablePlanner'
import { open } from '@tests/open'
import { versionsOf } from '../../../../sandbox/areas/planner'
import { uuid } from '../../../../sandbox/records/uuid'

const base = `/management/${uuid('school', 3)}/basedata`
/**
 * Waits for the publish button, for up to five seconds, before it hands anything back, so a test
 * starts on a tab that has been drawn. The helpers come on top of everything that `open` returns.
 */
const openTab = async (tab: string) => {
  const opened = await open(RouterView, { as: 'ada', at: `${base}/${tab}` })
  await opened.screen.findByText('Veröffentlichen', { selector: 'button' }, { timeout: 5000 })
  const { screen, user, sent } = opened
  return {
    ...opened,
    // Reads what has been sent up to the moment of the call, so a test that has just pressed a
    // button polls it and does not read it once.
    pushed: (entity: string) => sent('POST', `/timetables/editor/push/${entity}`) as Record<string, unknown>[],
    // quicker than by role, with so many rows
    press: async (name: string) => user.click(await screen.findByText(name, { selector: 'button' })),
    // Clears the field first, because forms may begin with a value and typing would add to it. The
    // label is looked up without waiting, so the dialog must be open already.
    write: async (label: string, text: string) => {
      await user.clear(screen.getByLabelText(label))
      await user.type(screen.getByLabelText(label), text)
    },
  }
}

it('adds teachers one after the other, each short name once', async () => {
  const { screen, user, press, write, pushed } = await openTab('teacher')
  await press('Lehrkräfte hinzufügen')
  // The spaces are there on purpose: saving trims every text before it looks for duplicates and
  // before it makes the id. Both therefore arrive as 'ZZ' below.
  await write('Kürzel', ' ZZ ')
  await write('Vorname', 'Zoe')
  // One letter is too short for a last name, so the first attempt stops at the form. The poll for
  // exactly one pushed teacher further down would fail if this attempt had been sent too.
  await write('Nachname', 'Z')
  await press('Speichern und nächsten eintragen')
  await screen.findByText(/Nachname: mindestens 2/)
  await write('Nachname', 'Zander')
  await press('Speichern und nächsten eintragen')
  // An empty short name means that the form has gone on to its next new entry. Waiting for it
  // keeps the following steps from touching the one just saved.
  await expect.poll(() => screen.getByLabelText<HTMLInputElement>('Kürzel').value).toBe('')
  // Nobody typed the id or the full name. The id is the trimmed short name, as no teacher had that
  // id yet, and the full name is put together from first and last name.
  await expect.poll(() => pushed('teachers')).toMatchObject([{ id: 'ZZ', shortcut: 'ZZ', fullname: 'Zoe Zander' }])
  await user.keyboard('{Escape}')
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()

  await press('Lehrkräfte hinzufügen')
  await write('Kürzel', 'ZZ')
  await write('Vorname', 'Zora')
  await write('Nachname', 'Zorn')
  await press('Speichern')
  await screen.findByText(/schon vergeben/)
  // The model shows an entry as soon as it is saved, without waiting for the platform, so a second
  // 'ZZ' that had slipped through would be counted here already.
  expect(teachers.all().filter(({ shortcut }) => shortcut === 'ZZ')).toHaveLength(1)
})

it('says that an entry is stored only when it is, and when the planner refuses it without a word', async () => {
  const { press, write, platform, pushed } = await openTab('teacher')
  const told = vi.spyOn(notices, 'notice')
  // Gives the texts of all notices so far in the order in which they came, so the comparisons
  // below also fail on one notice too many.
  const texts = () => told.mock.calls.map(([{ text }]) => text)
  const add = async (name: string) => {
    await write('Kürzel', name)
    await write('Vorname', 'Zoe')
    await write('Nachname', 'Zander')
    await press('Speichern und nächsten eintragen')
  }
  await press('Lehrkräfte hinzufügen')
  // The rule is used up by one request. The first push of 'ZZ' fails, and later ones to the same
  // path are answered normally.
  platform.rules.push({ path: '/timetables/editor/push/teachers', status: 500, times: 1 })
  await add('ZZ')
  await expect.poll(texts).toEqual([expect.stringMatching(/^Das hat nicht geklappt/)])
  // Holds back the answer until `arrive` is called. In between, the entry is sent but not known to
  // be stored, which is the state that the next check needs.
  const arrive = platform.hold('/timetables/editor/push/teachers')
  await add('ZY')
  // whoever closes the page now is asked
  const asks = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }))
  // `dispatchEvent` returns false when a listener has prevented the default, and that is how a
  // page asks before it is closed. Negated, true means that the user is asked.
  expect(asks()).toBe(true)
  arrive()
  // The first text is the failure already checked above. One success follows for 'ZY', and it
  // comes after the answer was let through, not when the button was pressed.
  await expect.poll(texts).toEqual([expect.anything(), 'Der Eintrag ist gespeichert.'])
  // the first one shows too, and had not arrived
  await expect.poll(asks).toBe(false)
  // 'ZZ' stands here twice because it failed with status 500 at first and was sent again after
  // 'ZY' had been sent. Only then does the page stop asking.
  expect(pushed('teachers').map(({ shortcut }) => shortcut)).toEqual(['ZZ', 'ZY', 'ZZ'])
})

it('keeps what a colleague has changed of a teacher meanwhile', async () => {
  const { screen, user, press, write, pushed, platform } = await openTab('teacher')
  // Row 0 is the header, so index 1 is the first teacher.
  await user.click(screen.getAllByRole('row')[1]!)
  const shortcut = (await screen.findByLabelText<HTMLInputElement>('Kürzel')).value
  // Writes into the platform's data while the form is open, so the browser still holds the old
  // last name. Every version is changed, so it does not matter which of them the form reads from
  // when it saves.
  for (const { data } of versionsOf(platform).versions)
    for (const row of data['teachers'] ?? []) if (row['shortcut'] === shortcut) row['lastname'] = 'Neumann'
  await write('Vorname', 'Zoe')
  await press('Speichern')
  // The pushed row joins both sides: 'Zoe' was entered here, while 'Neumann' was never in this
  // form and comes from reading the present row on saving. Sending the form's copy as it was
  // opened would have put the old last name back.
  await expect.poll(() => pushed('teachers')).toMatchObject([{ shortcut, firstname: 'Zoe', lastname: 'Neumann' }])
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
})

it('loses no change of the settings: what a colleague has changed, what is refused, what one leaves unsaved', async () => {
  const { screen, press, write, pushed, platform, router } = await openTab('teacher')
  await router.push(`${base}/settings`)
  const label = 'Tage pro Woche (5 bis 7)'
  await screen.findByLabelText(label)
  for (const { data } of versionsOf(platform).versions)
    for (const settings of data['timetable_meta'] ?? []) settings['calendar_view'] = true
  platform.rules.push({ path: '/timetables/editor/push/timetable_meta', status: 422, times: 1 })
  await write(label, '6')
  // Not awaited, because the navigation stays open until the question about unsaved changes is
  // answered, and that happens on the next line. Awaiting it here would block the test.
  void router.push(`${base}/grade`)
  await press('Weiter bearbeiten')
  // The first round meets the 422 and the second gets through. The field is not written again in
  // between, so the second push shows that the refused value was still in the form.
  for (const tries of [1, 2]) {
    await press('Speichern')
    await expect.poll(() => pushed('timetable_meta')).toHaveLength(tries)
    // The button has to be free again before the next round, or the second press would have no
    // effect.
    await expect.poll(() => screen.getByText('Speichern', { selector: 'button' }).ariaDisabled).toBeNull()
  }
  const joined = { calendar_view: true, days_to_show: 6 }
  // The two requests are alike: 6 days from this form and the calendar view from the colleague.
  // The refusal has lost neither of them.
  expect(pushed('timetable_meta')).toMatchObject([joined, joined])
})

it('lets an entry be put right that the planner has refused, and others meanwhile', async () => {
  const { screen, user, press, write, pushed, platform } = await openTab('teacher')
  const path = '/timetables/editor/push/teachers'
  platform.rules.push({ path, status: 422, times: 1 })
  await press('Lehrkräfte hinzufügen')
  await write('Kürzel', 'ZZ')
  await write('Vorname', 'Zoe')
  await write('Nachname', 'Zander?')
  await press('Speichern')
  await expect.poll(() => pushed('teachers')).toHaveLength(1)
  // Waits for the dialog before writing, since `write` does not wait for its field, and for its
  // end afterwards, so that the next row is not clicked behind an open form.
  const change = async (row: HTMLElement, field: string, text: string) => {
    await user.click(row)
    await screen.findByRole('dialog')
    await write(field, text)
    await press('Speichern')
    await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  }
  await change(screen.getAllByRole('row')[1]!, 'Vorname', 'Hanna')
  // The refused teacher is still listed although the platform did not take it, and as the newest
  // it is the last row. That is what makes it possible to correct it.
  await change(screen.getAllByRole('row').at(-1)!, 'Nachname', 'Zander')
  // The first push is the refused one and is left out. What follows is exactly the change of the
  // other teacher and then the corrected 'ZZ', so the refused version was not sent again along
  // with Hanna.
  await expect
    .poll(() => pushed('teachers').slice(1))
    .toMatchObject([{ firstname: 'Hanna' }, { id: 'ZZ', lastname: 'Zander' }])
})

it('asks before a class gets another name, and keeps its id', async () => {
  const { screen, user, press, write } = await openTab('grade')
  const [grade] = grades.all()
  await user.click(screen.getAllByRole('row')[1]!)
  await write('Kürzel', '01b')
  await press('Speichern')
  await screen.findByText('Ein Kürzel beginnt nicht mit einer 0.')
  await write('Kürzel', '1b')
  await press('Speichern')
  // Declining the question leaves the form open with '1b' in it. The model still has the old name,
  // and the same save can be tried again below.
  await press('Abbrechen')
  await expect.poll(() => screen.queryByText('Umbenennen')).toBeNull()
  expect(grades.find(grade!.id)?.shortcut).toBe(grade!.shortcut)
  await press('Speichern')
  await press('Umbenennen')
  // Looked up by the old id, so this fails if renaming had made a new class. The name was not
  // entered and follows the short name.
  await expect.poll(() => grades.find(grade!.id)).toMatchObject({ shortcut: '1b', name: '1b' })

  // a new class of the old name must not take the place of the renamed one
  grades.insert({ id: '9x', shortcut: '9y' })
  // '9x' is free as a short name but taken as an id, by the class now called '9y'. The new class
  // therefore gets a random id. With '9x' as its id it would have replaced the other one, and '9y'
  // would be missing from the list below.
  await press('Klassen hinzufügen')
  await write('Kürzel', '9x')
  await press('Speichern')
  await expect.poll(() => grades.all().map(({ shortcut }) => shortcut)).toEqual(expect.arrayContaining(['9x', '9y']))
})

it('keeps the times of a period as moments, and each hour once', async () => {
  const { screen, user, press, write, pushed } = await openTab('time')
  await press('Zeiten hinzufügen')
  await user.type(screen.getByLabelText('Beginn'), '17:00')
  await user.type(screen.getByLabelText('Ende'), '17:45')
  // The number of the hour has not been touched, so the form still has the one it began with, and
  // that one is taken. Nothing is pushed until it is changed to 11.
  await press('Speichern')
  await screen.findByText(/schon vergeben/)
  await write('Nummer der Stunde', '11')
  await press('Speichern')
  // Times of day are kept as seconds on the first day of 1970, read in the local zone. At UTC,
  // 17:00 would be 17 * 3600 = 61200; elsewhere the offset of that day is taken off or added.
  const seconds = (time: string) => dayjs(`1970-01-01 ${time}`).unix()
  // The short name of a period is a number like its hour, while the name is text.
  const period = {
    hour: 11,
    shortcut: 11,
    name: '11',
    time_begins_at: seconds('17:00'),
    time_ends_at: seconds('17:45'),
  }
  await expect.poll(() => times.all().at(-1)).toMatchObject(period)
  // The platform is sent the moment as an ISO string as well, next to the seconds that the model
  // keeps.
  expect(pushed('times')).toMatchObject([{ ...period, begins_at: dayjs('1970-01-01 17:00').toISOString() }])
  await screen.findByRole('row', { name: /11 11 Stunde Sichtbar 17:00 17:45/ })
})

it('stores holidays as whole days, and warns of others at the same time', async () => {
  const { screen, user, press, write, pushed } = await openTab('holiday')
  // Opening a stored holiday must not warn, as its days overlap with nothing but itself.
  await user.click(screen.getAllByRole('row')[1]!)
  await screen.findByRole('dialog')
  expect(screen.queryByText(/schon andere Ferien/)).toBeNull()
  await user.keyboard('{Escape}')
  await expect.poll(() => document.querySelector('[role="dialog"]')).toBeNull()
  await press('Ferien hinzufügen')
  await write('Kürzel', 'PÄD')
  // The dates are left as the form began them, so the checks below are about its own defaults.
  await press('Speichern und nächsten eintragen')
  await expect.poll(() => pushed('holidays')).toHaveLength(1)
  const [{ begins_at, ends_at, name }] = pushed('holidays') as [{ begins_at: number; ends_at: number; name: string }]
  // Both ends are midnight, so the last day is named by its start and not by its end. The name was
  // left out and is filled from the short name.
  expect([dayjs.unix(begins_at).format('HH:mm'), dayjs.unix(ends_at).format('HH:mm'), name]).toEqual([
    '00:00',
    '00:00',
    'PÄD',
  ])
  // the days stay, and belong to the one just saved by now
  await screen.findByText(/schon andere Ferien/)
})

it('finds fault with the days of new holidays when they are saved, not before both are chosen', async () => {
  const { screen, user, press, write, pushed } = await openTab('holiday')
  await press('Ferien hinzufügen')
  await write('Kürzel', 'PÄD')
  await user.click(screen.getByRole('button', { name: /^Beginnt am:/ }))
  // Only the beginning is moved, five days ahead. The end stays where the form put it, so the
  // beginning now lies after it.
  const later = dayjs().add(5, 'day')
  // Sets the whole date in one step; typing would pass through incomplete dates.
  fireEvent.change(await screen.findByLabelText('Datum'), { target: { value: later.format('YYYY-MM-DD') } })
  await press('Übernehmen')
  await screen.findByRole('button', { name: `Beginnt am: ${later.format('DD.MM.YYYY')}` })
  expect(screen.queryByText(/zu spät/)).toBeNull()
  await press('Speichern')
  await screen.findByText(/zu spät/)
  expect(pushed('holidays')).toEqual([])
})

it('begins new holidays within the school year that is planned', async () => {
  const { screen, press, write, pushed } = await openTab('holiday')
  // Has to happen before the form is opened, because the first dates are worked out then. The year
  // lies far ahead, so a form that began with today would be noticed.
  timetable_meta.update(() => true, { begins_at: '2099-08-01', ends_at: '2100-07-15' })
  await press('Ferien hinzufügen')
  await write('Kürzel', 'PÄD')
  await press('Speichern')
  const begins_at = dayjs('2099-08-01').unix()
  // New holidays last one day at first: the end is the same midnight as the beginning.
  await expect.poll(() => pushed('holidays')).toMatchObject([{ begins_at, ends_at: begins_at }])
  await screen.findByRole('row', { name: 'PÄD PÄD 01.08.99 01.08.99' })
})

it('lets a class be described whose short name begins with a 0 since an upload', async () => {
  const { screen, user, press, write, pushed } = await openTab('grade')
  const { id } = grades.all()[0]!
  // Goes past the form, which refuses a short name beginning with 0 when someone enters it. Here
  // it is already in the data and stays unchanged, so it must not stand in the way of the
  // description.
  grades.update(id, { shortcut: '05a' })
  await user.click(await screen.findByText('05a'))
  await press('Mehr Angaben')
  await write('Beschreibung', 'im Altbau')
  await press('Speichern')
  await expect.poll(() => pushed('grades')).toMatchObject([{ id, description: 'im Altbau' }])
})

it('lets a subject be changed that shares its short name with another since an upload', async () => {
  const { screen, user, press, write, pushed } = await openTab('subject')
  const [first, second] = subjects.all()
  // Gives two subjects the same short name, as an upload can. Saving lets this pass because the
  // row has an id and its short name is still the one it was opened with.
  subjects.update(second!.id, { shortcut: first!.shortcut })
  await user.click(screen.getAllByRole('row')[1]!)
  await press('Mehr Angaben')
  await write('Beschreibung', 'in der Aula')
  await press('Speichern')
  await expect.poll(() => pushed('subjects')).toMatchObject([{ id: first!.id, description: 'in der Aula' }])
})

it('composes no course twice, hints at similar ones, and takes its lessons along when it goes', async () => {
  const { screen, user, press, pushed, sent } = await openTab('course')
  // One teacher is enough to rebuild the course in the form below, and at least one lesson is
  // needed to see that lessons go along with it.
  const course = courses
    .all()
    .find(({ teachers_pivot, id }) => teachers_pivot.length === 1 && lessons.where('course_id', id).length)!
  const subject = subjects.find(course.subject_id)!
  const choose = async (what: string, option: string) => {
    await user.click(screen.getByRole('combobox', { name: what }))
    await user.click(await screen.findByRole('option', { name: option }))
  }
  await press('Kurse hinzufügen')
  await press('Speichern')
  await screen.findByText('Bitte ausfüllen: Fach')
  await choose('Fach', subject.name)
  // Subject and classes alone already bring up the hint at a similar course. The teacher chosen
  // afterwards makes it the very same one, and then saving is locked.
  for (const { grade_id } of course.grades_pivot) await choose('Klasse', grades.find(grade_id)!.shortcut)
  await screen.findByText('Einen ähnlichen Kurs gibt es schon')
  await choose('Lehrkraft', teachers.find(course.teachers_pivot[0]!.teacher_id)!.shortcut!)
  await screen.findByText('Genau diesen Kurs gibt es schon')
  expect(screen.getByText<HTMLButtonElement>('Speichern', { selector: 'button' }).disabled).toBe(true)
  // first the list of teachers goes, then the window, after a question
  await user.keyboard('{Escape}{Escape}')
  await press('Verwerfen')
  await expect.poll(() => document.querySelector('[role="dialog"]')).toBeNull()

  // Counted beforehand, because nothing is left to count once the course is gone.
  const own = lessonsOf(course).length
  // The table lists the courses in the order of the model; the 1 is for the header row.
  await user.click(screen.getAllByRole('row')[courses.all().indexOf(course) + 1]!)
  expect((await screen.findByRole<HTMLButtonElement>('combobox', { name: 'Fach' })).disabled).toBe(true)
  await press('Löschen')
  await expect.poll(() => sent('POST', '/timetables/editor/pop/courses')).toMatchObject([{ id: course.id }])
  // Not polled: each lesson has its own request, and all of them must be out by the time the
  // removal of the course is seen.
  expect(sent('POST', '/timetables/editor/pop/lessons')).toHaveLength(own)
  expect([courses.find(course.id), lessonsOf(course)]).toEqual([undefined, []])
  expect(pushed('courses')).toEqual([])
})

it('finds courses by subject and teacher, and says when there are none', async () => {
  const { screen, user } = await openTab('course')
  const search = screen.getByRole('searchbox')
  // Without the header row, so it can be compared with the number of courses.
  const rows = () => screen.getAllByRole('row').length - 1
  const all = rows()
  // Written in capitals to show that the search does not mind the case: the subject is called
  // 'Musik'.
  await user.type(search, 'MUSIK')
  await expect.poll(rows).toBeLessThan(all)
  expect(rows()).toBe(courses.all().filter(({ subject_id }) => subjects.find(subject_id)?.name === 'Musik').length)
  await user.clear(search)
  await user.type(search, 'gibt es nicht')
  await screen.findByText('Nichts gefunden')
})

it('publishes after a question that can be turned off', async () => {
  const { screen, user, press, sent } = await openTab('teacher')
  const published = () => sent('POST', '/timetables/editor/publish').length
  await press('Veröffentlichen')
  await user.click(await screen.findByRole('switch', { name: /nicht mehr anzeigen/ }))
  // The button in the question has the same text as the one on the page and comes after it in the
  // document, hence the last match.
  await user.click(screen.getAllByText('Veröffentlichen', { selector: 'button' }).at(-1)!)
  await expect.poll(published).toBe(1)
  await expect.poll(() => document.querySelector('[role="dialog"]')).toBeNull()
  await press('Veröffentlichen')
  // The count can only reach two if the second press published without a question, as nothing
  // answers one here.
  await expect.poll(published).toBe(2)
})

it('offers to load again what did not come, and never an empty school in its place', async () => {
  const { screen, press, platform } = await openTab('teacher')
  const planner = useTimetablePlannerStore()
  const id = planner.headers['version-uuid']!
  // Fails once only, so that loading again after the message succeeds.
  platform.rules.push({ path: '/timetables/editor/current', status: 500, times: 1 })
  await expect(planner.loadManagementTimetableProject({ id, school_id: 3 })).rejects.toThrow()
  await press('Neu laden')
  await screen.findByText('Weber')
  // The version in the headers must outlive the failed attempt, since the requests of the planner
  // name it.
  expect(planner.headers['version-uuid']).toBe(id)
})

it('closes the form of a room when the way back leads to the teachers', async () => {
  const { screen, user, router } = await openTab('teacher')
  // Adds a step to the history, so that going back leads to the teachers while the form of the
  // room is still open.
  await router.push(`${base}/bookable`)
  await user.click((await screen.findAllByRole('row'))[1]!)
  await screen.findByRole('dialog')
  router.back()
  await expect.poll(() => document.querySelector('[role="dialog"]')).toBeNull()
})
