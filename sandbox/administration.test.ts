/*
 * Plays the administration of a school through the sandbox's API: who may see it, searching and
 * deleting people, importing lists, changing the school year, uploading timetables, setting up a
 * new school and giving roles. A fresh platform is made before each test, and ada administers the
 * school with id 3, whose uuid goes into most addresses. Within a test the requests build on each
 * other, so their order matters. Results are read back through the API or directly from the
 * platform's records.
 */
import { beforeEach, expect, it } from 'vitest'
import { freshPlatform } from '../tests/support/platform.ts'
import { clock } from './clock.ts'
import { leadsOf } from './records/lead.ts'
import type { Person } from './records/person.ts'
import { now } from './times.ts'

interface Timetable {
  active_schoolyear_id: number
  schoolyears: { id: number }[]
}

let { platform, api, as } = freshPlatform()
let ada = as('ada')
/**
 * Filled in only by beforeEach, after the tables of it.each have been evaluated. That is why their
 * paths carry :school and are completed inside the test.
 */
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
  // The same address has to answer these two with 200, so the 403 above is about the person and
  // not about a wrong path.
  expect((await ada('GET', path.replace(':school', school))).status).toBe(200)
  expect((await as('olga')('GET', path.replace(':school', school))).status).toBe(200)
})

it('finds people by name, class and state, and gives a deleted account back', async () => {
  // Keeps the order of the reply, so the expectations below also fix the sorting: 20, 25, 22 is
  // not the order of the ids.
  const find = async (query: string) => (await ada('GET', `/schools/${school}/users?${query}`)).list.map(({ id }) => id)
  expect(await find('page=1&search=keller, ben')).toEqual([8])
  expect(await find('search=keller&grades=10&states=ACTIVE')).toEqual([8])
  expect(await find('search=sommer&states=PENDING')).toEqual([20, 25, 22])

  await ada('DELETE', '/users/8/delete')
  expect(await find('search=keller, ben')).toEqual([])
  // A deleted person leaves the ordinary list but stays under this filter with 30 days to go,
  // which is what makes the recovery below possible.
  const [gone] = (await ada('GET', `/schools/${school}/users?filter=deleted&search=keller`)).list
  expect(gone).toMatchObject({ id: 8, meta: { days_until_deletion: 30 } })
  // The body is a string and not a stream, so the same options can be sent twice: refused while
  // the account is deleted, accepted once it is back.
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
  // Of three requests the cancelled one disappears, while the approved one stays in the list and
  // is marked. That leaves one true and, for the undecided person, one false.
  expect((await requests()).map((row) => row['deletion_request_approved']).sort()).toEqual([false, true])
})

it('makes accounts of a list once it has no faults, and takes them back', async () => {
  const list = (...lines: string[]) => {
    const form = new FormData()
    form.append('csv_file', new File([['type;acr;firstname;lastname', ...lines].join('\n')], 'Neue.csv'))
    return form
  }
  const send = (path: string, form: FormData) => ada('POST', `/management/schools/${school}/${path}`, form)
  // One fault in each line: a missing last name, an unknown type, and a class that the school does
  // not have. They are reported together, so the import does not stop at the first.
  const broken = await send('csv-users', list('student;7b;Mia;', 'pupil;7b;Max;Mut', 'student;7z;Ida;Ast'))
  expect(broken.status).toBe(422)
  expect(broken.meta['errors']).toEqual([
    [
      expect.stringContaining('Zeile 2') as string,
      expect.stringContaining('Zeile 3') as string,
      expect.stringContaining('7z') as string,
    ],
  ])

  // A function, so that each of the three requests gets a form of its own.
  const good = () => list('student;7z;Ida;Ast', 'student;7b;Max;Mut', 'teacher;XYZ;Eva;Xyz')
  const { data: unknown } = await send('csv-import/extract-timetable-entities', good())
  // Lists what the timetable lacks: 7z with one pupil and the teacher XYZ. 7b is known and
  // therefore absent. Publishing these first is what lets the import accept the 7z it refused
  // above.
  expect(unknown).toEqual({ grades: { '7z': 1 }, teachers: { XYZ: { firstname: 'Eva', lastname: 'Xyz' } } })
  await send('csv-import/publish-timetable-entities', good())
  // Counted after the classes and teachers are published but before accounts are made, so it is
  // the number that the revert has to restore.
  const before = platform.people.length
  const { data: bulk } = await send('csv-users', good())
  // two pupils, a parent for each, and a teacher
  expect(bulk.meta).toMatchObject({ user_created: 5 })
  const sheets = await api.request(bulk.meta['pdf'] as string)
  expect(await sheets.text()).toMatch(/^%PDF[^]*Ida Ast/)
  expect((await ada('PUT', `/management/schools/${school}/bulks/${bulk.uuid}/revert`)).data['is_reverted']).toBe(true)
  expect(platform.people).toHaveLength(before)
})

