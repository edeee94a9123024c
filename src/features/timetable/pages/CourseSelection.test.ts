/*
 * Walks through the course selection with the real routes, from the button on the timetable to the
 * PUT that stores the choice. Each answer goes to the conflicts address, whose reply decides
 * between another question and the pages after the questions. The tests refuse replies, go back
 * and forward in the history and compare the ticks on the last check with the states that are
 * sent.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { RouterView } from 'vue-router'
import { open } from '@tests/open'

const conflicts = '/timetables/users/15/courses/conflicts'
const saved = '/users/15/timetable/courses'

/**
 * Ends at the first question, so one conflicts request has already been received when a test goes
 * on from here.
 */
async function begin() {
  const opened = await open(() => h(RouterView), { as: 'emma', at: '/timetable' })
  const { screen, user } = opened
  await user.click(await screen.findByRole('button', { name: 'Kurse auswählen' }))
  await user.click(await screen.findByRole('button', { name: 'Los geht’s!' }))
  const course = (name: RegExp) => screen.findByRole('button', { name })
  await course(/Latein/)
  return { ...opened, course }
}

it('counts an answer once the platform has replied, and forgets it when the question is asked again', async () => {
  const { screen, user, platform, router, course, sent } = await begin()
  // Set after begin(), so it hits the request that carries the answer. ask() stores the answer
  // after the reply, hence a refusal must leave question 1 open: two requests are counted, yet the
  // route still says i = 1.
  platform.rules.push({ path: conflicts, status: 500, times: 1 })
  await user.click(await course(/Latein/))
  const asked = () => platform.received.filter(({ path }) => path.startsWith(conflicts))
  await vi.waitFor(() => expect(asked()).toHaveLength(2))
  await vi.waitFor(() => expect(document.querySelector('[aria-busy=true]')).toBeNull())
  expect(router.currentRoute.value.params).toEqual({ i: '1' })

  // A double click must count as one answer: it neither undoes the choice nor answers a further
  // question, and Latein alone is ticked afterwards.
  await user.dblClick(await course(/Latein/))
  await screen.findByRole('heading', { name: /Letzter Check/ })
  const ticked = () => screen.getAllByRole('checkbox', { checked: true }).map(({ textContent }) => textContent)
  expect(ticked()).toEqual([expect.stringContaining('Latein')])
  router.back()
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('CourseSelectionOverlapping'))
  // the way forward leads past no open question
  const steps: unknown[] = []
  // The history still holds the last check, but going back has opened the question again. Forward
  // therefore arrives there and is led on to the question, and recording each finished navigation
  // shows both steps.
  router.afterEach((to) => void steps.push(to.name))
  router.forward()
  await vi.waitFor(() => expect(steps).toEqual(['CourseSelectionLastCheck', 'CourseSelectionOverlapping']))
  await user.click(await course(/Spanisch/))
  await screen.findByRole('heading', { name: /Letzter Check/ })
  expect(ticked()).toEqual([expect.stringContaining('Spanisch')])

  await user.click(screen.getByRole('button', { name: 'Kurse speichern' }))
  await screen.findByRole('heading', { name: 'Fertig!' })
  const [{ courses }] = sent('PUT', saved) as [{ courses: { course_id: number; state: string }[] }]
  // Declined courses are sent too, not just left out. Latein was taken first and then forgotten,
  // so Spanisch is the one that ends as SELECTED.
  expect(courses.map(({ course_id, state }) => [course_id, state])).toEqual([
    [9001, 'DESELECTED'],
    [9002, 'DESELECTED'],
    [9003, 'SELECTED'],
  ])
})

it('asks one question after the other', async () => {
  const { screen, user } = await open(() => h(RouterView), { as: 'lara', at: '/timetable' })
  await user.click(await screen.findByRole('button', { name: 'Kurse auswählen' }))
  await user.click(await screen.findByRole('button', { name: 'Los geht’s!' }))
  const first = await screen.findByRole('heading', { name: /1\. Stunde/ })
  await user.click(within(first.closest('main')!).getAllByRole('button')[1]!)
  await screen.findByRole('heading', { name: /2\. Stunde/ })
})

it('takes the courses beside all others, unless the user says otherwise', async () => {
  // Starts in the settings, so that the records can be extended before the timetable is visited.
  const { screen, user, platform, router, sent } = await open(() => h(RouterView), { as: 'emma', at: '/settings' })
  const { courses, lessons } = platform.timetable
  const known = courses.find(({ id }) => id === 9001)!
  // Adds 9004 Chor on weekday 1 and 9005 Schach on weekday 2, both in hour 8, as copies of a known
  // course with their own ids.
  for (const [index, choice] of ['Chor', 'Schach'].entries()) {
    const course = { ...known, id: 9004 + index, choice }
    courses.push(course)
    lessons.push({ id: 99_000 + index, course, weekday: 1 + index, hour: 8 })
  }
  await router.push('/timetable')
  await user.click(await screen.findByRole('button', { name: 'Kurse auswählen' }))
  await user.click(await screen.findByRole('button', { name: 'Los geht’s!' }))
  await user.click(await screen.findByRole('button', { name: /Latein/ }))
  // Both are ticked without any click, because findSingle() selects them when it first lists them.
  // The second, Schach, is then unticked.
  const [, second] = await screen.findAllByRole('checkbox', { checked: true })
  await user.click(second!)
  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  await screen.findByRole('heading', { name: /Letzter Check/ })
  // the way back shows them as they were left
  router.back()
  const page = (await screen.findByRole('button', { name: 'Weiter' })).closest('main')!
  const ticks = within(page).getAllByRole('checkbox')
  // findSingle() keeps its first list. Built anew from the open courses, it would have none left
  // to show, as both have an answer by now.
  expect(ticks.map(({ ariaChecked }) => ariaChecked)).toEqual(['true', 'false'])
  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  await user.click(await screen.findByRole('button', { name: 'Kurse speichern' }))
  await screen.findByRole('heading', { name: 'Fertig!' })
  const [{ courses: saved }] = sent('PUT', '/users/15/timetable/courses') as [{ courses: { state: string }[] }]
  // In the order 9001 to 9005: Latein is second, Chor fourth, and Schach last with its tick
  // removed.
  expect(saved.map(({ state }) => state)).toEqual(['DESELECTED', 'SELECTED', 'DESELECTED', 'SELECTED', 'DESELECTED'])
})

it('stays where it is when the school refuses the choice', async () => {
  const { screen, user, course, sent } = await begin()
  await user.click(await course(/Latein/))
  await user.click(await screen.findByRole('checkbox', { name: /Spanisch/ }))
  await user.click(screen.getByRole('button', { name: 'Kurse speichern' }))
  await vi.waitFor(() => expect(sent('PUT', saved)).toHaveLength(1))
  // The button is usable again once the refusal has arrived. Both ticks must survive it, so that
  // the user can correct the choice.
  await vi.waitFor(() => expect(screen.getByRole('button', { name: 'Kurse speichern' }).ariaDisabled).toBeNull())
  expect(screen.getAllByRole('checkbox', { checked: true })).toHaveLength(2)
})

it('leads those who come without courses to their timetable', async () => {
  const { router } = await open(() => h(RouterView), { as: 'emma', at: '/course-selection/last-check' })
  await vi.waitFor(() => expect(router.currentRoute.value.path).toBe('/timetable/users/15'))
})
