/*
 * Walks through the frame of the class book: which entity and tab open, what stays in the address
 * when lists, people or years are changed, and what happens with missing rights, late replies and
 * failed requests. `visit` mounts the app at an address, `address` reads back where the router has
 * ended up, and most expectations poll it because redirects follow one another. The last table
 * does without the page: it stores rights with `keepRights` and calls the permission guard
 * directly.
 */
import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { classbookPermissionGuard } from '@/features/classbook/shared/classbookPermissionGuard'
import { keepRights } from '@/features/classbook/shared/entityRights'
import { open } from '@tests/open'
import { firstDay } from '../../../../sandbox/records/enrolment'

const visit = (at: string, as = 'anna') => open({ template: '<RouterView />' }, { as, at })
type Visit = Awaited<ReturnType<typeof visit>>
const address = ({ router }: Visit) => decodeURIComponent(router.currentRoute.value.fullPath)

it('opens the first class beside the list, and keeps it while other lists are looked through', async () => {
  const page = await visit('/classbooks/2/overview/')
  const { screen, user } = page
  // The address is reached in steps: `overview/` redirects to the details route with empty entity
  // and id, which the guard lets through, and the first class is filled in after that.
  await expect.poll(() => address(page)).toBe('/classbooks/2/overview/grades/details/1/entries/entries?entity=grades')
  await user.click(await screen.findByRole('button', { name: /^Hausaufgaben/ }))
  // Homeworks have no chip but `CUSTOM`, so the tab arrives with that filter already in its
  // address.
  await expect.poll(() => address(page)).toMatch(/homework\?.*filters=CUSTOM/)

  await user.click(screen.getByRole('button', { name: 'Kurse' }))
  const course = await screen.findByRole('button', { name: /Deutsch 7b/ })
  // No poll here: the course list has been drawn by now, and the details must still be those of
  // class 1 until a course is clicked.
  expect(address(page)).toContain('/grades/details/1/entries/homework')
  await user.click(course)
  await expect.poll(() => address(page)).toContain('/courses/details/1000/entries/homework')
  expect(course.getAttribute('aria-current')).toBe('true')
})

it('names each of the two searches after what it looks through', async () => {
  const { screen } = await visit('/classbooks/2/overview/courses/details/1000/users?entity=courses')
  await screen.findByRole('searchbox', { name: 'Kurse durchsuchen' })
  await screen.findByRole('searchbox', { name: 'Mitglieder suchen' })
})

// These ids are words rather than numbers. The route accepts them through the `all\w+` alternative
// of its id pattern.
it.each([
  ['grades/details/allGrades', 'Alle Klassen'],
  ['users/details/allUsers', 'Alle Personen'],
  ['courses/details/allCourses', 'Alle Kurse'],
])('shows %s', async (path, name) => {
  const { screen } = await visit(`/classbooks/2/overview/${path}/entries/notices`)
  expect(await screen.findAllByText(name)).not.toEqual([])
})

it('leads from a tab that somebody may not see to one that he may, and asks for nothing on the way', async () => {
  const page = await visit('/classbooks/2/overview/courses/details/1000/statistics', 'ben')
  // `view-entries` comes first among the substitutes of the guard, and the route named there
  // redirects on to `entries/entries`.
  await expect.poll(() => address(page)).toContain('/courses/details/1000/entries/entries')
  expect(page.platform.received.filter(({ path }) => path.includes('statistics'))).toEqual([])
})

it('never shows one entity under the name of another with the same id, however late the replies come', async () => {
  const page = await visit('/classbooks/2/overview/grades/details/5/entries/entries?entity=grades')
  const { screen, platform, router } = page
  // Course 1000 takes the id 6, so that the class and the course visited below differ in nothing
  // but their entity.
  platform.timetable.courses.find(({ id }) => id === 1000)!.id = 6
  const release = platform.hold('/classbooks/2/grades/6')
  await router.push('/classbooks/2/overview/grades/details/6/entries/entries?grades_enrollment_id=3')
  // Leaving before this request has arrived would prove nothing: the reply for the class has to be
  // under way when the course opens.
  await expect.poll(() => platform.received.some(({ path }) => path === '/classbooks/2/grades/6')).toBe(true)
  await router.push('/classbooks/2/overview/courses/details/6/entries/entries')
  const members = await screen.findByRole('button', { name: 'Mitglieder' })
  release()
  // The held reply gets 50 ms to arrive and take effect. The button found before must then still
  // be the same node in the document; had the frame been replaced, `isConnected` would be false.
  await new Promise((passed) => setTimeout(passed, 50))
  expect(members.isConnected).toBe(true)
})

