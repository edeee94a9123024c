/*
 * Covers the last step, which carries out all decisions at once. What the page announces is
 * compared with the platform's own records before and after, and the tests then disturb the
 * saving: by a failure, a lost answer, a second press, a new list or a colleague who was faster.
 * Requests to the save path are counted, because the change must not be carried out twice.
 */
import { expect, it } from 'vitest'
import { ManagementApi } from '@/api/ManagementApi'
import { complaints, isWithdrawn } from '@/core/notices/notices'
import { useManagementStore } from '@/store/management'
import { openWithList, school } from '@tests/newYear'
import SchoolYearChangeSummary from './SchoolYearChangeSummary.vue'

const save = `/management/schools/${school}/csv-import/save`

async function openSummary() {
  const opened = await openWithList(SchoolYearChangeSummary, 'summary', [
    'student;8b;Ben;Keller',
    'student;5a;Neu;Hier',
    'teacher;BRA;Ada;Brandt',
  ])
  const { screen, user, platform } = opened
  // The headings with the numbers come only with the loaded summary, so no test presses the button
  // before.
  await screen.findByRole('heading', { name: /erstellt$/ })
  const button = screen.getByRole('button', { name: /^Speichern und/ })
  const countOf = (state: string) =>
    platform.people.filter((person) => person.school_id === 3 && person.state === state).length
  return { ...opened, press: () => user.click(button), button, countOf }
}

it('says truly how many accounts come and go, also after a failure', async () => {
  const { screen, platform, press, button, countOf } = await openSummary()
  // Takes the digits at the start of a heading: '12 …' gives 12.
  const numbers = (name: RegExp) => Number(/^\d+/.exec(screen.getByRole('heading', { name }).textContent!)![0])
  const created = numbers(/erstellt$/)
  const deleted = numbers(/gelöscht$/)
  const before = { deleted: countOf('DELETED'), all: platform.people.length }

  platform.rules.push({ path: save, status: 503, times: 1 })
  await press()
  // The button is free again once the failed attempt is over; only then does the unchanged count
  // mean anything.
  await expect.poll(() => button.getAttribute('aria-disabled')).toBeNull()
  expect(countOf('DELETED')).toBe(before.deleted)
  await press()
  await screen.findByRole('heading', { name: 'Sie haben es geschafft!' })
  expect(countOf('DELETED') - before.deleted).toBe(deleted)
  // Deleted people stay in the records with another state, so the total grows by the new accounts
  // alone.
  expect(platform.people.length - before.all).toBe(created)
})

it('goes on without a complaint when only the answer got lost', async () => {
  const { press, platform, router, sent } = await openSummary()
  // The platform carries the request out, but the page gets no answer and has to find out by
  // itself.
  platform.rules.push({ path: save, status: 0, arrives: true, times: 1 })
  await press()
  await expect.poll(() => router.currentRoute.value.name).toBe('school-year-change-introduction')
  await expect.poll(() => complaints.filter((id) => !isWithdrawn(id))).toEqual([])
  // There was a complaint, which has been withdrawn, and the change was not sent again.
  expect([complaints.length > 0, sent('PUT', save).length]).toEqual([true, 1])
})

it('lets nobody start it a second time while it is carried out', async () => {
  const { screen, platform, press, router, sent } = await openSummary()
  platform.rules.push({ path: save, delay: 300, times: 1 })
  // Not awaited here, as the steps below have to happen while the saving is held back by 300 ms.
  const isDone = press().then(() => screen.findByRole('heading', { name: 'Sie haben es geschafft!' }))
  await screen.findByText(/^Dies kann bis zu/)
  // Leaving is refused during the change, which the route's name proves further down.
  await router.push({ name: 'confirm-new-students' })
  await press()
  await isDone
  expect(router.currentRoute.value.name).toBe('school-year-change-summary')
  expect(sent('PUT', save)).toHaveLength(1)
  expect(screen.getByRole('link', { name: /^Zurück zur Best/ }).getAttribute('aria-disabled')).toBe('true')
})

it('carries out nothing but what the page says', async () => {
  const { screen, press, countOf, sent } = await openSummary()
  const before = countOf('DELETED')
  const form = new FormData()
  form.append('csv_file', new File(['type;acr;firstname;lastname\nteacher;BRA;Ada;Brandt'], 'Probe.csv'))
  // Replaces the list behind the page, so the numbers it shows no longer hold.
  await ManagementApi.postCsvImportUsers(school, form)
  await press()
  await expect.poll(() => screen.getByRole('heading', { name: /erstellt$/ }).textContent).toMatch(/^0 /)
  // The first press only brings the numbers up to date; it takes a second one to save.
  expect([countOf('DELETED'), sent('PUT', save).length]).toEqual([before, 0])
  await press()
  await screen.findByRole('heading', { name: 'Sie haben es geschafft!' })
})

it('knows the new year also when a colleague has carried out the change', async () => {
  const { press, platform, router, sent } = await openSummary()
  const year = () => useManagementStore().school?.timetable?.active_schoolyear_id
  await expect.poll(year).toBe(2)
  await ManagementApi.deleteCsvImport(school)
  // Together with the removed list this is what a finished change leaves behind; year 1 only has
  // to differ from the 2 shown before.
  platform.schools.find(({ id }) => id === 3)!.active_year_id = 1
  await press()
  await expect.poll(() => router.currentRoute.value.name).toBe('school-year-change-introduction')
  await expect.poll(year).toBe(1)
  expect(sent('PUT', save)).toEqual([])
})
