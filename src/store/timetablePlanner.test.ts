/*
 * Runs the planner store and the timetable tables together against a sandbox platform, and judges
 * them by what the tables hold and what the platform has received. A test lines up answers as
 * rules, then opens, changes or publishes a project, whose headers go with the requests that
 * follow. Store and models share the tables, so a subject put in directly is emptied or pushed
 * like one that was loaded. Order matters: rules must stand before the call that needs them, and
 * overlapping openings are steered by delays, a held answer and polling for the first request.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { d, dayjs } from '@/core/utils/dates'
import { me } from '@/models/people/me'
import { childsOf, gradeOf } from '@/models/people/users'
import { courses } from '@/models/timetable/courses'
import { holidays } from '@/models/timetable/holidays'
import { lessons, teachersOf } from '@/models/timetable/lessons'
import { subjects } from '@/models/timetable/subjects'
import { teachers } from '@/models/timetable/teachers'
import { publishTimetable, timetable_meta } from '@/models/timetable/timetableMeta'
import { open } from '@tests/open'
import type { Platform } from '../../sandbox/platform'
import { useTimetablePlannerStore } from './timetablePlanner'

const page = () => null
/**
 * Adds the answer behind the rules already there. A test that must get in before one of them, such
 * as the pushes that planner() accepts, uses unshift instead.
 */
const answer = (platform: Platform, path: string, data: unknown, more = {}) =>
  platform.rules.push({ path, status: 200, body: { status: 'SUCCESS', data, meta: {} }, ...more })
const current = '/timetables/editor/current'
const versions = '/timetables/editor/versions'
const names = () => subjects.all().map(({ name }) => name)

// The time zone test changes TZ for the whole process, so it has to be put back before the next
// test reads a date.
afterEach(() => vi.unstubAllEnvs())

/** A planner with one version, of last year. */
async function planner(as = 'ada') {
  const opened = await open(page, { as })
  // As the sole version, v1 is opened by initiate whether or not its name is the one suggested for
  // the present school year.
  answer(opened.platform, versions, [{ id: 'v1', name: '2001 / 2002' }])
  answer(opened.platform, '/timetables/editor/push/*', null)
  return { ...opened, store: useTimetablePlannerStore() }
}

it('shows the planner the data of its project, and nobody else', async () => {
  const { platform, store } = await planner()
  answer(platform, current, { subjects: [{ id: 1, name: 'Mathematik' }] })
  subjects.insert({ id: 2, name: 'veröffentlicht' })
  await store.switchTimeTableEntities({ toManagement: true, school_id: 3 })
  expect([names(), store.headers]).toEqual([['Mathematik'], { school: 3, 'version-uuid': 'v1' }])
  expect(platform.received.at(-1)?.headers).toMatchObject({ school: '3', 'version-uuid': 'v1' })
  // School 4 is not the 3 in the headers, so the open project isn't read again: the call goes
  // through initiate, which looks up the versions of school 4 first.
  await store.loadManagementTimetableEntities({ school_id: 4 })
  expect(platform.received.at(-1)?.headers).toMatchObject({ school: '4' })
  await store.switchTimeTableEntities({ toManagement: false })
  expect(names()).toEqual([])
})

it('takes nothing away when no plan was open', async () => {
  const { store } = await planner()
  // Without a school in the headers and with nothing being opened, switching back returns before
  // it empties the tables. The flag alone would not stop it, since it is still null and not false.
  store.chooseProject({ school_id: null, id: '' })
  subjects.insert({ id: 1, name: 'veröffentlicht' })
  await store.switchTimeTableEntities({ toManagement: false })
  expect(names()).toEqual(['veröffentlicht'])
})

it('gives a parent who has planned the classes of the children back', async () => {
  const { platform, store } = await planner('cora')
  answer(platform, current, {})
  const classes = () => childsOf(me.value!).map((child) => gradeOf(child)?.shortcut)
  const before = classes()
  expect(before).toEqual(['7b', '9a'])
  await store.switchTimeTableEntities({ toManagement: true, school_id: 3 })
  // The planner answered with an empty object, so no grades were stored and the shortcut of each
  // child has nothing to come from.
  expect(classes()).toEqual([undefined, undefined])
  await store.switchTimeTableEntities({ toManagement: false })
  await expect.poll(classes).toEqual(before)
})

