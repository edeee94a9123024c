/*
 * Runs the absence list and the statistics of a class book against the sandbox platform, from the
 * address through filters and forms to the requests that arrive. Most tests open a tab through one
 * helper, then steer it by pushing a new query or by clicking. Answers that the sandbox would not
 * give are forced by rules, which have to be in place before the step that loads the data. What
 * was saved is read from the recorded requests or from the sandbox's own records.
 */
import { expect, it, vi } from 'vitest'
import { h, shallowRef } from 'vue'
import { ClassbookApi } from '@/api/ClassbookApi'
import type { ClassbookEntity } from '@/api/replies/classbook'
import { fetchEntity } from '@/store/classbookEntity'
import { open } from '@tests/open'
import { absencesOf } from '../../../../sandbox/records/absence'
import AbsencesWrapper from './AbsencesWrapper.vue'
import StatisticsWrapper from './StatisticsWrapper.vue'

const grade = '10'

/**
 * Opens a tab for a class or a student of class book 2. The page stays empty until the entity has
 * been fetched, which happens after opening, so the tab mounts with a complete entity. The address
 * names the same entity as the tab, while its query says users, so a test on a class has two
 * different kinds in view.
 */
async function openTab(tab: typeof AbsencesWrapper, kind: 'grades' | 'users', id: string) {
  const entity = shallowRef<ClassbookEntity>()
  const name = tab === AbsencesWrapper ? 'absences' : 'statistics'
  const page = await open(() => entity.value && h(tab, { entity: entity.value }), {
    as: 'anna',
    // the left column shows another list
    at: `/classbooks/2/overview/${kind}/details/${id}/${name}?entity=users`,
  })
  entity.value = await fetchEntity<ClassbookEntity>(kind, id, '2')
  return page
}

it('saves what is changed in the list of a class with its student', async () => {
  const { screen, user, platform } = await openTab(AbsencesWrapper, 'grades', grade)
  await user.click((await screen.findAllByRole('button', { name: /Ben Keller.*Krank/ }))[0]!)
  await user.type(await screen.findByLabelText('Begründung'), '!')
  await user.click(screen.getByRole('button', { name: 'Änderungen speichern' }))
  // The form closes once the saving is through, so the request is recorded by the time it is
  // looked up.
  await vi.waitFor(() => expect(screen.queryByLabelText('Begründung')).toBeNull())
  const { body } = platform.received.find(({ method }) => method === 'PUT')!
  expect(body).toMatchObject({ user_id: 8, excuse_note: 'Magen-Darm!' })
  // The list belongs to a class, but the absence belongs to a student: naming the class as well
  // would mix the two.
  expect(body).not.toHaveProperty('grade_id')
})

it('saves what is added to an absence that was deleted before', async () => {
  const { screen, user, platform, router } = await openTab(AbsencesWrapper, 'users', '8')
  const absence = absencesOf(platform).absences.find(({ user_id }) => user_id === 8)!
  // This changes the sandbox's record itself, so the list shows it as deleted only after the query
  // below loads it anew with deleted ones included.
  absence.deleted_at = '2027-01-04 08:00:00'
  await router.push({ query: { filters: 'CUSTOM', with_deleted: 'true' } })
  await user.click(await screen.findByRole('button', { name: /Ben Keller.*Gelöscht/ }))
  await user.type(await screen.findByLabelText('Begründung'), '!')
  await user.click(screen.getByRole('button', { name: 'Änderungen speichern' }))
  // The same object is read again, which proves that the change reached the stored record and not
  // just the form.
  await vi.waitFor(() => expect(absence.excuse_note).toBe('Magen-Darm!'))
})

it('reports the class that is shown, whatever the left column lists', async () => {
  const { screen, user, sent } = await openTab(AbsencesWrapper, 'grades', grade)
  await user.click(await screen.findByRole('button', { name: 'Neue Abwesenheit eintragen' }))
  await user.click(await screen.findByRole('button', { name: 'Abwesenheit eintragen' }))
  await vi.waitFor(() => expect(sent('POST', '/classbooks/2/absences')).toHaveLength(1))
  // The address lists users on the left, yet the body has to carry the class as a number: '10'
  // becomes 10.
  expect(sent('POST', '/classbooks/2/absences')[0]).toMatchObject({ grade_id: Number(grade), type_id: 1 })
})

