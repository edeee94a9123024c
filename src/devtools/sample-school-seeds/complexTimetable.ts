/*
 * Spells out a large timetable as single dated lessons over the current school year, some of them
 * cancelled, moved or additional. `weekly` splits a short text into days and times and hands each
 * to `weeklyLessonSeries`, which dates one lesson per week and lays a change over the one with the
 * same date. `courses` collects the results, and the exported seed adds the times, subjects,
 * grades, rooms and teachers that they refer to. All dates are fixed as the module loads.
 */
import type { SeedLesson, TimetableSeed } from '@/api/sampleSchool'
import { dayjs } from '@/core/utils/dates'
import { seedCurrentSchoolYear as current, dateText, inFirstYear, thisWeek, today } from './schoolYears'
import { DAY } from './smallTimetables'
import {
  asSeconds,
  asText,
  courseOf,
  gradesOf,
  lessonAt,
  roomsOf,
  slotsOf,
  spansOf,
  subjectsOf,
  teachersOf,
  yearOf,
} from './timetableParts'

const schoolYearBegins = dayjs(current.begins_at)
/**
 * Only whole weeks count: 52 weeks and some days give 52.
 */
const weeksOfSchoolYear = dayjs(current.ends_at).diff(schoolYearBegins, 'week')

/**
 * The date picks the lesson to change; the other fields given replace the lesson's own.
 */
type Change = Partial<SeedLesson> & { date: string }

/**
 * One lesson for each week of the school year, on the same day of the week. On the date of a change it is what the change
 * says.
 */
export function weeklyLessonSeries(weekday: number, slot: SeedLesson, changes: Change[] = []): SeedLesson[] {
  // A change whose date is none of the series' dates matches nothing and is dropped without an
  // error, so its weekday has to fit the series.
  return Array.from({ length: weeksOfSchoolYear }, (_, index) => {
    // `index + 1` starts in the week after the one in which the school year begins, so that no
    // lesson lies before its first day. If the year begins on a Thursday, the first Monday lesson
    // is four days later.
    const date = dateText(schoolYearBegins.add(index + 1, 'week').isoWeekday(weekday))
    return { ...slot, date, ...changes.find((change) => change.date === date) }
  })
}

/**
 * The place plus one is the ISO weekday, so 'Wed' at place 2 gives 3. A misspelt day would give 0
 * rather than an error.
 */
const WEEKDAYS = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri']

/** Series such as "Mon 1" for the first lesson, or "Wed 10:15-10:40". The changes belong to the one that they name. */
const weekly = (series: string, changes: Record<string, Change> = {}): SeedLesson[] =>
  series.split(', ').flatMap((one) => {
    const [day = '', time = ''] = one.split(' ')
    // A hyphen marks a span of its own; otherwise the number counts the lessons of `DAY` from 1,
    // so 'Mon 1' takes `DAY[0]`.
    const span = time.includes('-') ? spansOf(time)[0]! : DAY[Number(time) - 1]!
    // The key has to repeat its part of the series letter by letter, as in 'Wed 10:15-10:40', or
    // the change is ignored.
    const change = changes[one]
    // Without a change this passes undefined, for which the parameter's empty list steps in.
    return weeklyLessonSeries(WEEKDAYS.indexOf(day) + 1, lessonAt(span, asSeconds), change && [change])
  })

const cancelled = 'the lesson had been cancelled'
const additional = 'additional lesson comment'
const missing = 'teacher is missing from lesson'
const meta = { displayname_kind: 'Entfall' }
/**
 * Counts lessons from 1, as the series texts do.
 */
const at = (lesson: number) => lessonAt(DAY[lesson - 1]!, asSeconds)
const cancelledOn = (date: string): Change => ({ date, kind: 'CANCELED', comment: cancelled })

/** The same lesson twice, of which the second is cancelled once. */
const doubled = (series: string, date: string) => [
  ...weekly(series),
  ...weekly(series, { [series]: cancelledOn(date) }),
]

/**
 * Changes come in two ways: one given to `weekly` overwrites a lesson of the series, while an
 * extra lesson stands in the list by itself with its own date. The courses hold 70 weekly series
 * in all, so each further week of the school year adds 70 lessons.
 */
