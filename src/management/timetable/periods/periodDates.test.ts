/*
 * Checks the pure functions that pick, hide and cut school periods, against two neighbouring
 * periods, one for autumn and one for spring. What depends on the present moment gets a fixed
 * clock first, while the hiding of past periods is handed its day as a number. Overlaps and ends
 * that come too early are checked together, since one list can fail either way. The last test
 * follows a new period through the cases of cutting, replacing and leaving alone the one before
 * it.
 */
import { afterEach, expect, it, vi } from 'vitest'
import type { Period } from '@/api/replies/periods'
import { getActivePeriod, isPeriodEndBeforeStart, isPeriodOverlapping, withNewPeriod, withoutPast } from './periodDates'

/**
 * Only `Date` is faked, so real timers go on running. It must be called before the function under
 * test, which reads the clock itself.
 */
const at = (time: string) => vi.useFakeTimers({ now: new Date(time), toFake: ['Date'] })
afterEach(() => vi.useRealTimers())

/**
 * Both moments are midnight, so a period ends as its last day begins. With the same day twice it
 * has no length at all.
 */
const period = (begin: string, end: string, rest: Partial<Period> = {}): Period => ({
  begins_at: `${begin} 00:00:00`,
  ends_at: `${end} 00:00:00`,
  meta: {},
  ...rest,
})
const autumn = period('2023-08-01', '2024-01-31', { id: 1, upload_group_id: 11 })
const spring = period('2024-02-01', '2024-07-31', { id: 2, upload_group_id: 12 })

// The first row is 23 hours after the end of autumn, and autumn still holds, because whole days
// are compared.
it.each([
  ['2024-01-31 23:00', 1],
  ['2024-02-01 00:00', 2],
  ['2024-07-31 09:00', 2],
  ['2024-08-01 00:00', undefined],
])('knows which period holds at %s', (now, id) => {
  at(now)
  expect(getActivePeriod([autumn, spring])?.id).toBe(id)
})

it.each<[string, Period[], isOverlapping: boolean, endsEarly: boolean]>([
  ['neighbours', [autumn, spring], false, false],
  ['a shared moment', [period('2023-08-01', '2024-02-01'), spring], true, false],
  ['one that is deleted', [period('2023-08-01', '2024-02-01', { deleted_at: 'now' }), spring], false, false],
  ['one alone that ends as it begins', [period('2024-02-01', '2024-02-01')], false, true],
])('finds what is wrong with %s', (_, periods, isOverlapping, endsEarly) => {
  expect([isPeriodOverlapping(periods), isPeriodEndBeforeStart(periods)]).toEqual([isOverlapping, endsEarly])
})

it('hides past periods unless there are no others, and none that somebody has just ended', () => {
  // Months count from zero, so this is the first of February, a day after autumn has ended.
  const today = new Date(2024, 1, 1).getTime()
  const saved = [autumn, spring]
  const ended = { ...spring, ends_at: autumn.ends_at }
  expect(withoutPast(saved, saved, today)).toEqual([spring])
  // The edited copy ends on 31 January, but the saved period with id 2 lasts until July, so it
  // stays in view.
  expect(withoutPast([autumn, ended], saved, today)).toEqual([ended])
  expect(withoutPast([autumn], [autumn], today)).toEqual([autumn])
})

it('ends the latest period the day before a new one, with the timetable that it was saved with', () => {
  at('2024-03-10 12:00')
  const added = period('2024-03-10', '2024-07-31', { upload_group_id: 13 })
  const changed = { ...spring, upload_group_id: 99 }
  const later = period('2024-05-01', '2024-07-31', { id: 3 })
  const ends = (periods: Period[]) =>
    withNewPeriod(periods, [autumn, spring], added).map(({ id, ends_at, upload_group_id }) => [
      id,
      ends_at.slice(0, 10),
      upload_group_id,
    ])
  // Spring ends on 9 March, a day before the new period, and its timetable is 12 as saved, not the
  // 99 chosen since.
  const cut = [
    [1, '2024-01-31', 11],
    [2, '2024-03-09', 12],
    [undefined, '2024-07-31', 13],
  ]
  expect(ends([autumn, changed])).toEqual(cut)
  // an earlier suggestion gives way
  expect(ends([autumn, changed, period('2024-04-01', '2024-07-31')])).toEqual(cut)
  // what is deleted needs no end
  expect(ends([autumn, { ...later, deleted_at: 'now' }, changed])[2]).toEqual([2, '2024-03-09', 12])
  // a second timetable on the same day
  const today = period('2024-03-10', '2024-07-31', { id: 4 })
  // The period with id 4 begins on the same day as the new one, so it is marked as deleted and
  // drops out here.
  const left = withNewPeriod([autumn, today], [autumn, today], added).filter(({ deleted_at }) => !deleted_at)
  expect([left, isPeriodEndBeforeStart(left)]).toEqual([[autumn, added], false])
  // and one on the next day
  const yesterday = period('2024-03-09', '2024-07-31', { id: 5 })
  const neighbours = withNewPeriod([autumn, yesterday], [autumn, yesterday], added)
  // The day before is the very day on which this one began, so it lasts until the last second
  // instead of midnight.
  expect(neighbours[1]?.ends_at).toBe('2024-03-09 23:59:59')
  expect([isPeriodEndBeforeStart(neighbours), isPeriodOverlapping(neighbours)]).toEqual([false, false])
  // with one still to come, nobody knows which should give way
  expect(ends([autumn, changed, later])[1]).toEqual([2, '2024-07-31', 99])
})
