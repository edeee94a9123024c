/*
 * Runs the member list of a course through the real routes against a simulated platform.
 * `openCourse` signs somebody in at the address of a course, `tick` and `choose` do the clicks
 * that several tests share, and the checks compare the page with the requests the platform
 * received. Some tests start at another course, because the records or rules for course 1000 have
 * to be in place before it loads.
 */
import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { enrol, enrolmentsOf, firstDay } from '../../../../sandbox/records/enrolment'

const address = '/timetables/courses/1000'
const enrollments = `${address}/enrollments`
/**
 * Who looks, which course and which class book can be chosen; the defaults suit most tests here.
 */
const openCourse = (as = 'anna', course = 1000, classbook = 2) =>
  open({ template: '<RouterView />' }, { as, at: `/classbooks/${classbook}/overview/courses/details/${course}/users` })
type Screen = Awaited<ReturnType<typeof openCourse>>

const tick = async ({ screen, user }: Screen, name: RegExp) =>
  user.click(await screen.findByLabelText(name, { selector: 'input' }))

/**
 * Opens the menu of one member who is in the course from the start, and picks an entry by its
 * name.
 */
async function choose(page: Screen, entry: RegExp) {
  await page.user.click(await page.screen.findByText(/Aktionen: Ella Engel/))
  await page.user.click(await page.screen.findByRole('menuitem', { name: entry }))
}

it('adds people in the order in which they were ticked, and keeps the choice when the platform refuses', async () => {
  const page = await openCourse()
  const { screen, user, platform, sent } = page
  await user.click(await screen.findByText('Kursmitglieder hinzufügen'))
  const dialog = within(await screen.findByRole('dialog'))
  const member = await dialog.findByLabelText<HTMLInputElement>('Ella Engel', { selector: 'input' })
  // Who belongs to the course already is ticked but cannot be changed here, and does not count as
  // a choice: the button below stays disabled.
  expect([member.checked, member.disabled]).toEqual([true, true])
  expect(dialog.getByText<HTMLButtonElement>('Zum Kurs hinzufügen', { selector: 'button' }).disabled).toBe(true)

  await tick(page, /Felix/)
  await tick(page, /Sophie Heinrich/)
  // Taking the first person out and ticking him again moves him to the end, so the order is now
  // the reverse of the first clicks.
  await user.click(dialog.getByText(/Entfernen: Felix/))
  dialog.getByText('Eine Person zum Kurs hinzufügen')
  await tick(page, /Felix/)
  // The first request is refused; the dialog has to stay with its two people, so that a second
  // click is enough.
  platform.rules.push({ path: `${enrollments}/update`, status: 422, times: 1 })
  const submit = dialog.getByText<HTMLButtonElement>('2 Personen zum Kurs hinzufügen')
  await user.click(submit)
  await expect.poll(() => sent('PUT', `${enrollments}/update`)).toHaveLength(1)
  await expect.poll(() => submit.disabled).toBe(false)

  await user.click(submit)
  await screen.findByText(/Aktionen: Felix/)
  expect(screen.queryByRole('dialog')).toBeNull()
  expect(screen.queryByText('Zu dieser Zeit frei')).toBeNull()
  const idOf = (name: string) =>
    50_000 + platform.people.find(({ lastname, firstname }) => `${firstname} ${lastname}` === name)!.id
  // Index 1 is the second request, the one after the refusal. It has to carry the same people,
  // still in the order of ticking.
  expect(sent('PUT', `${enrollments}/update`)[1]).toEqual({
    state: 'SELECTED',
    grade_enrollment_ids: [idOf('Sophie Heinrich'), idOf('Felix Becker')],
    joined_at: expect.stringMatching(/ 00:00:00$/) as string,
    left_at: null,
  })
})

it('lets nobody join before the year of the class book', async () => {
  // Class book 1 is that of the year before, unlike the 2 that is the default.
  const page = await openCourse('anna', 1000, 1)
  await page.user.click(await page.screen.findByText('Kursmitglieder hinzufügen'))
  await tick(page, /Felix/)
  await page.user.click(page.screen.getByText('Eine Person zum Kurs hinzufügen'))
  // One year before the first day of the current one: if that lies in 2023, the date is
  // 2022-08-01.
  const lastYear = `${Number(firstDay().slice(0, 4)) - 1}-08-01 00:00:00`
  await expect.poll(() => page.sent('PUT', `${enrollments}/update`)).toMatchObject([{ joined_at: lastYear }])
})

