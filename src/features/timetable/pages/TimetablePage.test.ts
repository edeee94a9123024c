/*
 * Runs the timetable pages with the real routes for teachers, students and parents. The tests look
 * at where the guards lead, what the grid shows when a plan changes, is missing or can't be
 * fetched, and what can be done with a single lesson. Rules pushed to the platform make requests
 * fail, once with `times` and otherwise until the list is emptied. Weeks are turned by replacing
 * `startDate` in the query, counted from the sandbox clock where a test needs the present.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { RouterView } from 'vue-router'
import { cancelNext } from '../../../../sandbox/records/lesson'
import { clock } from '../../../../sandbox/clock'
import { sleep } from '@/core/utils/sleep'
import { useUsersStore } from '@/store/session/users'
import { open } from '@tests/open'

const plan = (id: number) => `/timetables/users/${id}/timetable`
const show = (as: string, at = '/timetable') => open(() => h(RouterView), { as, at })
/** The platform does not answer. */
const cut = 0
const DAY = 24 * 3600e3

// The third value is the address to start from, /timetable if absent. Cora is led to her child 8,
// while Pia and Rolf have no timetable to show. The last two start at the page for people without
// one: whoever has a timetable is led back to it, even from the unknown id 999.
it.each([
  ['anna', '/timetable/users/7'],
  ['ben', '/timetable/users/8'],
  ['cora', '/timetable/users/8'],
  ['pia', '/no-timetable/18'],
  ['rolf', '/no-timetable/19'],
  ['anna', '/timetable/users/7', '/no-timetable/7'],
  ['ben', '/timetable/users/8', '/no-timetable/999'],
])('leads %s to a timetable, or to where he gets one: %s', async (name, path, at = '/timetable') => {
  const { router } = await show(name, at)
  await expect.poll(() => router.currentRoute.value.path).toBe(path)
})

it('rests while nobody looks, and shows at once on return what has changed', async () => {
  const { screen, platform, router } = await show('ben')
  await screen.findAllByText('WEB')
  const { lesson } = cancelNext(platform, 8)!
  // The last five digits of the lesson id are its day, counted from 1970. An id ending in 20089
  // gives 2025-01-01. The grid must show that day, or the cancelled lesson would not be among its
  // cells.
  const startDate = new Date((lesson % 100_000) * DAY).toISOString().slice(0, 10)
  await router.replace({ query: { ...router.currentRoute.value.query, startDate } })
  const dropped = () => document.querySelectorAll('.timetable-cell.dropped').length
  const before = dropped()
  // No reload is pressed: the event alone must fetch the plan and bring one more dropped cell.
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.waitFor(() => expect(dropped()).toBe(before + 1))
})

it('keeps what stands when the present plan does not come, says so, and tries again', async () => {
  const { screen, platform, user } = await show('ben')
  await screen.findAllByText('WEB')
  const press = () => user.click(screen.getByRole('button', { name: /^Stand/ }))
  const asked = () => platform.received.filter(({ path }) => path.startsWith(plan(8))).length
  const before = asked()
  // one lost request is nothing to tell
  platform.rules.push({ path: plan(8), status: cut, times: 1 })
  await press()
  // Two requests for one press: the lost one and its repeat, which succeeds because the rule is
  // used up.
  await vi.waitFor(() => expect(asked()).toBe(before + 2))
  expect(screen.queryByText('Kein aktueller Stundenplan')).toBeNull()

  // Without `times` the rule also catches the repeat, and now the user is told. The old plan has
  // to stay on the screen meanwhile.
  platform.rules.push({ path: plan(8), status: cut })
  await press()
  await screen.findByText('Kein aktueller Stundenplan')
  expect(screen.getAllByText('WEB').length).toBeGreaterThan(0)
  // who knows it is left alone, until he asks again
  await user.click(await screen.findByRole('button', { name: 'Abbrechen' }))
  const told = asked()
  document.dispatchEvent(new Event('visibilitychange'))
  // The return to the page asks twice again and fails twice, but stays silent. The longer limit
  // leaves room for the repeat.
  await vi.waitFor(() => expect(asked()).toBe(told + 2), 3000)
  // Gives a dialog time to appear; checked at once, its absence would say little.
  await sleep(100)
  expect(screen.queryByText('Kein aktueller Stundenplan')).toBeNull()
  await press()
  await screen.findByText('Kein aktueller Stundenplan')
  platform.rules.length = 0
  await user.click(await screen.findByRole('button', { name: 'Erneut versuchen' }))
  await vi.waitFor(() => expect(screen.queryByText('Kein aktueller Stundenplan')).toBeNull())
  expect(screen.queryByRole('button', { name: 'Stundenplan neu laden' })).toBeNull()
})

