/*
 * Plays through the roll call of a lesson on the page itself, against a sandbox platform whose
 * requests are recorded in `received`. `callRoll` opens the page for a past lesson of Anna's, and
 * `lessonOf` finds one whose roll is confirmed or still open. Rules pushed to the platform delay
 * or break requests, to show what becomes of a tap that is late, lost or overtaken by somebody
 * else's report.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { h, ref, type Component } from 'vue'
import { ClassbookApi } from '@/api/ClassbookApi'
import type { EntryUser } from '@/api/replies/classbook'
import { attendances } from '@/models/classbook/attendances'
import { askEntry, entries } from '@/models/classbook/entries'
import { keepFormDraft, readFormDraft } from '@/store/formDrafts'
import type { Platform } from '../../../../sandbox/platform'
import { entryRecord } from '../../../../sandbox/records/classbook'
import { open } from '@tests/open'
import AbsenceOverview from './AbsenceOverview.vue'

const notConfirmed = 'Anwesenheit nicht bestätigt'

/** Anna's first lesson in which everybody was there, or one whose roll was called. */
function lessonOf(platform: Platform, isChecked: boolean) {
  const anna = platform.person(7)!
  // Goes back day by day from today, 40 days at most.
  for (let back = 0; back < 40; back++) {
    const date = new Date()
    date.setHours(0, 0, 0, 0)
    date.setDate(date.getDate() - back)
    for (const lesson of platform.timetable.lessons) {
      // `weekday` counts as `getDay` does, with Sunday as 0.
      if (lesson.weekday !== date.getDay() || !lesson.course.teacher_ids.includes(anna.id)) continue
      const entry = entryRecord(platform, lesson, date, anna)
      const { is_absence_checked, students_absent } = entry.meta
      // Somebody already absent would spoil the counts that the tests expect, such as "1 fehlend"
      // after a single tap.
      if (is_absence_checked === isChecked && !students_absent) return entry
    }
  }
  // Fails loudly here instead of leaving a test to wait for a page without a lesson.
  throw new Error('no such lesson')
}

async function callRoll(isChecked = false, screenOfRoll: Component = AbsenceOverview) {
  const page = await open(screenOfRoll, { as: 'anna' })
  const entry = lessonOf(page.platform, isChecked)
  await page.router.push(`/timetable/users/7/lesson/${entry.lesson_id}/entry/${entry.id}/absences`)
  // A function, as the rows may be drawn anew and the buttons have to be looked up again.
  const switches = () => page.screen.findAllByRole('button', { name: /als abwesend markieren/ })
  const students = `/classbooks/entries/${entry.id}/users`
  // Narrows a search to the row of one student, since the same words can stand in others.
  const row = (element: HTMLElement) => within(element.closest<HTMLElement>('.kivo-group-item')!)
  return { ...page, entry, switches, students, row }
}

it('marks who is missing by one tap, and counts the others', async () => {
  const { entry, switches, students, row, user, screen, platform } = await callRoll()
  const [first] = await switches()
  // The second press falls into the time in which the mark is "sending", and `markAbsent` ignores
  // it then.
  await user.dblClick(first!)
  await row(first!).findByText('Fehlt')
  const absent = platform.received.filter(({ path }) => path.startsWith(students) && path.endsWith('/absent'))
  // One body only, so the double click led to one request. Type 1 is the standard one, and the
  // absence begins with the lesson.
  expect(absent.map(({ body }) => body)).toEqual([{ begins_at: new Date(entry.begins_at).toISOString(), type_id: 1 }])
  // the second press, if the platform was quicker
  first!.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 2 }))
  // where the finger found him
  expect(screen.queryByText('Fehlend')).toBeNull()

  // Everybody but the one who was tapped.
  const others = entry.meta.students_total - 1
  await user.click(await screen.findByRole('button', { name: `${others} Schüler als anwesend bestätigen` }))
  const heading = await screen.findByText('1 fehlend')
  // The focus has to move to the result, where a screen reader goes on reading.
  await vi.waitFor(() => expect(document.activeElement).toBe(heading))
  await screen.findByText(`${others} anwesend`)
  expect(screen.queryByText(notConfirmed)).toBeNull()
  expect(screen.queryByRole('dialog')).toBeNull()
})

