/*
 * Checks the seeds as they come out at fixed moments. Since the seed modules read the clock while
 * they load, each test sets the date first and only then imports them, through seedsAt, with the
 * module cache emptied beforehand. The import above the tests brings types alone and so loads no
 * seed too early. The moments carry no offset and are read in the local time zone of the run. What
 * is checked are the edge of the school year, the number and places of lessons, the hours of
 * events, and the places that presets refer to.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { SeedLesson, TimetableSeed, UserSet } from '@/api/sampleSchool'

// Without this, a second import would hand back the modules of the test before, with its moment
// still in them.
beforeEach(() => void vi.resetModules())
afterEach(() => void vi.useRealTimers())

/** The seeds as they are when a page opens at this moment. */
async function seedsAt(moment: string) {
  // Has to come before the imports. Only Date is faked, so real timers go on working for whatever
  // waits while the modules load.
  vi.useFakeTimers({ now: new Date(moment), toFake: ['Date'] })
  // The modules loaded here share one instance of schoolYears, and with it one moment.
  const [years, complex, whole, small, schools, events, options, { presets }] = await Promise.all([
    import('./schoolYears'),
    import('./complexTimetable'),
    import('./wholeSampleTimetable'),
    import('./smallTimetables'),
    import('./sampleSchools'),
    import('./calendarEvents'),
    import('./schoolOptions'),
    import('./schoolPresets'),
  ])
  // Laid flat into one object, so a name exported by two modules would be taken from the later
  // one.
  return { ...years, ...complex, ...whole, ...small, ...schools, ...events, ...options, presets }
}

/**
 * Lessons may be a list or a record by name, and Object.values reads both in their order. A course
 * that doesn't exist throws and so fails the test.
 */
const lessonsOf = ({ courses = {} }: TimetableSeed, course: string): SeedLesson[] =>
  Object.values(courses[course]!.lessons)

// Midnight itself is not after 20 June, so it still gives 2024 as the first year; one second later
// it is 2025.
it.each([
  ['2025-06-20T00:00:00', '2024-2025', '2023-2024'],
  ['2025-06-20T00:00:01', '2025-2026', '2024-2025'],
])('counts the school years from 20 June on: %s', async (moment, current, previous) => {
  const seeds = await seedsAt(moment)
  expect([seeds.seedCurrentSchoolYear.key, seeds.seedPreviousSchoolYear.key]).toEqual([current, previous])
})

// The school year lasts from 1 June 2024 to 1 September 2025. Place 64 in course4 lies 64 weeks,
// or 448 days, after Monday 3 June 2024, which is 25 August 2025.
it('has one lesson a week for a whole school year, and changes in the days around', async () => {
  // a Wednesday
  const { complexTimetableSeed: complex } = await seedsAt('2024-11-13T10:00:00')
  const all = Object.keys(complex.courses!).flatMap((course) => lessonsOf(complex, course))
  // Lessons that carry a kind are counted too, as they sit in the same lists.
  expect(all).toHaveLength(4554)
  const changes = (course: string) =>
    lessonsOf(complex, course)
      .filter(({ kind }) => kind)
      .map(({ date, time_begins_at, kind }) => [date, time_begins_at, kind])
  expect(changes('course2')).toEqual([['2024-11-13', 31200, 'CANCLED']])
  // Times occur in two forms, and both are pinned: 38400 seconds are 10:40, while the additional
  // lesson has its time as text.
  expect(changes('course3')).toEqual([
    ['2024-11-14', 38400, 'CANCLED'],
    ['2024-11-15', '1970-01-01 09:30:00', 'ADDITIONAL'],
  ])
  // The order is that of the list, not of the day: 41400 is 11:30 and stands before 38400, which
  // is 10:40.
  expect(changes('course4')).toEqual([
    ['2024-11-13', 41400, 'TEACHER_MISSING'],
    ['2024-11-13', 38400, 'ADDITIONAL'],
  ])
  // From Wednesday on, leaving out the weekend.
  expect(changes('course11').map(([date]) => date)).toEqual(['2024-11-13', '2024-11-14', '2024-11-15', '2024-11-18'])
  // Monday's first series begins in the week after that of 1 June
  expect([0, 64].map((index) => lessonsOf(complex, 'course4')[index]!.date)).toEqual(['2024-06-03', '2025-08-25'])
  expect(complex.times!.map(({ name, begins_at }) => [name, begins_at]).slice(0, 5)).toEqual([
    [1, 24600],
    [2, 27600],
    [3, 30600],
    ['-', 33300],
    [4, 34800],
  ])
})

