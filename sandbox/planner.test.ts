/*
 * Takes a timetable draft from copy to publication and checks that the class sees it only at the
 * end. The helper `plan` asks as Ada and names the plan in a header, so the same path reads or
 * changes the copy or the original, depending on the version given. The rows refer to each other
 * by uuids made here, which is why their order matters.
 */
import { expect, it } from 'vitest'
import { freshPlatform } from '../tests/support/platform.ts'

const { api, as } = freshPlatform()
const ada = as('ada')

/** Asks the planner, with the project that is open. */
async function plan(method: string, path: string, body?: object, version = '') {
  const headers = { ...ada.headers, school: '3', 'version-uuid': version, 'content-type': 'application/json' }
  const reply = await api.request(`/v1/timetables/editor/${path}`, {
    method,
    headers,
    body: body && JSON.stringify(body),
  })
  const { data } = (await reply.json()) as { data: Record<string, Record<string, unknown>[]> & { id: string }[] }
  return { status: reply.status, data }
}

it('keeps a plan to itself until it is published, and shows it to the class then', async () => {
  const [project] = (await plan('GET', 'versions')).data
  const copy = { id: crypto.randomUUID(), name: 'Entwurf', copy_data_from_version: project!.id }
  await plan('POST', 'versions', copy)
  const push = (entity: string, row: object) => plan('POST', `push/${entity}`, row, copy.id)

  const subject = crypto.randomUUID()
  const course = crypto.randomUUID()
  const lesson = crypto.randomUUID()
  await push('subjects', { id: subject, name: 'Schach', shortcut: 'SCH', color: 'cyan' })
  const slot = {
    id: lesson,
    course_id: course,
    day: 5,
    time_id: 8,
    teachers_pivot: [{ teacher_id: 7, lesson_id: lesson }],
  }
  // The course is not there yet, so the lesson is refused. The very same row is accepted once the
  // course has been pushed.
  expect((await push('lessons', slot)).status).toBe(422)
  const pivots = { teachers_pivot: [{ teacher_id: 7 }], grades_pivot: [{ grade_id: 10 }] }
  await push('courses', { id: course, subject_id: subject, ...pivots })
  expect((await push('lessons', slot)).status).toBe(200)
  const { lessons } = (await plan('GET', 'current', undefined, copy.id)).data
  expect(lessons!.find(({ id }) => id === lesson)).toMatchObject({ teachers: [{ id: 7 }] })
  // Asks for the original plan, whose number of subjects must not grow by the one pushed into the
  // copy.
  expect((await plan('GET', 'current', undefined, project!.id)).data['subjects']).toHaveLength(14)

  const names = async () => {
    // A week from Monday to Sunday, so it has room for the lesson on day 5.
    const { data } = await as('ben')('GET', '/timetables/users/8/timetable?begins_at=2024-05-06&ends_at=2024-05-12')
    return (data['lessons'] as { course: { subject: { name: string } } }[]).map((one) => one.course.subject.name)
  }
  expect(await names()).not.toContain('Schach')
  await plan('POST', 'publish', {}, copy.id)
  // Deutsch came along with the copied data, so publishing adds Schach without losing the lessons
  // from before.
  expect(await names()).toEqual(expect.arrayContaining(['Schach', 'Deutsch']))
  expect((await as('anna')('GET', '/timetables/editor/versions')).status).toBe(403)
})
