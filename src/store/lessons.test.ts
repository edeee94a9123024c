/*
 * Checks the lessons store against a simulated platform: which reply wins, what a change of owner
 * clears and what copies on the device may fill in. Rules pushed to `platform.rules` decide what a
 * path answers and how late, so an earlier request can finish last. The tests choose an owner,
 * load weeks and read the rows around 10 March 2027, a Wednesday. The owner has to come first,
 * since a load without one returns without asking.
 */
import { expect, it, vi } from 'vitest'
import type { LessonOfDay } from '@/api/replies/timetable'
import { storedPaths, storeReply } from '@/core/http/storage'
import { me_id } from '@/models/people/me'
import { users } from '@/models/people/users'
import { open } from '@tests/open'
import { useLessonsStore, type TimetableOwner } from './lessons'

const grade = (id: number): TimetableOwner => ({ entity: 'grades', id })
/**
 * Without the range of dates, so one rule answers whichever weeks are asked for.
 */
const addressOf = (id: number) => `/timetables/grades/${id}/timetable`
const lesson = (id: number, day: string, kind: string | null = null) =>
  ({ id, begins_at: Date.parse(`${day}T08:00:00+01:00`) / 1000, kind, meta: {} }) as LessonOfDay
const body = (...lessons: LessonOfDay[]) => ({ data: { lessons, last_updated_at: '2027-03-09 07:00:00' }, meta: {} })
/**
 * Three whole weeks with the Mondays 1, 8 and 15 March, just those that `around('2027-03-10')`
 * reads.
 */
const weeks = { begins_at: '2027-03-01', ends_at: '2027-03-21' }

async function start() {
  const { platform } = await open(() => null, { as: 'anna' })
  const lessons = useLessonsStore()
  return {
    platform,
    lessons,
    // A kind takes the place of the number, so lesson 2 reads 'CANCLED' once it has that kind.
    shown: () => lessons.around('2027-03-10').map(({ lesson_id, kind }) => kind ?? lesson_id),
  }
}

it('never shows the lessons of one class under the name of another', async () => {
  const { platform, lessons, shown } = await start()
  platform.rules.push({ path: addressOf(1), status: 200, delay: 100, body: body(lesson(1, '2027-03-08')) })
  platform.rules.push({ path: addressOf(2), status: 200, body: body(lesson(2, '2027-03-08')) })
  lessons.choose(grade(1))
  // Not awaited, so that class 2 is chosen while this request is under way. `load` remembers the
  // owner it began with and does not hold a reply that comes after a change.
  const late = lessons.load(weeks)
  lessons.choose(grade(2))
  await lessons.load(weeks)
  await late
  expect(shown()).toEqual([2])

  // `choose` empties the weeks before the request begins, so the failure leaves nothing of class 2
  // behind.
  platform.rules.push({ path: addressOf(3), status: 500 })
  lessons.choose(grade(3))
  await expect(lessons.load(weeks)).rejects.toThrow()
  // nor under the date of another
  expect([shown(), lessons.substitutionChangeTime]).toEqual([[], null])
})

it('marks who has been replaced also when it is known only after the lessons which teacher it is', async () => {
  const { platform, lessons } = await start()
  const teacher = (id: number) => ({ id, shortcut: `T${id}`, meta: {} })
  const planned = { ...lesson(1, '2027-03-09'), teachers: [teacher(4)] } as LessonOfDay
  // Teacher 5 gives the lesson now; teacher 4 is found only in the planned lesson it refers to.
  const changed = { ...planned, kind: 'SUBSTITUTION', teachers: [teacher(5)], referenced_target_lessons: [planned] }
  platform.rules.push({ path: '/timetables/users/99/timetable', status: 200, body: body(changed as LessonOfDay) })
  lessons.choose({ entity: 'users', id: 99 })
  await lessons.load(weeks)
  const missing = () => lessons.around('2027-03-10')[0]?.displayEntities.selectedEntityMissing?.entity.id
  expect(missing()).toBeUndefined()
  // Links user 99 to teacher 4. Nothing is loaded again: the changed selection makes the store
  // place the same lessons anew.
  users.insertOrUpdate({ id: 99, shortcut_id: 4 })
  expect(missing()).toBe(4)
})

it('takes the latest reply for the truth about its weeks, and keeps the others', async () => {
  const { platform, lessons, shown } = await start()
  lessons.choose(grade(1))
  platform.rules.push({
    path: addressOf(1),
    status: 200,
    body: body(lesson(1, '2027-03-02'), lesson(2, '2027-03-09'), lesson(3, '2027-03-10')),
  })
  await lessons.load(weeks)
  // The week of 17 March is held, but its neighbour from 22 March was not asked for, so `isLoaded`
  // says false.
  expect([shown(), lessons.isLoaded('2027-03-10'), lessons.isLoaded('2027-03-17')]).toEqual([[1, 2, 3], true, false])

  platform.rules.length = 0
  platform.rules.push({ path: addressOf(1), status: 200, body: body(lesson(2, '2027-03-09', 'CANCLED')) })
  // Brings the weeks of 8, 15 and 22 March. The week of 8 March is replaced whole, so lesson 3 is
  // gone, while lesson 1 stays in the week of 1 March, which this request does not cover.
  await lessons.load({ begins_at: '2027-03-08', ends_at: '2027-03-28' })
  expect([shown(), lessons.isLoaded('2027-03-17')]).toEqual([[1, 'CANCLED'], true])
})

