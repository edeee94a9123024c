/*
 * Puts together descriptions of sample schools, looked up by name, from a few shared parts:
 * constants and small functions give provider, users and timetable, and the entries lay their own
 * fields over them. The spreads are shallow, so schools built from the same part share its user
 * and timetable objects, and changing one of these in place would reach the others. The dates in
 * the timetables are settled when the modules load, not when a school is picked. The tests expect
 * 20 entries, with an administrator as the first user of each.
 */
import type { SchoolDescription, SeedUser } from '@/api/sampleSchool'
import { complexTimetableSeed } from './complexTimetable'
import { basicTimetableSeed, changingYearsTimetableSeed, sevenDaysWeekTimetableSeed } from './smallTimetables'
import {
  administrator,
  classbookSchoolUsers,
  edgeCaseUsers,
  parent,
  student,
  studentsOf,
  studentsOfGrade5a,
  teacher,
  teachingAdministrator,
} from './userSets'
import { wholeSampleTimetableSeed } from './wholeSampleTimetable'

/**
 * The short name lets the shorthand { admin } produce the key admin. Wherever it is used it goes
 * first, because such keys keep their order and the tests take the first value of a set for the
 * administrator.
 */
const admin = administrator
const planner = { provider: 'kivo-planner' }
/**
 * Without "as const" the flag would widen from true to boolean. Spread into a school, it brings
 * the whole timetable field and would replace one set before it.
 */
const empty = { timetable: { empty_timetable: true as const } }

/**
 * Four entries rest on this one; three of them add just a type_key or a locale. The name
 * student5a1 is passed twice, for parent1 and in the list at the end, but student5a2 only for
 * parent2.
 */
const plainSchool = {
  ...planner,
  users: {
    admin,
    teacher1: teacher({ shortcut: 'AR' }),
    teacher2: teacher(),
    parent1: parent(studentsOf('student5a1')),
    parent2: parent(studentsOf('student5a2')),
    ...studentsOf('student5b1 student5b2 student5a1 studentNoGrade'),
  },
  timetable: basicTimetableSeed,
}

/** Keys and classes don't agree here, and one key stands for two people. */
const timetableTesters: Record<string, SeedUser> = {
  admin: teachingAdministrator,
  student: student('5a', { firstname: 'Student' }),
  teacher2: teacher(),
  parent1: parent(studentsOf('student5a1')),
  parent2: parent(studentsOf('student5a2')),
  student5b1: student('5b'),
  student5b2: student('5a'),
  student5a: student('5a'),
  student5a2: student('5b'),
  student5a3: student('5b'),
  student5a4: student('5b'),
  studentNoGrade: student(),
}

/** Its timetable is to come from another program. */
const sourceSchool = (provider: string) => ({
  provider,
  users: { admin, parent1: parent({ student5a1: student() }) },
  ...empty,
})
/**
 * Unlike sourceSchool it has no parent among its users, and it carries a state, whose type "as
 * const" keeps at the one literal.
 */
const newSchool = (provider: string) => ({ provider, users: { admin }, state: 'ONBOARDING' as const, ...empty })

/**
 * Each call gives a new outer object and a new users record, though the users in it and the
 * timetable stay shared.
 */
const classbookSchool = () => ({
  ...planner,
  users: { ...classbookSchoolUsers },
  timetable: wholeSampleTimetableSeed,
})
/**
 * User and course are given by key as plain strings, so the compiler won't notice when a key is
 * renamed elsewhere.
 */
const ownCourse = { user: 'student', grade: '5a', course: 'course5a1' }

/** Schools that are made at a click, each for trying out something else. */
export const sampleSchools: Record<string, SchoolDescription> = {
  BasicSchool: plainSchool,
  BasicSchoolWaterfallSearch: {
    ...planner,
    users: [admin, ...studentsOfGrade5a(35)],
    timetable: basicTimetableSeed,
  },
  EdgeCase: { ...planner, users: edgeCaseUsers, timetable: basicTimetableSeed },
  onboardingSchoolIndiware: newSchool('indiware-5'),
  onboardingSchoolTTPlanner: newSchool('kivo-planner'),
  virmoSchool: sourceSchool('virmo'),
  indiware5School: sourceSchool('indiware-5'),
  zovarur6SchoolLite: { ...sourceSchool('zovarur-6'), properties: { channels: 0, menu_type: 'zovarur-lite' } },
  aSc: sourceSchool('asc'),
  turboPlanner: sourceSchool('turbo-planner'),
  oldSchoolyear: {
    ...planner,
    users: {
      admin,
      parent1: parent({ student5a1: student('5a-old') }),
      parent2: parent({ student5a2: student('5a-old') }),
      student5b1: student('5b-old'),
      student5b2: student('5b-old'),
      student10a1: student('10a-old'),
      student10a2: student('10a-old'),
      studentNoGrade: student(),
    },
    timetable: changingYearsTimetableSeed,
  },
  ComplexTimetable: { ...planner, users: timetableTesters, timetable: complexTimetableSeed },
  sevenDaysWeekTimetable: { ...planner, users: timetableTesters, timetable: sevenDaysWeekTimetableSeed },
  ClassbookSchool: {
    ...classbookSchool(),
    'course-selection': [ownCourse, { user: 'student6a1', grade: '6a', course: 'course6a1' }],
  },
  SickNotesSchool: {
    ...classbookSchool(),
    properties: { channels: 1, 'channels.conferences': 1, 'classbooks.enabled': 0, 'sick-notes.enabled': 1 },
    'course-selection': [ownCourse],
  },
  PrimarySchool: { ...plainSchool, type_key: 'grundschule' },
  TurkishSchool: { ...plainSchool, locale: 'tr' },
  KitaSchoolYearChanged: { ...plainSchool, type_key: 'kita' },
  ClassbookOnlySchool: { ...classbookSchool(), properties: { channels: 0, menu_type: 'classbook-only' } },
  PeriodsSchool: {
    ...planner,
    users: { admin, teacher2: teacher(), parent1: parent(studentsOf('student5a1')) },
    properties: { 'timetables.periods': 1 },
    ...empty,
  },
}