it('leaves a sick note as it is that came after the list', async () => {
  const { entry, switches, row, user } = await callRoll()
  const [first] = await switches()
  // The same first row that the page shows, asked for directly to learn the user's id.
  const [{ user_id }] = (await ClassbookApi.getEntriesUsersByIdPaginatedSearch(entry.id, 1, '')).data as [EntryUser]
  const note = { begins_at: new Date(entry.begins_at).toISOString(), type_id: 2 }
  await ClassbookApi.postEntriesAbsentByIdUsersById(entry.id, user_id, note)
  // 20 seconds ahead, beyond the 10 seconds for which the roll call relies on its list. It
  // therefore asks for the student before it sends the tap, and finds the note.
  const later = Date.now() + 20_000
  vi.spyOn(Date, 'now').mockReturnValue(later)
  await user.click(first!)
  await expect.poll(() => row(first!).queryByText(notConfirmed)).toBeNull()
  vi.restoreAllMocks()
  // Still type 2: the tap has not replaced it with the standard type 1.
  expect((await ClassbookApi.getEntriesByIdUsersById(entry.id, user_id)).data.absence?.type_id).toBe(2)
})

it('shows what a colleague has noted meanwhile, before more is said about a student', async () => {
  const { entry, switches, user, screen } = await callRoll(true)
  const [first] = await switches()
  const [{ user_id }] = (await ClassbookApi.getEntriesUsersByIdPaginatedSearch(entry.id, 1, '')).data as [EntryUser]
  const note = { begins_at: new Date(entry.begins_at).toISOString(), type_id: 2 }
  // Sent past the page, so the list on the screen still shows him as present.
  await ClassbookApi.postEntriesAbsentByIdUsersById(entry.id, user_id, note)
  await user.click(first!)
  // The first tap only brings the shown state up to date, and the counts follow.
  await screen.findByText('1 fehlend')
  expect(screen.queryByRole('dialog')).toBeNull()
  const [same] = await switches()
  // Now the screen and the platform agree, so the second tap opens the form, and it is the one for
  // somebody absent.
  await user.click(same!)
  await screen.findByLabelText('Ankunft um …')
})

it('lets nobody be marked in a lesson that is still to come', async () => {
  const { screen, router, platform } = await open(AbsenceOverview, { as: 'anna' })
  const lesson = platform.timetable.lessons.find(({ course }) => course.id === 1000)!
  const date = new Date()
  date.setHours(0, 0, 0, 0)
  // Back to this week's Sunday, then a week on and to the weekday of the lesson. From Wednesday
  // the 10th, with a lesson on Mondays: 10 - 3 + 7 + 1 = 15, the Monday after.
  date.setDate(date.getDate() - date.getDay() + 7 + lesson.weekday)
  const { id, lesson_id } = entryRecord(platform, lesson, date, platform.person(7)!)
  await router.push(`/timetable/users/7/lesson/${lesson_id}/entry/${id}/absences`)
  await screen.findByText('Abwesenheiten können Sie erst eintragen, wenn der Unterricht begonnen hat.')
  const [first] = await screen.findAllByRole<HTMLButtonElement>('button', { name: /als abwesend markieren/ })
  expect(first!.disabled).toBe(true)
})

it('takes an absence back', async () => {
  const { switches, row, user, screen } = await callRoll()
  const [first] = await switches()
  await user.click(first!)
  await row(first!).findByText('Fehlt')
  // He is marked already, so this tap asks about taking it back instead of sending another
  // absence.
  await user.click(first!)
  await user.click(await screen.findByRole('button', { name: 'Anwesenheit bestätigen' }))
  await row(first!).findByText(notConfirmed)
})

it('keeps a tap that did not arrive, and does not count him as present', async () => {
  const { switches, students, row, user, screen, platform, sent, entry } = await callRoll()
  const [first] = await switches()
  // Both methods have to fail: a mark that is "unsaved" is tried again by asking for the student
  // first, and a GET that worked would lead on to the POST.
  platform.rules.push({ method: 'POST', path: `${students}/*`, status: 0 })
  platform.rules.push({ method: 'GET', path: `${students}/*`, status: 0 })
  await user.click(first!)
  await row(first!).findByText('Noch nicht gespeichert')
  // The user is also kept as a draft, which outlives the page.
  expect(readFormDraft(entry.id, 'absent')).toHaveLength(1)
  const confirm = screen.getByRole('button', { name: /als anwesend bestätigen/ })
  await user.click(confirm)
  // Only when the button is free again has the attempt ended, and the missing PUT below means
  // something.
  await vi.waitFor(() => expect(confirm.getAttribute('aria-disabled')).toBeNull())
  expect(sent('PUT', `/classbooks/entries/${entry.id}`)).toEqual([])
  platform.rules.length = 0
  // The requests get through again, so confirming first sends the tap that was kept and then
  // closes the roll.
  await user.click(confirm)
  await screen.findByText('1 fehlend')
})