it('asks before it drops what was written', async () => {
  const { screen, user } = await openTab(AbsencesWrapper, 'users', '8')
  await user.click((await screen.findAllByRole('button', { name: /Ben Keller.*Krank/ }))[0]!)
  await user.type(await screen.findByLabelText('Begründung'), '!')
  await user.keyboard('{Escape}')
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  expect(screen.getByLabelText('Begründung')).toHaveProperty('value', 'Magen-Darm!')
  // The question has to be gone before the next Escape, or that key could still go to it instead
  // of the form.
  await vi.waitFor(() => expect(screen.queryByRole('button', { name: 'Weiter bearbeiten' })).toBeNull())
  // Puts the focus back into the form, so that Escape is pressed there.
  await user.click(screen.getByLabelText('Begründung'))
  await user.keyboard('{Escape}')
  await user.click(await screen.findByRole('button', { name: 'Verwerfen' }))
  await vi.waitFor(() => expect(screen.queryByLabelText('Begründung')).toBeNull())
})

it('says that figures are missing, and shows no former ones', async () => {
  const { screen, platform, router } = await openTab(StatisticsWrapper, 'users', '8')
  // The first figures must be on the page before the failure is set up, otherwise there would be
  // no former ones to hide.
  await screen.findByText('Bisher insgesamt:')
  platform.rules.push({ path: '/classbooks/2/users/8/statistics', status: 500 })
  // A new period makes the tab ask again, and this time the rule answers with 500.
  await router.push({ query: { filters: 'CUSTOM', begins_at: '2026-12-01 00:00:00', ends_at: '2026-12-02 23:59:59' } })
  await screen.findByRole('alert')
  expect(screen.queryByText('Unvollständige Stunden')).toBeNull()
})

it('shows that the figures of who changed classes are those of one, and offers the other', async () => {
  const { screen, user, platform, router } = await openTab(StatisticsWrapper, 'users', '8')
  const chip = await screen.findByRole<HTMLInputElement>('radio', { name: 'Filter' })
  expect(chip.checked).toBe(false)
  const enrolment = (id: number, displayname: string) => {
    return { id, created_at: '2026-08-01 08:00:00', grade: { meta: { displayname } } }
  }
  // Two enrolments in one class book are what makes the choice necessary. The sums can stay empty,
  // since missing counts are taken as 0.
  const gradeEnrollments = [enrolment(70, '7a'), enrolment(71, '7c')]
  const data = { SUM: {}, EXCUSED: {}, UNEXCUSED: {}, gradeEnrollments, whole_day_available: 3 }
  platform.rules.push({ path: '/classbooks/2/users/8/statistics', status: 200, body: { data } })
  await router.push({ query: { filters: 'ALL' } })
  // The chip is marked although the query says ALL, because the figures cover just one of the two
  // classes. The next line makes sure that marking it did not open the window.
  await vi.waitFor(() => expect(chip.checked).toBe(true))
  expect(screen.queryByRole('button', { name: 'Filter anwenden' })).toBeNull()

  await user.click(chip)
  // The first enrolment, 70, is preselected, so picking the second is a real change and its id 71
  // ends up in the address.
  expect((await screen.findByRole<HTMLInputElement>('radio', { name: /^7a/ })).checked).toBe(true)
  await user.click(screen.getByRole('radio', { name: /^7c/ }))
  await user.click(screen.getByRole('button', { name: 'Filter anwenden' }))
  await vi.waitFor(() => expect(router.currentRoute.value.query).toMatchObject({ grades_enrollment_id: '71' }))
})

it('narrows the list to reasons, in a window that a reload opens again', async () => {
  const { screen, user, router } = await openTab(AbsencesWrapper, 'grades', grade)
  // The filter window is opened by the query alone, as a reload would do it.
  await router.push({ query: { entity: 'grades', 'kivo-category-filter': 'true' } })
  await user.click(await screen.findByRole('button', { name: 'Gründe auswählen' }))
  // The inner choice of reasons stands in the address too, so it also survives a reload.
  expect(router.currentRoute.value.query).toHaveProperty('absence-cat-selection')
  await user.click(await screen.findByRole('checkbox', { name: 'Zu spät' }))
  await user.click(screen.getByRole('button', { name: 'Auswahl übernehmen (1)' }))
  await user.click(screen.getByRole('button', { name: 'Filter anwenden' }))
  await vi.waitFor(() =>
    expect(router.currentRoute.value.query).toMatchObject({ absence_types: ['4'], filters: 'CUSTOM' }),
  )
  await vi.waitFor(() => expect(screen.queryByText('Fehlt')).toBeNull())
  // Once the filter is applied, the keys that held the windows open must leave the address, or a
  // reload would open them again.
  expect(Object.keys(router.currentRoute.value.query).filter((key) => /kivo|absence-cat/.test(key))).toEqual([])
})