it.each(['csv', 'xls'])('reads its own example of a list as %s', async (type) => {
  const sample = await api.request(`/v1/management/schools/${school}/csv-samples?type=${type}`)
  const form = new FormData()
  // Passed on as bytes, because a spreadsheet is not text, and under a name without an ending, so
  // the name does not tell which of the two formats it is.
  form.append('csv_file', new File([await sample.arrayBuffer()], 'Beispiel'))
  const { data: bulk } = await ada('POST', `/management/schools/${school}/csv-users`, form)
  const codes = await api.request(bulk.meta['csv'] as string)
  expect(await codes.text()).toMatch(/Leni Sommer[^]*Timo Berg/)
})

it('moves a school into its new year, each pupil where he belongs', async () => {
  // Months count from 0, so this is the second of August next year, by which time a further school
  // year is on offer while the old one is still active.
  clock.move(new Date(new Date().getFullYear() + 1, 7, 2, 7))
  const { data } = await ada('GET', `/schools/${school}?extended=1`)
  const { active_schoolyear_id: from, schoolyears } = data['timetable'] as Timetable
  const to = schoolyears.at(-1)!.id
  expect(to).toBeGreaterThan(from)
  const grades = (await ada('GET', `/timetables/3/years/${to}/grades`)).list as unknown as {
    id: number
    name: string
  }[]
  // The new year has classes with ids of their own, so they are found by name. A missing name
  // makes the test fail right here.
  const next = (name: string) => grades.find((grade) => grade.name === name)!.id
  // Has to be counted before the upgrade, which takes these pupils out of their class.
  const leavers = platform.people.filter(({ grade_id }) => grade_id === 25).length
  // The outer keys are old classes, the keys under users are people, so the two 10s mean different
  // things. Class 10 goes to 8b except for person 10, who goes to 8c; class 25 leaves the school.
  const answer = await ada('POST', '/timetables/3/upgrade-grades', {
    grades: { 10: { new_grade: next('8b'), users: { 10: next('8c') } }, 25: { new_grade: 'delete', users: {} } },
    source_year: from,
    target_year: to,
  })
  expect(answer.data).toEqual({ amount_upgraded: 31, amount_cancled: leavers })
  expect([platform.person(8)!.grade_id, platform.person(10)!.grade_id]).toEqual([next('8b'), next('8c')])
  expect((await ada('POST', '/timetables/3/switch-schoolyear', { schoolyear_id: to })).status).toBe(200)
  // After the switch Ben's timetable must be filled from his new class; a pupil left in a class of
  // the old year would show up here.
  const { lessons } = (await as('ben')('GET', '/timetables/users/8/timetable')).data as unknown as { lessons: object[] }
  expect(lessons.length).toBeGreaterThan(28)
  expect((await ada('POST', '/timetables/3/upgrade-grades', { grades: {}, source_year: from })).status).toBe(422)
})

it('matches accounts with the list of a new year, and carries out what was decided', async () => {
  const [staying, misspelt, leaving] = [10, 18, 15].map((id) => platform.person(id)!) as [Person, Person, Person]
  // Three cases for the matching: an exact name, a first name cut to its initial, and somebody
  // unknown. The leaving pupil is in none of the rows, which is what marks him for deletion.
  const rows = [
    staying,
    { ...misspelt, firstname: `${misspelt.firstname[0]}.` },
    { firstname: 'Neu', lastname: 'Hier' },
  ]
  const lines = rows.map(({ firstname, lastname }) => `student;8a;${firstname};${lastname}`)
  const form = new FormData()
  form.append('csv_file', new File([['type;acr;firstname;lastname', ...lines].join('\n')], 'Neue.csv'))
  const base = `/management/schools/${school}/csv-import`
  await ada('POST', `${base}/import-users`, form)

  // A search by name may find several people, so the row is picked by the id of its account.
  const row = async ({ id, firstname, lastname }: Person) =>
    (await ada('GET', `${base}/matching-users?search=${firstname} ${lastname}`)).list.find(
      ({ user }) => (user as Person).id === id,
    )
  expect([await row(staying), await row(misspelt), await row(leaving)]).toMatchObject([
    { action: 'MERGE' },
    { action: 'SUGGEST' },
    { action: 'DELETE' },
  ])
  // A suggestion is not carried out by itself: it has to be confirmed with the uuid of the row
  // from the list.
  const suggestion = (await row(misspelt))!['csv_user'] as { uuid: string }
  await ada('POST', `${base}/merge/${misspelt.id}`, { csv_uuid: suggestion.uuid })
  // Ben is missing from the list too; keeping him explicitly is why he is still ACTIVE after
  // saving.
  await ada('POST', `${base}/keep/8`)
  const { data: bulk } = await ada('PUT', `${base}/save`)
  // the new pupil, and a code for his parents
  expect(bulk.meta['user_created']).toBe(2)
  expect([staying, misspelt, leaving, platform.person(8)!].map(({ state }) => state)).toEqual([
    ...['ACTIVE', 'ACTIVE', 'DELETED', 'ACTIVE'],
  ])
  // he was promised seven days
  const signIn = async () => {
    const body = JSON.stringify({ identifier: leaving.username, password: 'kivo' })
    return (await api.request('/v1/auth/login', { method: 'POST', body })).status
  }
  // DELETED alone does not lock him out: the sign-in goes by expire_at, and a time that has just
  // been reached already counts as over.
  expect(await signIn()).toBe(200)
  leaving.expire_at = now()
  expect(await signIn()).toBe(400)
  // A merge also takes over the class from the list, here the 8a of his row.
  expect(platform.person(staying.id)!.grade_id).toBe(13)
})