it('marks who was tapped before a phone has ended the page, unless the roll is confirmed by now', async () => {
  const { screen, router, platform } = await open(AbsenceOverview, { as: 'anna' })
  // The confirmed lesson comes first: its draft must be dropped without a request.
  for (const isChecked of [true, false]) {
    const { id, lesson_id } = lessonOf(platform, isChecked)
    const [{ user_id }] = (await ClassbookApi.getEntriesUsersByIdPaginatedSearch(id, 1, '')).data as [EntryUser]
    keepFormDraft(id, 'absent', [user_id])
    await router.push(`/timetable/users/7/lesson/${lesson_id}/entry/${id}/absences`)
    // Anchored at both ends, so that the button that confirms the others does not match.
    await screen.findByText(isChecked ? /^\d+ anwesend$/ : 'Fehlt')
  }
  // The one request belongs to the open lesson.
  expect(platform.received.filter(({ path }) => path.endsWith('/absent'))).toHaveLength(1)
})

it('confirms the others only when a tap from before the page ended has arrived, also one further down the list', async () => {
  const { screen, user, router, platform } = await open(AbsenceOverview, { as: 'anna' })
  const { id, lesson_id } = lessonOf(platform, false)
  // Taken from the second page, so his row is not among those loaded first.
  const [{ user_id }] = (await ClassbookApi.getEntriesUsersByIdPaginatedSearch(id, 2, '')).data as [EntryUser]
  keepFormDraft(id, 'absent', [user_id])
  await router.push(`/timetable/users/7/lesson/${lesson_id}/entry/${id}/absences`)
  await user.click(await screen.findByRole('button', { name: /als anwesend bestätigen/ }))
  await screen.findByText(/^\d+ anwesend$/)
  const changes = platform.received.filter(({ method }) => method !== 'GET').map(({ path }) => path)
  // The order matters: confirmed before the tap has arrived, he would count as present.
  expect(changes).toEqual([`/classbooks/entries/${id}/users/${user_id}/absent`, `/classbooks/entries/${id}`])
})

it('tells who leaves right after a tap that it did not arrive', async () => {
  const { switches, students, user, screen, platform, router } = await callRoll()
  const [first] = await switches()
  // The delay keeps the tap on its way while the teacher leaves, and it fails only then.
  platform.rules.push({ method: 'POST', path: `${students}/*`, status: 503, delay: 200 })
  const rollCall = router.currentRoute.value.path
  await user.click(first!)
  // Not awaited, because the navigation waits for the answer given in the next line.
  void router.push('/more')
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  expect(router.currentRoute.value.path).toBe(rollCall)
})

it('leaves a roll confirmed whose last tap is answered when its teacher has left it', async () => {
  const isOpen = ref(true)
  // The wrapper draws the page only while `isOpen` is true, so the test can remove it without a
  // navigation that would ask first.
  const { entry, switches, students, user, platform } = await callRoll(false, () => isOpen.value && h(AbsenceOverview))
  const [first] = await switches()
  platform.rules.push({ method: 'POST', path: `${students}/*`, delay: 200 })
  await user.click(first!)
  isOpen.value = false
  // Confirms the roll through the store while the answer to the tap is still on its way.
  await askEntry(() => ClassbookApi.putEntriesById(entry.id, { is_absence_checked: true }))
  // Shows that the late answer has been taken in, without which the last check would prove
  // nothing.
  await vi.waitFor(() => expect(attendances.all().some(({ is_absent }) => is_absent)).toBe(true))
  // Counting the absentee has to start from the entry as it is in the store now; the state that
  // the page last knew would undo the confirmation.
  expect(entries.find(entry.id)?.meta.is_absence_checked).toBe(true)
})

