/*
 * Checks timetables through the API as different people see them, and in places against the
 * platform's own data. Each test gets a fresh platform, so colours, chosen courses and cancelled
 * lessons don't reach the next one. The tests that look at a week mostly go through `lessons`,
 * which asks for the same fixed days.
 */
import { beforeEach, expect, it } from 'vitest'
import { freshPlatform } from '../tests/support/platform.ts'
import { cancelNext } from './records/lesson.ts'

/**
 * Replaced together before each test: `api` and `as` have to belong to the `platform` whose data a
 * test inspects or changes.
 */
let { platform, api, as } = freshPlatform()
beforeEach(() => {
  ;({ platform, api, as } = freshPlatform())
})

interface LessonReply {
  id: number
  course_id: number
  begins_at: number
  kind: string | null
  teachers: { id: number }[]
  referenced_target_lessons: LessonReply[]
}
/**
 * Monday to Sunday.
 */
const week = 'begins_at=2024-05-06&ends_at=2024-05-12'
/**
 * Gives the lessons, or the bare status when it isn't 200, so that a test can expect 403 from the
 * same call.
 */
async function lessons(name: string, path: string) {
  const { status, data } = await as(name)('GET', `/timetables/${path}/timetable?${week}`)
  return status === 200 ? (data['lessons'] as LessonReply[]) : status
}

it('plans a week in which nobody has to be in two places at once', () => {
  // Two lessons with the same teachers in the same hour would give equal strings, and the set
  // would be smaller than the list.
  const slots = platform.timetable.lessons.map(
    ({ course, weekday, hour }) => `${weekday}.${hour}.${course.teacher_ids.join()}`,
  )
  expect(new Set(slots).size).toBe(slots.length)
  // 725 for 25 classes with 29 lessons each, and 6 more: 731.
  expect(slots.length).toBe(25 * 29 + 3 * 2)
})

it('shows a week to those whose it is, with what is different in it', async () => {
  const own = (await lessons('ben', 'users/8')) as LessonReply[]
  // beside them there are moved lessons, and a rehearsal on Saturday
  const planned = own.filter(({ id }) => id < 1e12)
  expect(planned).toHaveLength(29)
  // `begins_at` counts seconds, `Date` milliseconds. The written date names no zone and so means
  // local time.
  expect(new Date(own[0]!.begins_at * 1000)).toEqual(new Date('2024-05-06 08:00:00'))
  expect(await lessons('cora', 'users/8')).toEqual(own)
  expect(await lessons('cem', 'users/8')).toBe(403)

  const all = (
    await Promise.all(Array.from({ length: 25 }, (_, index) => lessons('anna', `grades/${index + 1}`)))
  ).flat() as LessonReply[]
  // The sets must be equal: each kind has to occur somewhere in the 25 classes, and one that is
  // not listed fails too.
  expect(new Set(all.map(({ kind }) => kind))).toEqual(
    new Set([null, 'CANCLED', 'SUBSTITUTION', 'MOVED_FROM', 'MOVED_TO', 'ADDITIONAL', 'EVENT', 'MESSAGE']),
  )
  const replaced = all.filter(({ kind }) => kind === 'CANCLED' || kind === 'SUBSTITUTION')
  // Such a lesson refers to exactly one other, its planned state: the same id without a kind.
  for (const { id, referenced_target_lessons } of replaced)
    expect(referenced_target_lessons).toMatchObject([{ id, kind: null }])
})

it('remembers the colour that somebody gives a course, for him alone', async () => {
  const ben = as('ben')
  const cem = as('cem')
  await ben('POST', '/users/8/timetable/course-colors', { course_id: 1000, color: 'pink' })
  const colour = async (person: typeof ben) => (await person('GET', '/timetables/courses/1000')).data['color']
  // Cem asks for the same course and gets `null`, so the colour hangs on the person and not on the
  // course.
  expect([await colour(ben), await colour(cem)]).toEqual(['pink', null])
})

it.each([
  ['times', 10],
  ['grades', 25],
  ['subjects', 14],
  ['holidays', 1],
])('lists the %s of the school', async (kind, count) => {
  expect((await as('ben')('GET', `/timetables/${kind}`)).list).toHaveLength(count)
})

it('lets a pupil choose among courses at the same time, until nothing is open', async () => {
  const emma = as('emma')
  // The answer stands in a header: `1` while a choice is open, `0` once it is made.
  const isOpen = async () =>
    (await api.request('/v1/timetables/users/15/available', { method: 'OPTIONS', headers: emma.headers })).headers.get(
      'need-change',
    )
  // Asking with states decides nothing: `need-change` is still `1` further down.
  const conflicts = async (states: object[]) =>
    (await emma('GET', `/timetables/users/15/courses/conflicts?courses_states=${JSON.stringify(states)}`)).data[
      'lessons'
    ] as { course_id: number }[]
  const ids = (await conflicts([])).map(({ course_id }) => course_id)
  expect(ids).toHaveLength(3)
  expect(await conflicts(ids.map((id) => ({ id, state: 'DESELECTED' })))).toEqual([])

  const choice = (selected: number[]) => ({
    courses: ids.map((id) => ({ course_id: id, state: selected.includes(id) ? 'SELECTED' : 'DESELECTED' })),
  })
  const own = async () => ((await lessons('emma', 'users/15')) as LessonReply[]).map((lesson) => lesson.course_id)
  // The three lie at the same time, so selecting them together is refused, and the old state has
  // to remain.
  expect((await emma('PUT', '/users/15/timetable/courses', choice(ids))).status).toBe(422)
  expect(await own()).toEqual(expect.arrayContaining(ids))
  expect(await isOpen()).toBe('1')
  expect((await emma('PUT', '/users/15/timetable/courses', choice([ids[1]!]))).status).toBe(200)
  // One id twice: the chosen course has two lessons in this week, and the deselected ones are
  // gone.
  expect((await own()).filter((id) => ids.includes(id))).toEqual([ids[1], ids[1]])
  expect(await isOpen()).toBe('0')
})

it('has a large school with 40 lessons a day in each class, for those who look there', async () => {
  // Has to be counted before the request below. By the time it has answered, school 5 alone has
  // more than 1500 people.
  expect(platform.people.length).toBeLessThan(1000)
  const plan = (await lessons('lara', 'grades/501')) as LessonReply[]
  // Counts lessons whose id ends in the same five digits as the first one's and lies below 1e12,
  // the bound that also marks planned lessons in Ben's week.
  expect(plan.filter(({ id }) => id % 100_000 === plan[0]!.id % 100_000 && id < 1e12)).toHaveLength(40)
  expect(platform.people.filter(({ school_id }) => school_id === 5).length).toBeGreaterThan(1500)
  expect((await as('lara')('GET', '/timetables/courses/1000')).status).toBe(404)
})

it('answers nothing new while nothing has changed, and tells when a lesson is cancelled', async () => {
  const ask = (etag = '') =>
    api.request('/v1/timetables/users/8/timetable', { headers: { ...as('ben').headers, 'if-none-match': etag } })
  const etag = (await ask()).headers.get('etag')!
  expect((await ask(etag)).status).toBe(304)
  const { lesson } = cancelNext(platform, 8)!
  // The etag that brought 304 a moment ago now brings a body, because the cancelled lesson changed
  // the answer.
  const { data } = (await (await ask(etag)).json()) as { data: { lessons: LessonReply[] } }
  expect(data.lessons.find(({ id }) => id === lesson)).toMatchObject({ kind: 'CANCLED' })
})