it('fills each lesson of the week once, for both classes', async () => {
  const { wholeSampleTimetableSeed: whole } = await seedsAt('2024-11-13T10:00:00')
  for (const grade of ['5a', '6a']) {
    // The prefix keeps course3Substitution out of the count.
    const places = Object.keys(whole.courses!)
      .filter((course) => course.startsWith(`course${grade}`))
      .flatMap((course) => lessonsOf(whole, course).map(({ day, time_begins_at }) => `${day} ${time_begins_at}`))
    // The length finds missing or surplus lessons, the set finds two at the same day and time.
    expect([places.length, new Set(places).size]).toEqual([30, 30])
  }
  const cancelled = (course: string) => lessonsOf(whole, course).filter(({ kind }) => kind === 'CANCLED').length
  expect([cancelled('course5a2'), cancelled('course6a2')]).toEqual([2, 0])
  expect(lessonsOf(whole, 'course6a12').map(({ day }) => day)).toEqual([4, 4])
  expect(whole.courses!['course3Substitution']!.lessons).toMatchObject([{ old_date: '2024-11-19', date: '2024-11-21' }])
})

// The moment is a Sunday evening, which still belongs to the week of Monday 11 March.
// ClassTripFuture lies nine weeks after ClassTrip: it keeps 10:00 while the offset goes from
// +01:00 to +02:00, where adding plain hours would give 11:00.
it('keeps the hour of events in other weeks, also across a change of the clocks', async () => {
  const { sampleCalendarEvents: events } = await seedsAt('2024-03-17T22:00:00')
  expect(events).toHaveLength(62)
  const times = (name: string) => {
    const { begins_at, ends_at } = events.find(({ details }) => details.name === name)!.details
    return [begins_at, ends_at]
  }
  expect(times('ClassTrip')).toEqual(['2024-03-15T10:00:00+01:00', '2024-03-18T15:00:00+01:00'])
  expect(times('ClassTripFuture')).toEqual(['2024-05-17T10:00:00+02:00', '2024-05-20T15:00:00+02:00'])
  expect(times('AllDayEventPast')).toEqual(['2024-02-14T00:00:00+01:00', '2024-02-14T23:59:59+01:00'])
  expect(times('SchoolHolidayFuture')).toEqual(['2024-04-01T00:00:00+02:00', '2024-04-12T23:59:59+02:00'])
})

it('begins every set of users with the administrator, and has the presets choose what there is', async () => {
  const seeds = await seedsAt('2024-11-13T10:00:00')
  // Sets are records or lists; Object.values below treats them alike.
  const sets: UserSet[] = [
    ...Object.values(seeds.sampleSchools).map(({ users }) => users),
    ...seeds.userOptions.map(({ value }) => value),
  ]
  for (const users of sets) expect(Object.values(users)[0]!.departments).toEqual(['ADMIN', 'TEACHER'])
  expect(Object.keys(seeds.sampleSchools)).toHaveLength(20)
  expect(Object.keys(seeds.sampleSchools['ClassbookSchool']!.users)).toHaveLength(27)
  expect(seeds.userOptions[4]!.value).toHaveLength(36)

  // Follows the places to captions, so that a shifted list shows up as a wrong name and a place
  // outside it throws.
  const chosen = (title: string) => {
    const { users, timetable, provider } = seeds.presets.find((preset) => preset.title === title)!
    return [seeds.userOptions[users], seeds.timetableOptions[timetable], seeds.providerOptions[provider]].map(
      (option) => option!.caption,
    )
  }
  expect(chosen('KitaSchoolYearChanged')).toEqual(['Kita User', 'Full Edge cases', 'Kivo-Planner'])
  expect(chosen('WebVirmoSchool')).toEqual(['WebVirmo Users', 'Empty', 'WebVirmo'])
})