it('drops what an earlier opening still brings', async () => {
  const { platform, store } = await planner()
  answer(platform, current, { subjects: [{ id: 1, name: 'Entwurf' }] }, { delay: 50 })
  const opening = store.switchTimeTableEntities({ toManagement: true, school_id: 3 })
  // Waits until the plan itself is asked for. Switching back sooner would only interrupt the
  // lookup of versions, and the late subject would never be put to the test.
  await expect.poll(() => platform.received.some(({ path }) => path === current)).toBe(true)
  await store.switchTimeTableEntities({ toManagement: false })
  // The interrupted opening may reject, which is no matter here; what counts is that Entwurf
  // didn't reach the tables.
  await opening.catch(() => {})
  expect(names()).toEqual([])
})

it('opens the planner of another school while that of the first still loads', async () => {
  const { platform, store } = await planner()
  // Keeps the first request for the plan unanswered until late() is called, while the second
  // opening gets Kunst from the rule below.
  const late = platform.hold(current)
  answer(platform, current, { subjects: [{ id: 1, name: 'Kunst' }] })
  const first = store.switchTimeTableEntities({ toManagement: true, school_id: 3 })
  await expect.poll(() => platform.received.some(({ path }) => path === current)).toBe(true)
  await store.switchTimeTableEntities({ toManagement: true, school_id: 5 })
  expect([names(), store.headers.school]).toEqual([['Kunst'], 5])
  late()
  // The second opening has aborted the signal of the first, so that one rejects. As it is no
  // longer the latest, its failure must leave the tables and the flag to the second.
  await expect(first).rejects.toThrow('canceled')
  expect(names()).toEqual(['Kunst'])
})

it('lists the projects of the school that was chosen last', async () => {
  const { platform } = await open(page, { as: 'ada' })
  const store = useTimetablePlannerStore()
  // Serves one request only, and late: the list of school 3 arrives after that of school 4. Its
  // number is 1 while the counter stands at 2, so it is returned to its caller but not shown.
  answer(platform, versions, [{ id: 'a', name: '2001 / 2002' }], { delay: 50, times: 1 })
  answer(platform, versions, [{ id: 'b', name: '2001 / 2002' }])
  await Promise.all([3, 4].map((school_id) => store.getTimetablePlannerVersion({ school_id })))
  expect(store.projects.map(({ id }) => id)).toEqual(['b'])
})

it('opens the newest project when nobody has planned this year, though old ones have no name', async () => {
  const { platform } = await open(page, { as: 'ada' })
  const store = useTimetablePlannerStore()
  // The newest stands in the middle, so taking simply the first or the last would fail. A null
  // name counts as an empty string, which is greater than no other name.
  answer(platform, versions, [
    { id: 'b', name: '2001 / 2002' },
    { id: 'c', name: '2002 / 2003' },
    { id: 'a', name: null },
  ])
  answer(platform, current, {})
  await store.initManagementTimetableProject({ school_id: 3 })
  expect(store.headers).toMatchObject({ 'version-uuid': 'c' })
})

it('makes a project for the school that staff administer', async () => {
  const { platform } = await open(page, { as: 'olga' })
  const store = useTimetablePlannerStore()
  const timetableMeta = timetable_meta.make({ id: 'next', school_id: 3 })
  await store.createTimetableProject({ timetableMeta })
  expect(store.projects.map(({ id }) => id)).toContain('next')
  // The school has to come from the project's own school_id, since no project was chosen before
  // and the headers of the planner can't supply it yet.
  expect(platform.received.find(({ method }) => method === 'POST')).toMatchObject({
    path: versions,
    headers: { school: '3' },
  })
})

it('can be opened again after a failure, and asks nothing without a school', async () => {
  const { platform, store } = await planner()
  // Fails once, then the next rule answers. The failure sets timetableFromPlanner back to null;
  // were it still true, the second call would take the plan as open and load nothing.
  platform.rules.push({ path: current, status: 500, times: 1 })
  answer(platform, current, { subjects: [{ id: 1, name: 'Mathematik' }] })
  await expect(store.switchTimeTableEntities({ toManagement: true, school_id: 3 })).rejects.toThrow()
  await store.switchTimeTableEntities({ toManagement: true, school_id: 3 })
  expect(names()).toEqual(['Mathematik'])

  store.chooseProject({ school_id: null, id: '' })
  platform.received = []
  // The check for a school comes before the first request, so the call rejects with nothing sent.
  await expect(store.loadManagementTimetableEntities()).rejects.toThrow('needs a school')
  expect(platform.received).toEqual([])
})