it('changes how long somebody belongs to the course', async () => {
  const page = await openCourse()
  const { screen, user, sent, platform } = page
  await choose(page, /^Kursmitgliedschaft bearbeiten/)
  const dialog = within(await screen.findByRole('dialog'))
  dialog.getByText('Beginn des Schuljahres')
  // Only the end is changed, so the start has to be sent as the first day of the year.
  await user.click(dialog.getByRole('button', { name: /Ende des Schuljahres/ }))
  const calendar = within(await screen.findByRole('dialog', { name: 'Datum auswählen' }))
  // The calendar may show more than one 15th; the first will do, as the check below looks at the
  // day alone.
  await user.click((await calendar.findAllByRole('button', { name: /15\./ }))[0]!)
  await user.click(calendar.getByRole('button', { name: 'Übernehmen' }))
  await user.click(dialog.getByRole('button', { name: 'Zeitraum speichern' }))
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  const [stay] = sent('PUT', `${enrollments}/updateCourseEnrollment`) as [{ course_enrollment_id: number }]
  // The last day counts in full: it ends at 23:59:59, while the first begins at 00:00:00.
  expect(stay).toMatchObject({
    joined_at: `${firstDay()} 00:00:00`,
    left_at: expect.stringMatching(/-15 23:59:59$/) as string,
  })
  expect(enrolmentsOf(platform).has(stay.course_enrollment_id)).toBe(true)
})

// Both ways to take a membership back are tried: the menu, where the user cancels, and the dialog
// for the period, where he agrees.
it('takes a membership back only after a yes', async () => {
  const page = await openCourse()
  const { screen, platform } = page
  // Read afresh at each call, so it can be asked before and after the yes.
  const revoked = () => platform.received.filter(({ method }) => method === 'DELETE')
  await choose(page, /^Kursmitgliedschaft zurücknehmen/)
  await page.user.click(await screen.findByRole('button', { name: 'Abbrechen' }))
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  await choose(page, /^Kursmitgliedschaft bearbeiten/)
  await page.user.click(await screen.findByRole('button', { name: /nehmen Sie die Mitgliedschaft/ }))
  const yes = await screen.findByRole('button', { name: 'Zurücknehmen' })
  // Opening the question twice and cancelling once must not have sent anything.
  expect(revoked()).toEqual([])
  await page.user.click(yes)
  await expect.poll(() => screen.queryByText('Ella Engel')).toBeNull()
  expect(revoked()).toHaveLength(1)
})

// Both buttons send one request for all who are pending and differ in the new state alone;
// afterwards the box is gone.
it.each([
  ['Alle hinzufügen', 'SELECTED'],
  ['Schließen', 'DESELECTED'],
])('lets "%s" decide about all who are free at the course’s time', async (name, new_state) => {
  const { screen, user, sent } = await openCourse()
  await user.click(await screen.findByRole('button', { name }))
  await expect.poll(() => screen.queryByText('Zu dieser Zeit frei')).toBeNull()
  expect(sent('PUT', `${enrollments}/update-all`)).toEqual([{ old_state: 'PENDING', new_state }])
})

it('says that nobody belongs to the course yet, but not when a search finds nobody', async () => {
  // Begins at another course, so that the members of course 1000 can be taken out before its page
  // opens.
  const { screen, user, platform, router } = await openCourse('anna', 500)
  const course = platform.timetable.courses.find(({ id }) => id === 1000)!
  // Deselecting every pupil of the class leaves the course without members.
  for (const pupil of platform.people.filter(({ grade_id }) => grade_id === 10))
    enrol(platform, course, pupil, { state: 'DESELECTED' })
  await screen.findByText('Hinzugefügt')
  await router.push('/classbooks/2/overview/courses/details/1000/users')
  await screen.findByText('Zu diesem Kurs gehört noch niemand')
  screen.getByRole('button', { name: 'Kursmitglieder hinzufügen' })
  // The page has more than one search field, and the last is the one of the member list.
  await user.type(screen.getAllByRole('searchbox').at(-1)!, 'Xaver')
  // An empty result of a search is not an empty course, so the hint has to go.
  await expect.poll(() => screen.queryByText('Zu diesem Kurs gehört noch niemand')).toBeNull()
})

it('offers to try again when the course does not load', async () => {
  const { screen, user, platform, router } = await openCourse('anna', 500)
  await screen.findByText('Hinzugefügt')
  // The course itself fails once, so the click on the button for another try finds it.
  platform.rules.push({ path: address, status: 500, times: 1 })
  await router.push('/classbooks/2/overview/courses/details/1000/users')
  await user.click(await screen.findByRole('button', { name: 'Neu laden' }))
  await screen.findByText('Ella Engel')
})

// The redirect has to come before the page loads: no request at all may go to the address of the
// course.
it('leads a pupil to what he may see of his course, and asks for no members', async () => {
  const { router, platform } = await openCourse('ben')
  await expect.poll(() => router.currentRoute.value.path).toMatch(/entries\/entries$/)
  expect(platform.received.filter(({ path }) => path.startsWith(address))).toEqual([])
})
