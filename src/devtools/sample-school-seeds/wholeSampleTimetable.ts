/*
 * Assembles the timetable of a sample school and a class book that fits it. Lists written as short
 * strings are matched by position: `coursesOf` pairs teacher, room and subject, and `lessonsOf`
 * reads the hours of a course from the one weekly plan, which 6a gets a day later than 5a.
 * Afterwards `course5a1` receives fixed lesson keys, to which `changes` refers. The class book
 * names its users, courses and categories by key, so a renamed key must be changed there too.
 */
import type { SeedCourse, SeedLesson, TimetableSeed } from '@/api/sampleSchool'
import { seedCurrentSchoolYear as current, dateText, inFirstYear, thisWeek } from './schoolYears'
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

/**
 * Six spans, as many as each row of `WEEK` has lessons; a seventh lesson there would find no time.
 */
const DAY = spansOf('08:00-08:45 08:50-09:35 09:50-10:35 10:40-11:25 11:40-12:25 12:30-13:15')
const rooms = 'A001 A002 A003 A101 A102 A103 B001 B002 B003 B101 B102 B103'
const teachers = 'XHJ JMK JLP MKR AMS AJD HUS MAR AMD PID REU BUD'
/**
 * The order matters: the first twelve go to the twelve teachers. LAT, the thirteenth, gets no
 * regular course and appears only in `changes`.
 */
const subjects = subjectsOf(
  'DE Deutsch red, MAT Mathe blue, EN Englisch brown, REL Religion pink, CH Chemie violet, ART Kunst purple, ' +
    'SP Sport yellow, BL Biologie green, GE Geschichte teal, PH Physik indigo, PO Politik orange, ' +
    'LIT Literatur red-dark, LAT Latein yellow',
)

/** What a class has from Monday to Friday. A star marks what is cancelled in every week. */
const WEEK = [
  'DE DE PH PH SP SP',
  'REL GE CH CH MAT* MAT',
  'EN EN PO PO LIT LIT',
  'BL BL MAT* MAT DE DE',
  'ART ART GE REL EN EN',
].map((day) => day.split(' '))

/** The lessons of a subject, each day so many days later, and Friday's on Monday. */
const lessonsOf = (subject: string, later: number): SeedLesson[] =>
  WEEK.flatMap((day, index) =>
    day.flatMap((taught, lesson) => {
      // With the star left on, a cancelled hour would match no subject and vanish from the plan.
      if (taught.replace('*', '') !== subject) return []
      // Only the class without a shift has cancelled hours: in 5a the fifth lesson on Tuesday and
      // the third on Thursday, in 6a none.
      const isCancelled = !later && taught.endsWith('*')
      const kind = isCancelled ? { kind: 'CANCLED' as const } : {}
      // Friday has index 4, so a day later is (4 + 1) % 5 + 1 = 1, Monday.
      return [{ day: ((index + later) % 5) + 1, ...lessonAt(DAY[lesson]!), ...kind }]
    }),
  )

const colours = ['red', 'blue', 'yellow']

/** Twelve courses: the first subject with the first teacher in the first room, and so on. */
function coursesOf(grade: string, later: number): [key: string, course: SeedCourse][] {
  const people = teachers.split(' ')
  const places = rooms.split(' ')
  return people.map((teacher, index) => {
    const subject = Object.keys(subjects)[index]!
    // Undefined from the fourth course on; the key is then left out of the details.
    const color = colours[index]
    const details = { subject, ...(color && { color }), lessons: lessonsOf(subject, later) }
    // The first one for 5a is `course5a1`, made from the text '5a;XHJ;A001'.
    return [`course${grade}${index + 1}`, courseOf(`${grade};${teacher};${places[index]}`, details)]
  })
}
/**
 * Both classes share teachers and rooms. The shift by a day keeps a teacher from having both at
 * the same hour.
 */
const courses = Object.fromEntries([...coursesOf('5a', 0), ...coursesOf('6a', 1)])

// what takes the place of a lesson names it
const german = courses['course5a1']!
// DE has four hours in the week, so the keys run from lesson-1 to lesson-4. `old_lesson` below
// relies on them.
courses['course5a1'] = {
  ...german,
  name: 'DE-Course-Seeder',
  lessons: Object.fromEntries(Object.values(german.lessons).map((lesson, index) => [`lesson-${index + 1}`, lesson])),
}
courses['course5a2'] = { ...courses['course5a2']!, name: 'MAT-Course-Seeder' }

const changes = {
  course1Substitution: courseOf('5a;JMK;C671', {
    subject: 'MAT',
    color: 'yellow',
    lessons: {
      'sub-1-SP': {
        day: 1,
        ...lessonAt(DAY[0]!),
        old_lesson: 'lesson-1',
        date: inFirstYear('11-22'),
        kind: 'SUBSTITUTION',
      },
    },
  }),
  course3Substitution: courseOf('6a;JLP;B81', {
    subject: 'LAT',
    lessons: [
      {
        day: 3,
        ...lessonAt(DAY[1]!),
        old_lesson: 'lesson-2',
        old_date: dateText(thisWeek(1, 1)),
        date: dateText(thisWeek(1, 3)),
        kind: 'MOVED_TO',
      },
    ],
  }),
}

const schoolyear = current.key
const message = 'This was made together with the sample school.'
/**
 * The date has to come without a time, since the entries append 00:00:00 to it.
 */
const entry = { user: 'student5a1', course: 'course5a1', name: 'Course-Seeder', date: inFirstYear('07-19') }
/**
 * `sick` must be a key of `absence_types` below.
 */
const absence = { schoolyear, comment: message, type: 'sick' }

const classbook = {
  notice_categories: { behaviour: { name: 'Behaviour', description: 'Behaviour' } },
  notices: {
    notice1: { user: 'student5a1', schoolyear, message, category: 'behaviour' },
    notice2: { user: 'student5a2', schoolyear, message, category: 'behaviour' },
  },
  homeworks: {
    homework1: { user: 'courseTeacher', schoolyear, message, expires_at: inFirstYear('07-31'), effort: 120 },
    homework2: { user: 'gradeTeacher', schoolyear, message, expires_at: inFirstYear('09-15'), effort: 60 },
  },
  absence_types: {
    sick: {
      name: 'Sick',
      description: 'Sick',
      category: 'sick',
      state: 'EXCUSED',
      is_statistical: true,
      is_public: true,
      is_choosable_excuser_only: false,
    },
  },
  absences: {
    absence1: { user: 'student5a1', begins_at: inFirstYear('06-01'), ends_at: inFirstYear('06-03'), ...absence },
    absence2: { user: 'student5a2', begins_at: inFirstYear('06-03'), ends_at: inFirstYear('06-05'), ...absence },
  },
  entries: {
    entry1: {
      ...entry,
      absence_checked_at: `${entry.date} 00:00:00`,
      lesson_kind: null,
      time_begins_at: '08:00:00',
      time_ends_at: '08:45:00',
    },
    entry2: {
      ...entry,
      absence_checked_at: `${entry.date} 00:00:00`,
      lesson_kind: 'SUBSTITUTION',
      time_begins_at: '08:50:00',
      time_ends_at: '09:35:00',
    },
  },
}

/** Two classes with every lesson of the week. Its class book names people of `classbookSchoolUsers`. */
export const wholeSampleTimetableSeed: TimetableSeed = {
  times: slotsOf(DAY),
  subjects,
  schoolyears: yearOf(current),
  grades: gradesOf('5a 5b 6a 7a 8a 9a'),
  bookables: roomsOf(rooms),
  teachers: teachersOf(teachers),
  courses: { ...courses, ...changes },
  classbook,
}