it('leads away from a timetable that others may not see', async () => {
  const { router, screen } = await show('ben', '/timetable/users/10')
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('feed'))
  expect(screen.queryByText('Kein aktueller Stundenplan')).toBeNull()
})

it('opens a lesson, and closes it when the week turns', async () => {
  const { screen, user, router } = await show('anna')
  const [lesson] = await screen.findAllByRole('button', { name: /^D\d/ })
  await user.click(lesson!)
  await screen.findByRole('heading', { name: 'Deutsch' })
  expect(router.currentRoute.value.name).toBe('course-details')
  const next = new Date(clock.time() + 7 * DAY).toISOString().slice(0, 10)
  // The lesson is still in the address when the date changes. The guard compares both dates, drops
  // the lesson and keeps the new query.
  await router.replace({ query: { ...router.currentRoute.value.query, startDate: next } })
  expect(router.currentRoute.value).toMatchObject({ name: 'timetable', query: { startDate: next } })
})

it('closes a lesson by Escape also after its topic is saved, whose button goes then', async () => {
  const { screen, user } = await show('anna')
  const [lesson] = await screen.findAllByRole('button', { name: /^D\d/ })
  await user.click(lesson!)
  await user.type(await screen.findByRole('textbox', { name: 'Themen' }), 'Kommas')
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  // The focused button leaves the page together with its focus, so Escape is no longer pressed on
  // an element inside the lesson. It must close the lesson all the same and give the focus back to
  // the cell.
  await vi.waitFor(() => expect(screen.queryByRole('button', { name: 'Speichern' })).toBeNull())
  await user.keyboard('{Escape}')
  await vi.waitFor(() => expect(screen.queryByRole('heading', { name: 'Deutsch' })).toBeNull())
  expect(document.activeElement).toBe(lesson)
})

it('opens no lesson whose day is unknown', async () => {
  // The day is the part after the first hyphen. "12" has none, and "12-x-0" has "x", which is no
  // number. On the first load no screen came before, so the guard redirects to the timetable; on
  // the push it cancels and the timetable stays.
  const { router } = await show('ben', '/timetable/users/8/lesson/12')
  expect(router.currentRoute.value.name).toBe('timetable')
  await router.push('/timetable/users/8/lesson/12-x-0')
  expect(router.currentRoute.value.name).toBe('timetable')
})

it('says that a week is free, or that nobody knows', async () => {
  const { screen, platform, router, user } = await show('ben')
  await screen.findAllByText('WEB')
  // Weeks count from the clock, so 3 means 21 days ahead. The rest of the query is kept.
  const turnTo = async (weeks: number, viewType = 'week') => {
    const startDate = new Date(clock.time() + weeks * 7 * DAY).toISOString().slice(0, 10)
    await router.replace({ query: { ...router.currentRoute.value.query, startDate, viewType } })
  }
  expect(screen.queryByText(/kein Unterricht/)).toBeNull()
  await turnTo(3)
  await screen.findByText('In dieser Woche ist kein Unterricht.')
  await turnTo(3, 'day')
  await screen.findByText('An diesem Tag ist kein Unterricht.')

  // A plan that could not be fetched must not pass for a free week: no "kein Unterricht" here, but
  // an unknown state and a way to load again.
  platform.rules.push({ path: plan(8), status: cut })
  await turnTo(12)
  await user.click(await screen.findByRole('button', { name: 'Abbrechen' }))
  expect(screen.queryByText(/kein Unterricht/)).toBeNull()
  screen.getByText('Stand unbekannt')
  platform.rules.length = 0
  await user.click(screen.getByRole('button', { name: 'Neu laden' }))
  await screen.findAllByText('WEB')
})

it('ticks the colour of a lesson that the platform knows', async () => {
  const { screen, user, platform, sent } = await show('anna')
  const [lesson] = await screen.findAllByRole('button', { name: /^D\d/ })
  await user.click(lesson!)
  await user.click(await screen.findByRole('button', { name: /Aktionen zu dieser Stunde/ }))
  await user.click(await screen.findByRole('menuitem', { name: 'Farbe ändern' }))
  const ticked = () => screen.getByRole('radio', { checked: true })
  const colors = '/users/7/timetable/course-colors'
  const former = await screen.findByRole('radio', { checked: true })
  // Showing the present colour as ticked must not store it.
  expect(sent('POST', colors)).toEqual([])

  platform.rules.push({ path: colors, status: 500, times: 1 })
  await user.click(screen.getByRole('radio', { name: 'Türkis' }))
  await vi.waitFor(() => expect(sent('POST', colors)).toHaveLength(1))
  // After the refusal the tick returns to the former colour, which the platform still has.
  await vi.waitFor(() => expect(ticked()).toBe(former))
  await user.click(screen.getByRole('radio', { name: 'Türkis' }))
  // another one, while the first is on its way
  await user.click(screen.getByRole('radio', { name: 'Blau' }))
  // Two choices overlap here. The later one has to win in the panel and in the ticks, whatever the
  // reply to Türkis brings.
  await vi.waitFor(() => expect(document.querySelector('.lesson-panel .tint-blue')).not.toBeNull())
  expect(ticked()).toBe(screen.getByRole('radio', { name: 'Blau' }))
})