it('sends what has not arrived once more before it shows the plan again, whatever else is refused', async () => {
  const { platform, store } = await planner()
  answer(platform, current, {})
  await store.switchTimeTableEntities({ toManagement: true, school_id: 3 })
  const push = (entity: string) => `/timetables/editor/push/${entity}`
  // Subjects are refused each time, teachers fail once and then fall through to the rule of
  // planner(). Both changes stay owed, and opening the plan sends them again before it reads it.
  platform.rules.unshift({ path: push('subjects'), status: 422 }, { path: push('teachers'), status: 503, times: 1 })
  const refused = await subjects.createAndPush({ name: 'Physik' })
  const late = await teachers.createAndPush({ lastname: 'Vogt' })
  await store.switchTimeTableEntities({ toManagement: false })
  await store.switchTimeTableEntities({ toManagement: true, school_id: 3 })
  const asked = () => platform.received.map(({ path, body }) => [path, (body as { id?: string } | undefined)?.id])
  expect(asked().slice(-3)).toEqual([
    [push('subjects'), refused.id],
    [push('teachers'), late.id],
    [current, undefined],
  ])
  // the screen shows what the planner has: nothing is owed any more
  await store.loadManagementTimetableEntities()
  // Two first tries and two repeats make four. The plan that was read has replaced what was owed,
  // so loading it again pushes nothing, not even the refused subject.
  expect(asked().filter(([path]) => String(path).includes('push'))).toHaveLength(4)
})

it('sends changes in their order, and publishes after them', async () => {
  const { platform, store } = await planner()
  answer(platform, '/timetables/editor/publish', null)
  platform.rules.unshift({ path: '/timetables/editor/push/subjects', status: 500, delay: 50, times: 1 })
  store.chooseProject({ school_id: 3, id: 'v1' })
  platform.received = []
  const created = await subjects.createAndPush({ name: 'Physik' })
  // Not awaited, so that v2 is chosen while this change still waits behind the slow first push. It
  // must go out under v1, where it was made, and the publishing after it under v2.
  void subjects.updateAndPush({ ...created, name: 'Chemie' })
  store.chooseProject({ school_id: 3, id: 'v2' })
  await publishTimetable()
  const sent = platform.received.map(({ path, headers }) => [path.split('/').at(-1), headers['version-uuid']])
  expect(sent).toEqual([
    ['subjects', 'v1'],
    ['subjects', 'v1'],
    ['publish', 'v2'],
  ])
  expect(subjects.find(created.id)?.name).toBe('Chemie')
})

it('publishes nothing without a change that it shows', async () => {
  const { platform, store, sent } = await planner()
  const push = '/timetables/editor/push/subjects'
  answer(platform, '/timetables/editor/publish', null)
  // Two failures use up the first push and the repeat that publishing makes. The first publishing
  // therefore rejects without a request of its own; the second gets the subject through on the
  // third try and goes on.
  platform.rules.unshift({ path: push, status: 500, times: 2 })
  store.chooseProject({ school_id: 3, id: 'v1' })
  const created = await subjects.createAndPush({ name: 'Physik' })
  await expect(publishTimetable()).rejects.toThrow('500')
  expect(sent('POST', '/timetables/editor/publish')).toEqual([])
  await publishTimetable()
  expect(sent('POST', push).at(-1)).toMatchObject({ id: created.id, name: 'Physik' })
  expect(sent('POST', '/timetables/editor/publish')).toHaveLength(1)

  // nor anything that it does not show, such as settings that were refused and given up
  const settings = '/timetables/editor/push/timetable_meta'
  platform.rules.unshift({ path: settings, status: 500, times: 1 })
  // With waitForServer the caller learns of the failure and the change is given up, so the next
  // publishing doesn't send it again: one request in all.
  const refused = timetable_meta.createAndPush({ id: 'v1', calendar_view: true }, { waitForServer: true })
  await expect(refused).rejects.toThrow('500')
  await publishTimetable()
  expect(sent('POST', settings)).toHaveLength(1)

  // what may not be deleted is there again
  platform.rules.unshift({ path: '/timetables/editor/pop/subjects', status: 422, times: 1 })
  // A refusal with 422 gives false and restores the subject, whereas a 404 further down counts as
  // deleted and gives true. Neither leaves anything owed that would stop publishing.
  expect(await subjects.deleteAndPush(subjects.find(created.id)!)).toBe(false)
  expect(subjects.find(created.id)).toMatchObject({ name: 'Physik' })
  await publishTimetable()

  // what a colleague has deleted first is gone, and holds up nothing
  platform.rules.unshift({ path: '/timetables/editor/pop/subjects', status: 404 })
  expect(await subjects.deleteAndPush(created)).toBe(true)
  await publishTimetable()
})