it('names everybody when it copies the absences of all', async () => {
  const entity = { id: 'allUsers', meta: { displayname: 'Alle Personen' }, can: { 'export-absences': 1 } }
  const { screen, user } = await open(() => h(AbsencesWrapper, { entity: entity as unknown as ClassbookEntity }), {
    as: 'anna',
    at: '/classbooks/2/overview/users/details/allUsers/absences',
  })
  await user.click(await screen.findByRole('button', { name: /Exportieren/ }))
  await user.click(await screen.findByRole('menuitem', { name: 'In die Zwischenablage kopieren' }))
  // Copying finishes some time after the click, so the clipboard is read repeatedly until the text
  // is there.
  await vi.waitFor(async () => expect(await navigator.clipboard.readText()).toContain('"Ben Keller" ('))
})

it('asks for no reasons where a class book has no courses yet', async () => {
  const entity = shallowRef<ClassbookEntity>()
  const { screen, platform } = await open(() => entity.value && h(AbsencesWrapper, { entity: entity.value }), {
    as: 'anna',
    at: '/classbooks/2/overview/courses/details/allCourses/absences',
  })
  // The rule comes before the entity, because setting the entity mounts the list, which then asks
  // for the courses.
  platform.rules.push({ path: '/classbooks/2/courses/', status: 200, body: { data: { courses: [] } } })
  entity.value = { id: 'allCourses', meta: { displayname: 'Alle Kurse' }, can: {} } as unknown as ClassbookEntity
  await screen.findAllByRole('button', { name: /Fehlt/ })
  const asked = () => platform.received.map(({ path }) => path)
  await vi.waitFor(() => expect(asked()).toContain('/classbooks/2/courses/'))
  // That something is not requested cannot be waited for. The pause gives a late request time to
  // be recorded before the check.
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(asked().filter((path) => path.endsWith('/absences/types'))).toEqual([])
})

it('takes back a filter by another chip, without a question, however long the address takes', async () => {
  const { screen, user, router } = await openTab(AbsencesWrapper, 'grades', grade)
  await router.push({ query: { filters: 'CUSTOM', absence_types: '1' } })
  // Registered after the first push, so it slows only the navigations that follow, here the one
  // started by the chip.
  router.beforeEach(() => new Promise((resolve) => setTimeout(resolve, 50)))
  await user.click(await screen.findByRole('radio', { name: 'Alle' }))
  // Compares the whole query, so a leftover absence_types would fail.
  await vi.waitFor(() => expect(router.currentRoute.value.query).toEqual({ filters: 'ALL' }))
  // Longer than the 50 ms of the slowed navigation, so a window that opened late would be seen
  // here.
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(screen.queryByRole('button', { name: 'Filter anwenden' })).toBeNull()
  await user.click(screen.getByRole('radio', { name: /^Filter/ }))
  await screen.findByRole('button', { name: 'Filter anwenden' })
})

it('keeps the times of an absence on a device that shows the time of another country', async () => {
  const { screen, user, platform, router } = await openTab(AbsencesWrapper, 'grades', grade)
  await screen.findAllByRole('button', { name: /Ben Keller.*Krank/ })
  const { data } = await ClassbookApi.getAbsencesByEntityNameEntityId(2, 'users', 8)
  const [sent] = data.absences
  // A copy with another offset. Converted to a device at UTC+1, 08:00+03:00 would turn into 06:00,
  // whereas the list and the saved body have to keep 08:00.
  const absence = { ...sent!, begins_at: '2027-01-04T08:00:00+03:00', ends_at: '2027-01-04T13:20:00+03:00' }
  // Both the list and the single absence are answered by rules, so the row and the form show the
  // same times.
  platform.rules.push(
    { path: `/classbooks/2/absences/grades/${grade}`, status: 200, body: { data: { absences: [absence] } } },
    { method: 'GET', path: `/classbooks/2/absences/${absence.uuid}`, status: 200, body: { data: absence } },
  )
  // Another filter loads the list anew, now with the answers set above.
  await router.push({ query: { filters: 'EXCUSED' } })
  await user.click(await screen.findByRole('button', { name: /Ben Keller.*04.01.27 08:00.*04.01.27 13:20/ }))
  await user.type(await screen.findByLabelText('Begründung'), '!')
  await user.click(screen.getByRole('button', { name: 'Änderungen speichern' }))
  await vi.waitFor(() => expect(platform.received.some(({ method }) => method === 'PUT')).toBe(true))
  expect(platform.received.find(({ method }) => method === 'PUT')!.body).toMatchObject({
    begins_at: '2027-01-04 08:00:00',
    ends_at: '2027-01-04 13:20:00',
  })
})
