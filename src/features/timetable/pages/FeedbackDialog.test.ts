/*
 * Plays the feedback dialog from its first step to the request that is sent. Lesson, date and
 * reason travel in the query from step to step, so a test can enter at any step by its address.
 * The tests cover refused and repeated sending, the choice of courses, leaving with unsent words,
 * and an address without a lesson.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { RouterView } from 'vue-router'
import { open } from '@tests/open'
import { holidaysOf } from '../../../../sandbox/records/holiday'
import { DAY, later } from '../../../../sandbox/times'

const address = '/services/support/feedback-timetable'
/**
 * The id says whose timetable it is and may differ from who is signed in: Cora writes about 8. The
 * date is in seconds since 1970; 1764572400 is 1 December 2025, 8:00 at GMT+0100, as the request
 * below spells it.
 */
const begin = (as: string, id: number, step = 'start') =>
  open(() => h(RouterView), { as, at: `/feedback/dialog/${id}/${step}?lesson=12&date=1764572400` })

it.each([
  ['anna', 7, 3],
  ['ben', 8, 4],
])('offers %s what can be wrong with his timetable', async (name, id, count) => {
  const { screen } = await begin(name, id)
  await screen.findByRole('heading', { name: 'Wobei können wir helfen?' })
  expect(screen.getAllByRole('link').filter(({ textContent }) => textContent !== 'Abbrechen')).toHaveLength(count)
})

it('sends the reason of the first step with the user’s words, of three letters at least', async () => {
  const { screen, user, router, sent, platform } = await begin('cora', 8)
  await user.click(await screen.findByRole('link', { name: 'Das ist nicht mein Stundenplan' }))
  await user.click(await screen.findByRole('link', { name: 'Ja, 7b ist richtig' }))
  const words = await screen.findByRole('textbox', { name: 'Was stimmt nicht?' })
  const send = screen.getByRole('button', { name: 'Senden' })
  await user.type(words, 'ab')
  await user.click(send)
  await screen.findByText('Bitte schreiben Sie etwas dazu')
  await user.type(words, 'c')
  // A refusal can come with status 200 and tell of the error in its body alone. It must not lead
  // to the thanks.
  const refusal = { status: 'ERROR', data: null, meta: { errors: ['Zu viele'] } }
  platform.rules.push({ path: address, status: 200, body: refusal, times: 1 })
  await user.click(send)
  // Exactly one request also proves that the two letters "ab" were never sent.
  await vi.waitFor(() => expect(sent('POST', address)).toHaveLength(1))
  await vi.waitFor(() => expect(send.ariaDisabled).not.toBe('true'))
  expect(screen.queryByRole('heading', { name: 'Vielen Dank!' })).toBeNull()
  await user.click(send)
  await screen.findByRole('heading', { name: 'Vielen Dank!' })
  // Leaves out the refused attempt. The reason stems from the link chosen in the first step, and
  // the seconds vary from run to run.
  expect(sent('POST', address).slice(1)).toEqual([
    {
      lesson_id: '12',
      date: 'Mon Dec 01 2025 08:00:00 GMT+0100',
      reason: 'wrong_timetable',
      comment: 'abc',
      seconds: expect.any(Number) as number,
      email: 'cora.keller@goethe.example',
    },
  ])
  expect(router.currentRoute.value.query).toEqual({})
})

it('begins with the courses of the user’s timetable, also in the summer holidays', async () => {
  const { screen, user, sent, platform, router } = await open(() => h(RouterView), { as: 'emma', at: '/more' })
  // The holidays reach 22 days to both sides of now, so the weeks around the present one are free
  // as well and the courses can't be read from a neighbouring week.
  const from = later(-22 * DAY).slice(0, 10)
  const to = later(22 * DAY).slice(0, 10)
  Object.assign(holidaysOf(platform)[0]!, { from, to })
  await router.push('/feedback/dialog/15/courses?lesson=12')
  const courses = await screen.findAllByRole('checkbox', { checked: true })
  for (const course of courses.slice(1)) await user.click(course)
  await user.click(screen.getByRole('button', { name: 'Kurse speichern' }))
  await vi.waitFor(() => expect(sent('PUT', '/users/15/timetable/courses')).toHaveLength(1))
  const [{ courses: saved }] = sent('PUT', '/users/15/timetable/courses') as [{ courses: { state: string }[] }]
  expect(saved.map(({ state }) => state)).toEqual(['SELECTED', 'DESELECTED', 'DESELECTED'])
})

it('asks before a description is lost', async () => {
  const { screen, user, router } = await begin('cora', 8, 'send-feedback')
  const words = await screen.findByRole<HTMLTextAreaElement>('textbox', { name: 'Was stimmt nicht?' })
  await user.type(words, 'Montags')
  // Not awaited, since the navigation stays pending until the question is answered; waiting here
  // would block the click that answers it.
  void router.push('/more')
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  expect([words.value, router.currentRoute.value.name]).toEqual(['Montags', 'feedback-dialog-send-feedback'])
})

it('knows no feedback without a lesson', async () => {
  // Without `lesson` in the query the guard turns to the timetable, which for Ben ends at his own.
  const { router } = await open(() => h(RouterView), { as: 'ben', at: '/feedback/dialog/8/send-feedback' })
  expect(router.currentRoute.value.path).toBe('/timetable/users/8')
})