it('links a lesson to those who take part, and tells the planner no more than that', async () => {
  const { sent } = await planner()
  const [a, b] = teachers.insert([{ id: 1 }, { id: 2 }])
  const lesson = { ...lessons.make({ id: 5, date: 1.7e9, dates: null }), teachers: [a!, b!], grades: [], bookables: [] }
  const created = await lessons.createAndPush(lesson)
  expect([created.dates, teachersOf(created).map(({ id }) => id)]).toEqual([[1.7e9], [1, 2]])
  // The links change at once, before the planner has answered, so the next line can read them
  // without waiting. The push comes later and has to be polled for.
  void lessons.updateAndPush({ ...lesson, teachers: [b!] })
  expect(teachersOf(created).map(({ id }) => id)).toEqual([2])
  await expect
    .poll(() => sent('POST', '/timetables/editor/push/lessons').at(1))
    .toMatchObject({
      teachers: [],
      teachers_pivot: [{ teacher_id: 2, lesson_id: 5 }],
      bookables_pivot: [],
    })
})

it.each(['Europe/Berlin', 'Europe/Athens', 'Asia/Tokyo', 'Europe/London', 'America/New_York'])(
  'keeps each day the day that it is at school, on a device in %s',
  async (zone) => {
    vi.stubEnv('TZ', zone)
    const { platform, store, sent } = await planner()
    // Midnight at school in winter, in seconds. On 1 March that is still 23:00 on 28 February in
    // London and 18:00 in New York, so reading it in the device's zone would show the wrong day.
    const midnight = (day: string) => Date.parse(`${day}T00:00+01:00`) / 1000
    const dates = ['2027-03-01', '2027-03-08'].map(midnight)
    answer(platform, current, {
      timetable_meta: [{ id: 'v1', begins_at: '2026-08-01', ends_at: '2027-07-14T22:00:00.000Z' }],
      holidays: [
        { id: 1, begins_at: midnight('2027-03-01'), ends_at: midnight('2027-03-06') - 60 },
        // of a school abroad
        { id: 2, begins_at: dayjs('2027-03-01').unix(), ends_at: dayjs('2027-03-05').unix() },
      ],
      lessons: [{ id: 1, course_id: 1, date: dates[0], dates }],
    })
    await store.switchTimeTableEntities({ toManagement: true, school_id: 3 })
    const year = timetable_meta.all()[0]!
    const lesson = lessons.all()[0]!
    const free = holidays.all().flatMap(({ begins_at, ends_at }) => [begins_at, ends_at])
    const shown = [year.begins_at, year.ends_at, ...[...free, ...lesson.dates!].map((day) => dayjs.unix(day))]
    expect(shown.map((day) => d.date_dayshort_monthshort(day)).join(' ')).toBe(
      '01.08. 15.07. 01.03. 05.03. 01.03. 05.03. 01.03. 08.03.',
    )

    const pushed = (entity: string) => sent('POST', `/timetables/editor/push/${entity}`).at(-1)
    await timetable_meta.updateAndPush(year)
    expect(pushed('timetable_meta')).toMatchObject({
      begins_at: '2026-07-31T22:00:00.000Z',
      ends_at: '2027-07-14T22:00:00.000Z',
    })
    await lessons.updateAndPush({ ...lesson, teachers: [], grades: [], bookables: [] })
    // The table holds days as the device counts them, yet the planner must get back the very
    // seconds it sent, or each save would move the lesson.
    expect(pushed('lessons')).toMatchObject({ date: dates[0], dates })
    const ends_at = dayjs('2027-03-04').unix()
    await holidays.updateAndPush({ ...holidays.find(1)!, ends_at })
    expect(pushed('holidays')).toMatchObject({ begins_at: dates[0], ends_at: midnight('2027-03-04') })
    // Only what is sent is converted; the table keeps the midnight of the device.
    expect(holidays.find(1)).toMatchObject({ ends_at })
  },
)

it('refuses a course that exists already', async () => {
  const { platform } = await planner()
  platform.received = []
  const course = { subject_id: 1, teachers_pivot: [{ teacher_id: 1, course_id: 0 }], grades_pivot: [] }
  await courses.createAndPush(course)
  await expect(courses.createAndPush(course)).rejects.toThrow('Course already exists')
  // Same subject and teacher, but with a grade it is another course. The refused one has left
  // nothing behind, so two remain.
  await courses.createAndPush({ ...course, grades_pivot: [{ grade_id: 7, course_id: 0 }] })
  expect(courses.all()).toHaveLength(2)
})
