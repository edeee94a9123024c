/*
 * Checks that getTimetableChange asks with OPTIONS first and fetches courses only on need or
 * demand.
 */
import { expect, it } from 'vitest'
import { courses } from '@/models/timetable/courses'
import { open } from '@tests/open'
import { useTimetableStore } from './timetable'

it('loads courses to choose from only when somebody must choose, or when asked to', async () => {
  const { platform } = await open(() => null, { as: 'ben' })
  const path = '/timetables/users/8/available'
  const body = { status: 'SUCCESS', data: { courses: { 4: { id: 4, name: 'Chor' } } }, meta: {} }
  platform.rules.push({ path, status: 200, body })
  const timetable = useTimetableStore()
  // The answer has no need-change header, which counts as 0, so no GET follows.
  expect(await timetable.getTimetableChange({ userId: 8 })).toBe(false)
  expect(platform.received.map(({ method }) => method).at(-1)).toBe('OPTIONS')
  expect(await timetable.getTimetableChange({ userId: 8, overwrite: true })).toBe(true)
  // The object key '4' becomes the number 4, and the course itself goes into the shared table.
  expect([timetable.availableCourses, courses.find(4)?.name]).toEqual([[4], 'Chor'])
})