it('shows the lessons again after a long way through other weeks', async () => {
  const { lessons } = await start()
  lessons.choose({ entity: 'users', id: me_id.value! })
  await lessons.load(weeks)
  const before = lessons.around('2027-03-10')
  // At least 51 weeks on, and the store forgets whatever is 25 or more weeks away from the latest
  // reply.
  await lessons.load({ begins_at: '2028-03-06', ends_at: '2028-03-26' })
  expect([before.length > 0, lessons.isHeld('2027-03-10')]).toEqual([true, false])
  await lessons.load(weeks)
  expect(lessons.around('2027-03-10')).toEqual(before)
})

it('gives the same rows as long as nothing has changed', async () => {
  const { platform, lessons } = await start()
  lessons.choose(grade(1))
  platform.rules.push({ path: addressOf(1), status: 200, body: body(lesson(1, '2027-03-09')) })
  await lessons.load(weeks)
  const [before] = lessons.around('2027-03-10')
  await lessons.load(weeks)
  // Identity, not equality: an equal reply keeps the held array of lessons, and the placed rows
  // are remembered by that array.
  expect(lessons.around('2027-03-10')[0]).toBe(before)
})

it('shows what the device has of a week and those beside it, until the network answers', async () => {
  const { platform, lessons, shown } = await start()
  const old = 'timetables/grades/7/timetable?begins_at=2024-03-04&ends_at=2024-03-10'
  // Stored before the first load, because that is the one which deletes old copies.
  await storeReply(old, body(lesson(5, '2024-03-05')))
  platform.rules.push({
    path: addressOf(1),
    status: 200,
    body: body(lesson(1, '2027-03-04'), lesson(2, '2027-03-09'), lesson(3, '2027-03-16')),
  })
  lessons.choose(grade(1))
  await lessons.load(weeks)
  // what nobody can look for any more makes room
  await vi.waitFor(async () => expect(await storedPaths(old)).toEqual([]))

  // The copies of class 1 must not turn up for class 11, whose address begins alike.
  lessons.choose(grade(11))
  await lessons.fillAround('2027-03-10')
  expect(shown()).toEqual([])
  lessons.choose(grade(1))
  await lessons.fillAround('2027-03-10')
  // Copies from the device are held as request 0, so they are shown but do not count as loaded.
  expect([shown(), lessons.isLoaded('2027-03-10')]).toEqual([[1, 2, 3], false])
  expect([lessons.changeOf('2027-03-10'), lessons.changeOf('2027-05-12')]).toEqual(['2027-03-09 07:00:00', undefined])

  platform.rules.length = 0
  platform.rules.push({ path: addressOf(1), status: 200, body: body(lesson(2, '2027-03-09', 'CANCLED')) })
  // The reply covers all three weeks and has one lesson, so the copies of lessons 1 and 3 give way
  // to empty weeks.
  await lessons.load(weeks)
  expect(shown()).toEqual(['CANCLED'])
})

it('keeps the latest of two replies on the device, and the date of each week', async () => {
  const { platform, lessons, shown } = await start()
  const changed = (...own: LessonOfDay[]) => ({
    data: { lessons: own, last_updated_at: '2027-03-10 09:00:00' },
    meta: {},
  })
  lessons.choose(grade(1))
  platform.rules.push({ path: addressOf(1), status: 200, delay: 100, times: 1, body: body(lesson(2, '2027-03-09')) })
  const late = lessons.load(weeks)
  platform.rules.push({ path: addressOf(1), status: 200, body: changed(lesson(2, '2027-03-09', 'CANCLED')) })
  // Request 2 answers before request 1. The late reply then fills the weeks of 1 and 15 March but
  // leaves that of 8 March alone, on the screen and on the device.
  await lessons.load({ begins_at: '2027-03-08', ends_at: '2027-03-14' })
  await late
  expect(shown()).toEqual(['CANCLED'])

  // Going to another class and back empties the memory, so what follows comes from the device.
  lessons.choose(grade(2))
  lessons.choose(grade(1))
  await lessons.fillAround('2027-03-10')
  expect(shown()).toEqual(['CANCLED'])
  expect(['2027-03-03', '2027-03-10'].map(lessons.changeOf)).toEqual(['2027-03-09 07:00:00', '2027-03-10 09:00:00'])
})
