/*
 * Posts the description of a school to a fresh platform and checks what came of it. The answer
 * carries an access token for each described person, with which the test asks who is signed in.
 * The lesson is looked up in the platform's own timetable instead.
 */
import { expect, it } from 'vitest'
import type { SchoolDescription } from '../src/api/sampleSchool.ts'
import { freshPlatform } from '../tests/support/platform.ts'

/**
 * The parts refer to each other: the course names its teacher by the shortcut `AR`, and its grade
 * and subject by their keys. The keys under `users` come back in the answer.
 */
const school: SchoolDescription = {
  provider: 'kivo-planner',
  users: {
    admin: { departments: ['ADMIN', 'TEACHER'] },
    teacher: { type: 'TEACHER', shortcut: 'AR', lastname: 'van der Berg' },
    parent: { type: 'PARENT', childs: { child: { type: 'STUDENT', grade: '5a' } } },
  },
  timetable: {
    grades: { '5a': { shortcut: '5a' } },
    subjects: { MAT: { shortcut: 'MAT', name: 'Mathe', color: 'red' } },
    courses: {
      course: {
        grades: ['5a'],
        teachers: ['AR'],
        bookables: [],
        subject: 'MAT',
        lessons: [{ day: 2, time_begins_at: '1970-01-01 08:50:00', time_ends_at: '1970-01-01 09:35:00' }],
      },
    },
  },
  properties: { 'calendars.enabled': true, 'faq.enabled': 0 },
}

it('makes a school as it was described, whose people can sign in', async () => {
  const { api, platform } = freshPlatform()
  // A body makes it a POST, otherwise it is a GET. `never` lets each call give the data the type
  // it expects.
  const ask = async (path: string, { token = '', body }: { token?: string; body?: object } = {}) => {
    const headers = { authorization: `Bearer ${token}`, 'content-type': 'application/json' }
    const method = body ? 'POST' : 'GET'
    const reply = await api.request(`/v1${path}`, { method, headers, body: body && JSON.stringify(body) })
    return ((await reply.json()) as { data: never }).data
  }
  type Made = { access_token: string; childs: Record<string, Made> }
  const { schools } = (await ask('/sample-schools', { body: { schools: { school } } })) as {
    schools: { school: { id: number; users: Record<string, Made> } }
  }
  const { id, users } = schools.school
  const child = users['parent']!.childs['child']!
  // Properties come back as strings, `true` as '1' and 0 as '0'.
  expect(await ask('/users/self', { token: child.access_token })).toMatchObject({
    type: 'STUDENT',
    school_id: id,
    grade: { name: '5a' },
    school: { properties: { 'calendars.enabled': '1', 'faq.enabled': '0' } },
  })
  expect(await ask('/users/self', { token: users['teacher']!.access_token })).toMatchObject({
    lastname: 'van der Berg',
  })
  const [lesson] = platform.timetable.lessons.filter(({ course }) => course.school_id === id)
  expect(lesson).toMatchObject({ weekday: 2, hour: 2, course: { subject: { name: 'Mathe' } } })
})
