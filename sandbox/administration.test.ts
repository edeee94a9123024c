import { beforeEach, expect, it } from 'vitest'
import { freshPlatform } from '../tests/support/platform.ts'
import { clock } from './clock.ts'

interface Timetable {
  active_schoolyear_id: number
  schoolyears: { id: number }[]
}

let { platform, api, as } = freshPlatform()
let ada = as('ada')
let school = ''
beforeEach(() => {
  ;({ platform, api, as } = freshPlatform())
  ada = as('ada')
  school = platform.schools.find(({ id }) => id === 3)!.uuid
})

it.each([
  ['a teacher', 'anna', '/schools/:school/users'],
  ['the administrator of another school', 'hugo', '/schools/:school?extended=1'],
  ['a pupil', 'ben', '/schools/:school/roles'],
  ['a parent', 'cora', '/management/schools/:school/properties'],
])('shows the administration of a school not to %s', async (_, name, path) => {
  expect((await as(name)('GET', path.replace(':school', school))).status).toBe(403)
  expect((await ada('GET', path.replace(':school', school))).status).toBe(200)
  expect((await as('olga')('GET', path.replace(':school', school))).status).toBe(200)
})

it('finds people by name, class and state, and gives a deleted account back', async () => {
  const find = async (query: string) => (await ada('GET', `/schools/${school}/users?${query}`)).list.map(({ id }) => id)
  expect(await find('page=1&search=keller, ben')).toEqual([8])
  expect(await find('search=keller&grades=10&states=ACTIVE')).toEqual([8])
  expect(await find('search=sommer&states=PENDING')).toEqual([20, 22])

  await ada('DELETE', '/users/8/delete')
  expect(await find('search=keller, ben')).toEqual([])
  const [gone] = (await ada('GET', `/schools/${school}/users?filter=deleted&search=keller`)).list
  expect(gone).toMatchObject({ id: 8, meta: { days_until_deletion: 30 } })
  const signIn = { method: 'POST', body: JSON.stringify({ identifier: 'ben', password: 'kivo' }) }
  expect((await api.request('/v1/auth/login', signIn)).status).toBe(400)
  await ada('PUT', '/users/recover', { users: [8] })
  expect((await api.request('/v1/auth/login', signIn)).status).toBe(200)
})

it('decides about three people who want their accounts deleted', async () => {
  const requests = async () => (await ada('GET', `/schools/${school}/users?filter=requested`)).list
  const [first, second] = await requests()
  await ada('PUT', `/users/${first!.id}/approve-deletion`)
  await ada('PUT', `/users/${second!.id}/cancel-deletion`)
  expect((await requests()).map((row) => row['deletion_request_approved']).sort()).toEqual([false, true])
})

it('makes accounts of a list once it has no faults, and takes them back', async () => {
  const list = (...lines: string[]) => {
    const form = new FormData()
    form.append('csv_file', new File([['type;acr;firstname;lastname', ...lines].join('\n')], 'Neue.csv'))
    return form
  }
  const send = (path: string, form: FormData) => ada('POST', `/management/schools/${school}/${path}`, form)
  const broken = await send('csv-users', list('student;7b;Mia;', 'pupil;7b;Max;Mut', 'student;7z;Ida;Ast'))
  expect(broken.status).toBe(422)
  expect(broken.meta['errors']).toEqual([
    [
      expect.stringContaining('Zeile 2') as string,
      expect.stringContaining('Zeile 3') as string,
      expect.stringContaining('7z') as string,
    ],
  ])

  const good = () => list('student;7z;Ida;Ast', 'student;7b;Max;Mut', 'teacher;XYZ;Eva;Xyz')
  const { data: unknown } = await send('csv-import/extract-timetable-entities', good())
  expect(unknown).toEqual({ grades: { '7z': 1 }, teachers: { XYZ: { firstname: 'Eva', lastname: 'Xyz' } } })
  await send('csv-import/publish-timetable-entities', good())
  const before = platform.people.length
  const { data: bulk } = await send('csv-users', good())
  // two pupils, a parent for each, and a teacher
  expect(bulk.meta).toMatchObject({ user_created: 5 })
  const sheets = await api.request(bulk.meta['pdf'] as string)
  expect(await sheets.text()).toMatch(/^%PDF[^]*Ida Ast/)
  expect((await ada('PUT', `/management/schools/${school}/bulks/${bulk.uuid}/revert`)).data['is_reverted']).toBe(true)
  expect(platform.people).toHaveLength(before)
})

it('moves a school into its new year, each pupil where he belongs', async () => {
  clock.move(new Date(new Date().getFullYear() + 1, 7, 2, 7))
  const { data } = await ada('GET', `/schools/${school}?extended=1`)
  const { active_schoolyear_id: from, schoolyears } = data['timetable'] as Timetable
  const to = schoolyears.at(-1)!.id
  expect(to).toBeGreaterThan(from)
  const grades = (await ada('GET', `/timetables/3/years/${to}/grades`)).list as unknown as {
    id: number
    name: string
  }[]
  const next = (name: string) => grades.find((grade) => grade.name === name)!.id
  const leavers = platform.people.filter(({ grade_id }) => grade_id === 25).length
  const answer = await ada('POST', '/timetables/3/upgrade-grades', {
    grades: { 10: { new_grade: next('8b'), users: { 10: next('8c') } }, 25: { new_grade: 'delete', users: {} } },
    source_year: from,
    target_year: to,
  })
  expect(answer.data).toEqual({ amount_upgraded: 31, amount_cancled: leavers })
  expect([platform.person(8)!.grade_id, platform.person(10)!.grade_id]).toEqual([next('8b'), next('8c')])
  expect((await ada('POST', '/timetables/3/switch-schoolyear', { schoolyear_id: to })).status).toBe(200)
  const { lessons } = (await as('ben')('GET', '/timetables/users/8/timetable')).data as unknown as { lessons: object[] }
  expect(lessons.length).toBeGreaterThan(28)
  expect((await ada('POST', '/timetables/3/upgrade-grades', { grades: {}, source_year: from })).status).toBe(422)
})