it('leaves what belongs to one person behind when another one is chosen', async () => {
  const page = await visit('/classbooks/2/overview/users/details/9/entries/notices?entity=users&grades_enrollment_id=3')
  await page.user.click(await page.screen.findByRole('button', { name: /Cem Yilmaz/ }))
  // The pattern is anchored at the end, so a `grades_enrollment_id` left over from person 9 would
  // fail it, while the notices tab and `entity` have to stay.
  await expect.poll(() => address(page)).toMatch(/details\/\d+\/entries\/notices\?entity=users$/)
})

it('shows all classes together, without what only a single one has', async () => {
  const { screen, user } = await visit('/classbooks/2/overview/?entity=courses')
  await user.click(await screen.findByRole('button', { name: /\d Kurse/ }))
  await screen.findByText('Alle Kurse')
  expect(screen.queryByRole('button', { name: 'Mitglieder' })).toBeNull()
})

it('offers to load again what failed, in its column only', async () => {
  const page = await visit('/classbooks/2/overview/grades/details/9?entity=grades')
  const { screen, platform, user, router } = page
  await screen.findByRole('button', { name: /^6c/ })
  // `times: 1` makes the first request for class 11 fail and lets the next one through, so loading
  // again can succeed.
  platform.rules.push({ path: '/classbooks/2/grades/11', status: 500, times: 1 })
  await router.push('/classbooks/2/overview/grades/details/11/entries/entries?entity=grades')
  await user.click(await screen.findByRole('button', { name: 'Neu laden' }))
  await screen.findByRole('button', { name: /^Hausaufgaben/ })
  // `getByRole` throws at once if the row is missing, so the list in the left column must have
  // outlived the failure beside it.
  screen.getByRole('button', { name: /^6c/ })
})

it('lists the class books of a school from the newest on, and leaves the present one as a whole', async () => {
  const page = await visit('/classbooks/2/overview/grades/details/10/entries/notices?entity=grades', 'ada')
  await page.user.click(await page.screen.findByRole('button', { name: /2\d\/\d\d/ }))
  const menu = within(await page.screen.findByRole('menu'))
  const years = menu.getAllByRole('menuitem').map(({ textContent }) => textContent.trim())
  // With a single year the check of the order below would hold whatever the order is. That check
  // sorts a copy, since `sort` and `reverse` change an array in place.
  expect(years.length).toBeGreaterThan(1)
  expect(years).toEqual([...years].sort().reverse())
  await page.user.click(menu.getAllByRole('menuitem').at(-1)!)
  // Neither class 10 nor the notices tab is carried over into the other class book: it opens at
  // its own first class and the entries.
  await expect.poll(() => address(page)).toMatch(/classbooks\/1\/overview\/grades\/details\/1\/entries\/entries/)
  // nothing of a year that has ended is still due
  await page.user.click(await page.screen.findByRole('button', { name: /^Hausaufgaben/ }))
  // The year is read from the first four characters of the date: a first day in 2026 would make
  // the ended year begin at `2025-08-01 00:00:00`.
  const lastYear = Number(firstDay().slice(0, 4)) - 1
  await expect.poll(() => page.router.currentRoute.value.query['begins_at']).toBe(`${lastYear}-08-01 00:00:00`)
})

const params = { classbook: '2', entity: 'courses', id: '7' }
// In the first row `view-members` is not granted, so the guard goes through its substitutes:
// `view-entries` is missing too, `view-notices` is there, and the comments route is the answer.
it.each([
  ['classbook-entity-details-users', 'view-members', { 'view-notices': 1 }, 'classbook-entity-entries-comments'],
  ['classbook-entity-details-users', 'view-members', { 'view-members': 1 }, undefined],
  ['classbook-entity-details', undefined, { 'view-members': 1 }, undefined],
  ['classbook-entity-entries-comments', 'view-notices', {}, undefined],
  ['classbook-entity-entries-comments', 'view-notices', { 'view-entries': 1 }, 'classbook-entity-details-entries'],
])('leads from %s, which needs %s, with %o to %s', (name, can, rights, expected) => {
  // The guard finds these rights because it builds its key from the same params. Each row
  // overwrites what the row before has stored.
  keepRights(params, rights)
  const answer = classbookPermissionGuard({ name, params, query: {}, meta: { can } } as never)
  // No answer means that the route stays. That is so when the right is granted, when the route
  // asks for none, and also when nothing at all is granted, as with `{}`, because there is no tab
  // to lead to.
  expect(answer && 'name' in answer ? answer.name : undefined).toBe(expected)
})
