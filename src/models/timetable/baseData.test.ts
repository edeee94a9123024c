/*
 * Checks the helpers around the base data of a timetable: periods, the range of a school year,
 * table cells and the texts of the file providers. The stored tables are filled directly, without
 * a platform.
 */
import { expect, it, onTestFinished } from 'vitest'
import { switchLocale } from '@/core/text/switchLocale'
import { dayjs } from '@/core/utils/dates'
import { baseDataTableFields } from './baseDataTableFields'
import { dateRangeBySuggestedSchoolYear, getDateRangeBySchoolYear, suggestSchoolYearRange } from './schoolYearRange'
import { teachers } from './teachers'
import { findTime, times } from './times'
import { timetableProviders } from './timetableProviders'

it('completes the times of a period, and finds the period of a lesson', () => {
  // The numbers move to the `time_` fields, `begins_at` itself becomes a date object, and the
  // shortcut is taken from the hour.
  const [first] = times.insert({ id: 1, hour: 1, begins_at: 1000, ends_at: 3000 })
  expect(first).toMatchObject({ shortcut: 1, time_begins_at: 1000, time_ends_at: 3000 })
  expect(first?.begins_at?.unix()).toBe(1000)
  times.insert({ id: 2, hour: 2, begins_at: 1500, ends_at: 2000 })
  // This span also lies inside period 1, but the period with equal times wins.
  expect(findTime({ time_begins_at: 1500, time_ends_at: 2000 })?.id).toBe(2)
  // No period has these times, so one that encloses them is taken; with `matchInside` off there is
  // none.
  expect(findTime({ time_begins_at: 1600, time_ends_at: 1700 })?.id).toBe(1)
  expect(findTime({ time_begins_at: 1600, time_ends_at: 1700 }, { matchInside: false })).toBeUndefined()
})

it('plans the coming school year from 20 June on', () => {
  const names = ['2024-06-19', '2024-06-21'].map((day) => suggestSchoolYearRange(dayjs(day)).name)
  expect(names).toEqual(['2023 / 2024', '2024 / 2025'])
})

it('lets a school year begin and end within the calendar years that it belongs to', () => {
  const range = {
    minDateBeginsAt: '2024-01-01 00:00:00',
    maxDateBeginsAt: '2024-12-31 23:59:59',
    minDateEndsAt: '2025-01-01 00:00:00',
    maxDateEndsAt: '2025-12-31 23:59:59',
  }
  const now = dayjs('2024-09-01')
  // Readable dates decide alone, so the 2031 given as the present changes nothing. The words in
  // the next call are no dates, and there the present decides.
  expect(getDateRangeBySchoolYear('2024-08-01', '2025-07-15', dayjs('2031-01-01'))).toEqual(range)
  expect(getDateRangeBySchoolYear('soon', 'later', now)).toEqual(range)
  expect(dateRangeBySuggestedSchoolYear(now)).toEqual(range)
  expect(getDateRangeBySchoolYear('2024-08-01', null)).toBe(undefined)
})

it('writes the data of a plan into table cells', () => {
  const shown = (kind: keyof typeof baseDataTableFields, key: string, value: unknown) =>
    baseDataTableFields[kind].find((column) => column.key === key)?.formatter?.(value as never)
  // The place in the list is the id: 1 and 2 share the shortcut B, and 5 has none.
  teachers.insert(['A', 'B', 'B', 'C', 'D', null].map((shortcut, id) => ({ id, shortcut })))
  const pivot = (...ids: number[]) => ids.map((teacher_id) => ({ teacher_id, course_id: 1 }))
  // Five teachers have four different shortcuts; three are shown, and the dots stand for D.
  expect(shown('course', 'teachers_pivot', pivot(0, 1, 2, 3, 4))).toBe('A, B, C ...')
  expect(shown('course', 'teachers_pivot', pivot(0, 1, 3))).toBe('A, B, C')
  expect(shown('course', 'teachers_pivot', pivot(0, 5))).toBe('A')
  expect(shown('time', 'type', 'BREAK')).toBe('Pause')
  expect(shown('time', 'is_hidden', true)).toBe('Unsichtbar')
  expect(shown('holiday', 'begins_at', dayjs('2024-08-01').unix())).toBe('01.08.24')
})

it('asks for files in the language that somebody has changed to', async () => {
  // Registered before the switch, so German comes back even if the test fails.
  onTestFinished(() => switchLocale('de'))
  await switchLocale('en')
  expect(timetableProviders['zovarur-6']?.interface?.().inputs).toMatchObject([{ title: 'Zovarur file' }])
})
