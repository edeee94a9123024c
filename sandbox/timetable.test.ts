import { beforeEach, expect, it } from 'vitest'
import { freshPlatform } from '../tests/support/platform.ts'

let { platform, as } = freshPlatform()
beforeEach(() => {
  ;({ platform, as } = freshPlatform())
})

interface LessonReply {
  id: number
  begins_at: number
  kind: string | null
  teachers: { id: number }[]
  referenced_target_lessons: LessonReply[]
}
const week = 'begins_at=2024-05-06&ends_at=2024-05-12'
async function lessons(name: string, path: string) {
  const { status, data } = await as(name)('GET', `/timetables/${path}/timetable?${week}`)
  return status === 200 ? (data['lessons'] as LessonReply[]) : status
}

it('plans a week in which nobody has to be in two places at once', () => {
  const slots = platform.timetable.lessons.map(({ course, weekday, hour }) => `${weekday}.${hour}.${course.teacher_id}`)
  expect(new Set(slots).size).toBe(slots.length)
  expect(slots.length).toBe(25 * 29)
})

it('shows a week to those whose it is, with what is different in it', async () => {
  const own = (await lessons('ben', 'users/8')) as LessonReply[]
  expect(own).toHaveLength(29)
  expect(new Date(own[0]!.begins_at * 1000)).toEqual(new Date('2024-05-06 08:00:00'))
  expect(await lessons('cora', 'users/8')).toEqual(own)
  expect(await lessons('cem', 'users/8')).toBe(403)

  const all = (await Promise.all([...'123456789'].map((id) => lessons('anna', `grades/${id}`)))).flat() as LessonReply[]
  const changed = all.filter(({ kind }) => kind)
  expect(changed.length).toBeGreaterThan(3)
  for (const { id, referenced_target_lessons } of changed)
    expect(referenced_target_lessons).toMatchObject([{ id, kind: null }])
})

it('remembers the colour that somebody gives a course, for him alone', async () => {
  const [ben, cem] = [as('ben'), as('cem')]
  await ben('POST', '/users/8/timetable/course-colors', { course_id: 1000, color: 'pink' })
  const colour = async (person: typeof ben) => (await person('GET', '/timetables/courses/1000')).data['color']
  expect([await colour(ben), await colour(cem)]).toEqual(['pink', null])
})

it.each([
  ['times', 10],
  ['grades', 25],
  ['subjects', 11],
  ['holidays', 0],
])('lists the %s of the school', async (kind, count) => {
  expect((await as('ben')('GET', `/timetables/${kind}`)).list).toHaveLength(count)
})