const courses: TimetableSeed['courses'] = {
  course1: courseOf('5a 6a 7a;AR JLP;D101 B81 E200', {
    subject: 'SP',
    lessons: weekly('Mon 07:50-11:25, Tue 2, Wed 3, Thu 4, Fri 5, Fri 6, Fri 7'),
  }),
  course1Substitution: courseOf('5a 6a;JMK;C671', {
    subject: 'MAT',
    lessons: [{ ...at(1), date: inFirstYear('08-02'), kind: 'SUBSTITUTION', comment: cancelled }],
  }),
  course2: courseOf('5a;JMK MS;A905', {
    subject: 'LIT',
    lessons: weekly('Mon 5, Tue 1, Tue 7, Wed 2, Thu 3, Thu 6, Fri 4', {
      'Wed 2': { date: today, kind: 'CANCLED', comment: cancelled, meta },
    }),
  }),
  course3: courseOf('5a 7a 9a;JLP MKU;B81 E201 P109', {
    subject: 'REL',
    lessons: [
      ...weekly('Thu 1, Mon 2, Thu 4, Mon 5, Tue 6, Wed 7', {
        'Thu 4': { date: dateText(thisWeek(0, 3)), kind: 'CANCLED', comment: additional, meta },
      }),
      {
        day: 5,
        ...lessonAt(['09:30', '10:15'], asText),
        date: dateText(thisWeek(0, 4)),
        kind: 'ADDITIONAL',
        comment: additional,
      },
    ],
  }),
  course3Substitution: courseOf('5a;JLP;B81', {
    subject: 'REL',
    lessons: [{ day: 3, ...at(2), date: dateText(thisWeek(1, 2)), kind: 'MOVED_TO' }],
  }),
  course4: courseOf('5a;MK;C671', {
    subject: 'CH',
    lessons: [
      ...weekly('Mon 1, Mon 3, Mon 7, Tue 2, Wed 5, Wed 6', {
        'Wed 5': { date: today, kind: 'TEACHER_MISSING', comment: missing },
      }),
      { ...at(4), date: today, kind: 'ADDITIONAL', comment: additional },
    ],
  }),
  course5: courseOf('5a 9a 10a;AJD JLP MK;E200 B81 C671', {
    subject: 'ART',
    lessons: weekly('Mon 1, Tue 2, Wed 10:15-10:40, Thu 4, Fri 5, Fri 6, Fri 7'),
  }),
  course6: courseOf('5a;MS;B81', { subject: 'EN', lessons: weekly('Mon 6, Tue 3, Tue 4, Tue 7, Thu 2, Thu 5, Fri 1') }),
  course7: courseOf('5a;AR;D101', {
    subject: 'BL',
    lessons: weekly('Mon 3, Mon 6, Tue 5, Wed 1, Thu 4, Fri 2, Fri 7'),
  }),
  course8: courseOf('5a;AR;D101', { subject: 'MAT', lessons: weekly('Tue 2, Wed 1') }),
  course9: courseOf('5a;AR;D101', { subject: 'GE', lessons: weekly('Thu 7, Fri 12:58-13:20') }),
  course10: courseOf('5a;AR;D101', {
    name: 'C2.2',
    lessons: weekly('Mon 6, Tue 2, Tue 5, Wed 1, Wed 3, Wed 4, Thu 7'),
  }),
  course11: courseOf('9a;AR;D101', {
    name: 'C2.2',
    lessons: [
      ...weekly('Mon 1, Mon 09:50-10:35, Tue 2, Tue 09:40-10:25', {
        'Mon 09:50-10:35': cancelledOn(inFirstYear('07-31')),
        'Tue 09:40-10:25': cancelledOn(inFirstYear('08-01')),
      }),
      ...doubled('Wed 2', dateText(thisWeek(0, 2))),
      ...doubled('Thu 2', dateText(thisWeek(0, 3))),
      ...doubled('Fri 2', dateText(thisWeek(0, 4))),
      ...doubled('Mon 2', dateText(thisWeek(1))),
    ],
  }),
}

/**
 * The slots are in seconds, so 3600 is one hour. Only the `times` of the timetable move; the
 * lessons above are built from `DAY` itself and keep its hours.
 */
const anHourEarlier = slotsOf(DAY, asSeconds).map((slot) => ({
  ...slot,
  begins_at: Number(slot.begins_at) - 3600,
  ends_at: Number(slot.ends_at) - 3600,
}))

/** 4,550 single lessons, and changes around the present day. */
export const complexTimetableSeed: TimetableSeed = {
  times: anHourEarlier,
  subjects: subjectsOf(
    'MAT Mathe red, LIT Literatur blue, REL Religion pink, CH Chemie green, SP Sport yellow, EN Englisch brown, ' +
      'ART Kunst purple, BL Biologie orange, GE Geschichte indigo',
  ),
  schoolyears: yearOf(current, { named: false }),
  grades: gradesOf('5a 6a 7a 9a 10a'),
  bookables: roomsOf('A905 B81 C671 D101 D201 E200'),
  teachers: teachersOf('AR AJD JLP JMK MK MS'),
  courses,
}