it('says whose timetable a teacher has chosen, be it a student of a class that she has not heard of yet', async () => {
  const { screen } = await show('anna', '/timetable/users/8')
  await screen.findByRole('button', { name: 'Ben Keller' })
})

it('lets parents choose the class of a child without one', async () => {
  const { screen, router, platform } = await show('cora', '/settings')
  // With no class for 8 and 15 the guard finds no child by `grade_id` and takes the first, here
  // Ben. getSelf() follows the change, so that the app doesn't go on with the records it got when
  // it opened.
  for (const id of [8, 15]) platform.person(id)!.grade_id = null
  await useUsersStore().getSelf()
  await router.push('/timetable')
  await screen.findByRole('heading', { name: 'Ben Keller hat noch keinen Stundenplan.' })
  await screen.findByRole('button', { name: 'Klasse für Ben auswählen' })
})

it('tells a teacher which student has no timetable yet', async () => {
  const { screen, user } = await show('anna')
  await user.click(await screen.findByRole('button', { name: /^WEB/ }))
  await user.click(await screen.findByRole('button', { name: 'Personen' }))
  await user.type(await screen.findByRole('searchbox'), 'Pia')
  await user.click(await screen.findByRole('button', { name: /Pia Sand/ }))
  await screen.findByRole('heading', { name: 'Pia Sand hat noch keinen Stundenplan.' })
})

it('finds the timetable of a teacher by the initials that she chooses', async () => {
  const { screen, user, platform, router } = await show('anna', '/settings')
  // Without initials the teacher is treated as somebody without a timetable. Choosing them must
  // lead on to it with no further step.
  platform.person(7)!.shortcut_id = null
  await useUsersStore().getSelf()
  await router.push('/timetable')
  await user.click(await screen.findByRole('button', { name: 'Kürzel auswählen' }))
  await user.click(await screen.findByRole('combobox'))
  await user.click(await screen.findByRole('option', { name: 'WEB' }))
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await vi.waitFor(() => expect(router.currentRoute.value.path).toBe('/timetable/users/7'))
})

it('opens the week of a class as a PDF, in a window that no browser keeps back', async () => {
  const { screen, user, platform } = await show('anna', '/timetable/users/7?startDate=2025-01-15')
  const replace = vi.fn()
  const close = vi.fn()
  // Stands in for the new window with the two members that matter: `close` for a refused export
  // and `replace` for the address of the finished one.
  vi.spyOn(window, 'open').mockImplementation(() => ({ location: { replace }, close }) as unknown as Window)
  await user.click(await screen.findByRole('button', { name: 'Woche als PDF speichern' }))
  const exports = '/classbooks*'
  platform.rules.push({ method: 'POST', path: exports, status: 500, times: 1 })
  const grade = await screen.findByRole('button', { name: '7b' })
  await user.click(grade)
  await vi.waitFor(() => expect(close).toHaveBeenCalled())

  await user.click(grade)
  await vi.waitFor(() => expect(replace).toHaveBeenCalledOnce())
  // Takes the last request, as the refused one may be in the list too. 15 January 2025 is a
  // Wednesday, so its week runs from Monday the 13th to Sunday the 19th.
  const asked = platform.received.filter(({ path }) => path.includes('generate-download-link')).at(-1)!
  expect(asked.path).toContain('begins_at=2025-01-13&ends_at=2025-01-19')
})

it('says that a plan is gone, and blames no connection for it', async () => {
  const { screen, platform, router } = await show('anna')
  // A 404 is an answer, unlike `cut`. The page says that the plan is gone and opens no dialog
  // about a missing connection.
  platform.rules.push({ path: '/timetables/grades/3/timetable', status: 404 })
  await router.push('/timetable/grades/3')
  await screen.findByText(/Das gibt es nicht mehr/)
  expect(screen.queryByRole('dialog')).toBeNull()
})