it('opens the form of the student who was tapped last', async () => {
  const { switches, students, user, screen, platform, entry } = await callRoll(true)
  const [first, second] = await switches()
  // The text reads "Abwesenheit: " and then the name, so the second part of the split is the name.
  const names = (await screen.findAllByRole('button', { name: /^Abwesenheit: / })).map(
    (button) => button.textContent.trim().split(': ')[1]!,
  )
  // Only the first matching request is slowed down, so what the first tap waits for comes after
  // the second tap.
  platform.rules.push({ path: '/classbooks/2/absences/*', delay: 100, times: 1 })
  await user.click(first!)
  await user.click(second!)
  const form = within(await screen.findByRole('dialog', { name: names[1]! }))
  expect(screen.queryByRole('dialog', { name: names[0]! })).toBeNull()
  const time = form.getByLabelText('Abwesend ab …')
  // some minutes after the lesson has begun
  const left = `${entry.begins_at.slice(11, 15)}9`
  // For a lesson from 08:00, `left` is 08:09 and is typed as 0809, as on a keypad without a colon.
  await user.type(time, left.replace(':', ''))
  // Deletes the colon, with the caret right behind it at position 3. The field has to put it back.
  await user.type(time, '{Backspace}', { initialSelectionStart: 3, initialSelectionEnd: 3 })
  await expect.poll(() => (time as HTMLInputElement).value).toBe(left)
  await user.click(form.getByRole('button', { name: `Abwesenheit ab ${left} bestätigen` }))
  await screen.findByText('1 fehlend')
  const sent = platform.received.find(({ path }) => path.startsWith(students) && path.endsWith('/absent'))
  // Leaving during the lesson has a type of its own, not the 1 of a plain tap.
  expect(sent?.body).toMatchObject({ type_id: 5 })
})

it('says so when the time at which somebody left makes no sense', async () => {
  const { switches, user, screen } = await callRoll(true)
  await user.click((await switches())[0]!)
  const time = await screen.findByLabelText('Abwesend ab …')
  // `isTime` wants two digits for the hour, so 8:20 is refused.
  await user.type(time, '8:20')
  await screen.findByText('Bitte schreiben Sie die Uhrzeit so: 08:30')
  await user.clear(time)
  // a phone's keypad has digits only
  await user.type(time, '0820')
  // `withColon` turns 0820 into 08:20.
  await screen.findByRole('button', { name: 'Abwesenheit ab 08:20 bestätigen' })
  expect(screen.queryByText(/schreiben Sie die Uhrzeit/)).toBeNull()
})

it('refuses that somebody left before the lesson, which he would miss in others, too', async () => {
  const { switches, user, screen, platform, entry } = await callRoll(true)
  await user.click((await switches())[0]!)
  // 00:05 is a valid time, so only the comparison with the beginning of the lesson can refuse it.
  await user.type(await screen.findByLabelText('Abwesend ab …'), '0005')
  await user.click(screen.getByRole('button', { name: 'Abwesenheit ab 00:05 bestätigen' }))
  await screen.findByText(`Die Stunde beginnt erst um ${entry.begins_at.slice(11, 16)}. Bitte prüfen Sie die Uhrzeit.`)
  // The refusal comes before anything is sent.
  expect(platform.received.some(({ path }) => path.endsWith('/absent'))).toBe(false)
})

it('refuses an arrival after the lesson', async () => {
  const { switches, user, screen, platform, entry } = await callRoll(true)
  await user.click((await switches())[0]!)
  await user.click(await screen.findByRole('button', { name: 'Von Anfang an' }))
  // The student has to be absent first, as the arrival is asked for only then.
  await user.click(screen.getByRole('button', { name: /^Abwesenheit ab .* bestätigen$/ }))
  await screen.findByText('1 fehlend')
  // Looked up again, since the confirmed absence may have moved the rows.
  await user.click((await switches())[0]!)
  await user.type(await screen.findByLabelText('Ankunft um …'), '23:50')
  await user.click(screen.getByRole('button', { name: 'Ankunft um 23:50 bestätigen' }))
  await screen.findByText(
    `Die Stunde endet um ${entry.ends_at.slice(11, 16)}. Bitte geben Sie eine frühere Uhrzeit ein.`,
  )
  // As with leaving too early, no request may go out.
  expect(platform.received.some(({ path }) => path.endsWith('/too-late'))).toBe(false)
})
