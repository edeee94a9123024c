/*
 * Spells out the smaller timetables as constants, mostly from short strings that the helpers of
 * timetableParts turn into records by key. The school years come from schoolYears and are fixed on
 * loading, so the seeds move along with the date on which they are used. Each seed marks exactly
 * one year as active, and that is what tells a school before the change of years from one after
 * it. Where old and new entries meet in one record their keys must differ, since the later spread
 * would replace the earlier entry.
 */
import type { TimetableSeed } from '@/api/sampleSchool'
import { seedCurrentSchoolYear as current, seedPreviousSchoolYear as previous } from './schoolYears'
import {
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

/** The seven lessons of a day that most of these schools have. */
export const DAY = spansOf('07:50-08:35 08:40-09:25 09:30-10:15 10:40-11:25 11:30-12:12 12:15-12:55 13:25-14:10')
/**
 * Gives the records MAT and ART. Spaces separate shortcut, name and colour, so a name of two words
 * would push its second word into the colour.
 */
const mathsAndArt = subjectsOf('MAT Mathe red, ART Kunst purple')

/**
 * The three lessons lie five minutes apart, so slotsOf adds no break; the first one of DAY comes
 * after 10:15. The course names no room and gets an empty list of bookables.
 */
export const smallTimetableSeed: TimetableSeed = {
  times: slotsOf(DAY.slice(0, 3)),
  subjects: mathsAndArt,
  schoolyears: yearOf(current),
  grades: gradesOf('5a 5b', current),
  teachers: teachersOf('AR JK SJ', current),
  courses: { course1: courseOf('5a;AR', { subject: 'MAT', lessons: [{ day: 1, ...lessonAt(DAY[0]!) }] }) },
}

/**
 * Does without times and subjects: the course has a name instead of a subject, and its lesson
 * brings hours that are not in DAY.
 */
export const basicTimetableSeed: TimetableSeed = {
  schoolyears: yearOf(current),
  grades: gradesOf('5a 5b', current),
  teachers: teachersOf('AR JK SJ', current),
  courses: { course1: courseOf('5a;AR', { name: 'Ma', lessons: [{ day: 1, ...lessonAt(['08:00', '08:55']) }] }) },
}

/**
 * Pairs for Object.fromEntries, such as 'lesson-3-MAT' with day 3 from 07:50 to 08:35. The art
 * lessons take the second span, so they don't meet these on days 1 and 7.
 */
const dailyLessons = [1, 2, 3, 4, 5, 6, 7].map((day) => [`lesson-${day}-MAT`, { day, ...lessonAt(DAY[0]!) }] as const)
/**
 * One class, two teachers and three rooms, each of which has to be a key in the seed below.
 */
const crew = '5a;AR JLP;D101 B81 E200'

/** The only one with lessons at weekends. */
export const sevenDaysWeekTimetableSeed: TimetableSeed = {
  times: slotsOf(DAY.slice(0, 2)),
  subjects: mathsAndArt,
  schoolyears: yearOf(current, { named: false }),
  grades: gradesOf('5a'),
  bookables: roomsOf('A905 B81 C671 D101 D201 E200'),
  teachers: teachersOf('AR AJD JLP JMK MK MS'),
  courses: {
    course1: courseOf(crew, { subject: 'MAT', color: 'yellow', lessons: Object.fromEntries(dailyLessons) }),
    course2: courseOf(crew, {
      subject: 'ART',
      color: 'blue',
      lessons: {
        'lesson-1-ART': { day: 1, ...lessonAt(DAY[1]!) },
        'lesson-7-ART': { day: 7, ...lessonAt(DAY[1]!) },
      },
    }),
  },
}

/**
 * The group has a key with a suffix but a plain shortcut, so that it can stand beside its
 * successor, which has the same shortcut, in one record.
 */
const formerGrades = '5a 5b 6a 6b 7a 7b 8a 8b 9a 9b 10a Baerengruppe-old=Bärengruppe empty-old'
/**
 * Key and shortcut must not be mixed up here: 't2-old' is the key of one teacher and the shortcut
 * of another, whose key is 't3-old'.
 */
const formerTeachers = 'AR JK SJ t2-old=t1-old t3-old=t2-old'

/** The school has yet to change into the new year. */
export const oldSchoolYearTimetableSeed: TimetableSeed = {
  times: slotsOf(DAY),
  subjects: mathsAndArt,
  schoolyears: yearOf(previous),
  grades: gradesOf(formerGrades, previous),
  teachers: teachersOf(formerTeachers, previous),
}

/**
 * Former classes 5a to 9b have a counterpart one grade higher, such as 9b and 10b-new; there is no
 * new grade 5.
 */
const comingGrades =
  '6a-new 6b-new 7a-new 7b-new 8a-new 8b-new 9a-new 9b-new 10a-new 10b-new Baerengruppe-new=Bärengruppe'

/** The same, with the classes and teachers of the new year in place. */
export const oldAndNewSchoolYearTimetableSeed: TimetableSeed = {
  ...oldSchoolYearTimetableSeed,
  schoolyears: { ...yearOf(previous), ...yearOf(current, { active: false }) },
  grades: {
    ...gradesOf(formerGrades, previous),
    ...gradesOf(comingGrades, current),
  },
  teachers: {
    ...teachersOf(formerTeachers, previous),
    ...teachersOf('AR-new=AR JK-new SJ-new', current),
  },
}

/** Belongs to one of the schools that are made at a click. */
export const changingYearsTimetableSeed: TimetableSeed = {
  schoolyears: { ...yearOf(previous), ...yearOf(current, { active: false }) },
  grades: {
    ...gradesOf('5a-old 5b-old 10a-old empty-old', previous),
    ...gradesOf('6a-new 6b-new', current),
  },
  teachers: {
    ...teachersOf('AR-old JK-old SJ-old t2-old=t1-old t3-old=t2-old', previous),
    ...teachersOf('AR-new JK-new SJ-new', current),
  },
}

/**
 * Group and teacher, without suffix. Bears becomes 'Bears-old' in the previous year, led by
 * 'JK-old', and 'Bears-new' in the current one, with no teacher given. A further group needs its
 * teacher among the '-old' keys below.
 */
const groups = { Bears: 'JK', Angels: 'SJ', Rabbits: 'HU', Foxes: 'AR', Sharks: 'IB' }

/** A kindergarten that has changed into the new year already. */
export const kitaTimetableSeed: TimetableSeed = {
  times: [{ ...slotsOf([['08:00', '16:00']])[0]!, schoolyear_id: current.key, hour: 1 }],
  subjects: { KITA: { shortcut: 'KITA', name: 'Kita', color: 'red', schoolyear: current.key } },
  schoolyears: { ...yearOf(previous, { active: false }), ...yearOf(current) },
  grades: Object.fromEntries(
    Object.entries(groups).flatMap(([group, teacher]) => [
      [`${group}-old`, { shortcut: `${group}-old`, schoolyear_id: previous.key, grade_teachers: [`${teacher}-old`] }],
      [`${group}-new`, { shortcut: `${group}-new`, schoolyear_id: current.key }],
    ]),
  ),
  teachers: {
    ...teachersOf('AR-old JK-old SJ-old IB-old HU-old', previous),
    ...teachersOf('AR-new JK-new SJ-new IB-new HU-new', current),
  },
}