it.each(['anna', 'hugo'])('calls all teachers at the school of %s by names of their own', async (name) => {
  const names = (await as(name)('GET', '/timetables/teachers')).list.map(({ shortcut }) => shortcut)
  // The length is checked as well, since an empty list would have no duplicates either.
  expect([new Set(names).size, names.length > 10]).toEqual([names.length, true])
})

it('asks from when on a new timetable holds, and refuses to change the past unless forced', async () => {
  const form = new FormData()
  form.append('plan', new File(['<plan/>'], 'Februar.xml'))
  await api.request('/sandbox/timetable/upload/asc/web-1.0.0', { method: 'POST', headers: ada.headers, body: form })
  const { data } = await ada('GET', '/timetables/3')
  const { id, pending_upload_group_id } = (data['schoolyears'] as { id: number; pending_upload_group_id: number }[])[1]!
  const address = `/timetables/3/years/${id}/periods`
  const { periods } = (await ada('GET', address)).data as unknown as { periods: { id: number; begins_at: string }[] }
  // The periods keep their dates and merely move to the pending upload, which makes it hold for
  // time already past.
  const changes = periods.map((period) => ({ ...period, upload_group_id: pending_upload_group_id }))
  // Without force the answer describes the difference that the change would make. With force it
  // goes through, and the year has no pending upload any more.
  expect((await ada('PUT', address, { changes })).data).toMatchObject({ invalid: false, getDiff: { lesson: {} } })
  expect((await ada('PUT', address, { changes, force: true })).status).toBe(200)
  expect((await ada('GET', '/timetables/3')).data['schoolyears']).toMatchObject([{}, { pending_upload_group_id: null }])
})

it('invites the first administrator of a new school, who sets it up step by step', async () => {
  const [lead] = leadsOf(platform).leads
  const fields = { contact_person_id: 1, school_contact_id: 'crm-1', school_type: 'GYMNASIUM', plz: '35037' }
  const olga = as('olga')
  const { data } = await olga('POST', `/leads/${lead!.uuid}/activate`, {
    ...fields,
    locale: 'de',
    app_branding: 'FENRA',
  })
  expect(platform.mails.at(-1)).toMatchObject({ link: expect.stringContaining('/register/activate/') as string })
  // The invited administrator is the newest person on the platform, hence the last one.
  const { email } = platform.people.at(-1)!
  expect((await olga('POST', '/registration/check-email', { email })).data).toEqual({ state: true })
  const steps = async () => (await olga('GET', `/schools/${data.uuid}/onboarding`)).data
  // Checks the order of the keys, not just their presence: meta has to stay behind the steps.
  expect(Object.keys(await steps()).at(-1)).toBe('meta')
  expect(await steps()).toMatchObject({ PENDING: false, SCHOOL_UPDATED: false })
  await olga('PUT', `/schools/${data.uuid}`, { name: 'Schiller-Gymnasium' })
  await olga('POST', `/schools/${data.uuid}/make-users`, { amount: { student: 3 }, allow_parent: false })
  await api.request('/sandbox/booking', { method: 'POST' })
  // Renaming the school, making users and booking have each completed a step, but the school
  // becomes ACTIVE only through the confirmation below.
  expect(await steps()).toMatchObject({
    PENDING: true,
    SCHOOL_UPDATED: true,
    USER_UPDATED: true,
    BOOKING_COMPLETED: true,
  })
  await olga('POST', `/schools/${data.uuid}/onboarding/confirm`, {})
  expect((await olga('GET', `/schools/${data.uuid}`)).data['state']).toBe('ACTIVE')
})

it('lets somebody do what a role allows as long as he has it', async () => {
  const roles = (await ada('GET', `/schools/${school}/roles`)).list
  const role = roles.find(({ name }) => name === 'Sekretariat')!
  const addLink = async () =>
    (await as('anna')('POST', '/links', { name: 'Speisen', description: 'Was es gibt', link: 'https://mensa.example' }))
      .status
  expect(await addLink()).toBe(403)
  await ada('PUT', '/users/7/roles', { roles: [role.id] })
  // The permission is added after Anna has received the role, so a role has to be looked up when
  // she acts and not copied when it is given. Taking it away works at once for the same reason.
  await ada('PUT', `/schools/${school}/roles/${role.id}`, { ...role, permissions: ['manage-links'] })
  expect(await addLink()).toBe(200)
  await ada('PUT', '/users/7/roles', { roles: [] })
  expect(await addLink()).toBe(403)
})
