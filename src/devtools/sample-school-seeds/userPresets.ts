/*
 * Puts together named sets of sample users for seeding a school, from the builders and ready-made
 * people of `userSets`. In a record the keys name the users, and a parent holds its children under
 * keys of their own. `outsiders` feeds two sets: `WebVirmoUsers` turns all of it into accounts,
 * while `IdmUsers` borrows a few ids from it. The sets are built once, when the module loads.
 */
import type { SeedUser, UserSet } from '@/api/sampleSchool'
import {
  administrator,
  edgeCaseUsers,
  named,
  parent,
  student,
  studentsOf,
  studentsOfGrade5a,
  teacher,
  teachingAdministrator,
} from './userSets'

const admin = administrator
/**
 * The default grade fits the keys of these children, which begin with `student5a`. Nothing derives
 * it from the key, so the two must be kept in step by hand.
 */
const child = (lastname: string, grade = '5a') => student(grade, { lastname })

/**
 * `studentNoGrade` can pass through `studentsOf` too: no class follows `student` in its key, so no
 * grade is set, while `student10a1` gets 10a.
 */
const basic: UserSet = {
  admin,
  courseTeacher: teacher({ shortcut: 'AR' }),
  gradeTeacher: teacher(),
  ...studentsOf('studentNoGrade student5b1 student5b2 student10a1 student10a2'),
  parent1: parent({ student5a3: child('Child1') }),
  parent2: parent({ student5a4: child('Child2') }),
  ...studentsOf('student5a1 student5a2'),
}

/**
 * The children 5a4 to 5a6 stand only inside their parents. Students listed on their own have other
 * keys, 5a1 to 5a3, so nobody is given twice.
 */
const classbook: UserSet = {
  admin: teachingAdministrator,
  courseTeacher: teacher({ shortcut: 'XHJ' }),
  gradeTeacher: teacher({ shortcut: 'JMK' }),
  ...studentsOf('student6a1 student6a2 student6a3 student6a4 student7a1 student7a2 student7a3 student7a4'),
  ...studentsOf('student8a1 student8a2 student8a3 student8a4 student9a1 student9a2 student9a3 student9a4'),
  studentNoGrade: student(),
  parent1: parent({ student5a4: child('Child1') }),
  parentMultiChild: parent({ student5a5: child('MultiChild1'), student5a6: child('MultiChild2') }),
  ...studentsOf('student5a1 student5a2 student5a3'),
}

/**
 * Takes people over under the keys they already have. The `!` only quiets the type checker: a
 * misspelt key would give an entry that is undefined.
 */
const of = (keys: string) => Object.fromEntries(keys.split(' ').map((key) => [key, edgeCaseUsers[key]!]))
/**
 * `teacherNoShortcut` is written out because `of` cannot rename: the same person is
 * `teacherWithoutShortcut` in `edgeCaseUsers`.
 */
const all: UserSet = {
  admin,
  courseTeacher: teacher({ shortcut: 'XHJ' }),
  gradeTeacher: teacher({ shortcut: 'JMK' }),
  ...of('teacher'),
  teacherNoShortcut: edgeCaseUsers['teacherWithoutShortcut']!,
  ...of('teacherNeutral teacherSigned parent parentNoGrade parentMultiChild parentCode1 signedParentCode1'),
  ...of('studentNeutralNoParent studentNoParent studentSignedWithoutParent'),
  ...studentsOf('student5a1 student5a2'),
  ...of('registeredParentMixed signedParentMixed'),
}

/** Their groups and shortcuts are those of `kitaTimetableSeed`. */
const kita: UserSet = {
  admin: { ...administrator, firstname: 'Marta', shortcut: 'MG-old' },
  teacherBears: teacher({ firstname: 'Jule', shortcut: 'JK-old' }),
  teacherAngels: teacher({ firstname: 'Sven', shortcut: 'SJ-old' }),
  teacherRabbits: teacher({ firstname: 'Hanna', shortcut: 'HU-old' }),
  teacherFoxes: teacher({ firstname: 'Arne', shortcut: 'AR-old' }),
  teacherSharks: teacher({ firstname: 'Ines', shortcut: 'IB-old' }),
  ...Object.fromEntries(
    ['Bears', 'Angels', 'Rabbits', 'Foxes', 'Sharks'].map((group) => [
      `parent${group}`,
      parent({ [`student${group}`]: student(`${group}-new`) }),
    ]),
  ),
}

/** People whom another system knows, with their ids there. */
const outsiders = {
  teacher1: ['Nele Brink', '0b7f5a52-6a0e-4c39-9d1c-5f8f2b1d7a01'],
  teacher2: ['Oskar Thoma', '4f6c1d7e-2b8a-4e0f-8c55-1a9e7d3b6c02'],
  student1: ['Lina Ahrens', '9a2e8b14-7c3d-4f61-a7b0-6d5c4e3f2a03'],
  student2: ['Milan Becht', 'c1d4f7a0-5e2b-4938-b6c1-0f9e8d7c6b04'],
  student3: ['Ayla Cetin', '27b9c6e3-1f8d-4a50-92e4-b3a2c1d0e905'],
  student4: ['Jonte Dorn', 'e8a5d2f1-4c7b-4062-8f9d-7a6b5c4d3e06'],
  student5: ['Romy Ebel', '5c3f0e9d-8b7a-4164-a5f3-2e1d0c9b8a07'],
  student6: ['Taro Fink', 'b2e1d0c9-6f5a-4b87-9c3e-8d7f6a5b4c08'],
  student7: ['Zoe Gerlach', '71f0a9b8-3d2c-4e15-bd64-4c3b2a1f0e09'],
  student8: ['Piet Harms', 'd6c5b4a3-9e8f-4701-8a2b-f1e0d9c8b710'],
  student9: ['Mila Ilgen', '3a4b5c6d-0e1f-4283-95a6-c7b8d9e0f111'],
  student10: ['Levi Jost', 'f9e8d7c6-2a3b-4495-a0b1-5d4e3f2a1b12'],
  student11: ['Edda Kern', '8d9e0f1a-7b6c-45a7-b2c3-e4f5a6b7c813'],
  student12: ['Hugo Lorey', '1e2f3a4b-5c6d-47b9-84d5-9a8b7c6d5e14'],
} satisfies Record<string, [name: string, id: string]>

const WebVirmoUsers: UserSet = {
  admin,
  ...Object.fromEntries(
    Object.entries(outsiders).map(([key, [name, external_source_id]]): [string, SeedUser] => {
      const details = { ...named(name), external_source_id }
      // The key alone decides the type: whatever does not begin with `teacher` becomes a student,
      // without a class.
      return [key, key.startsWith('teacher') ? teacher(details) : student(undefined, details)]
    }),
  ),
}

/**
 * Borrows only the id, not the name, and puts it into `external_id`, where `WebVirmoUsers` fills
 * `external_source_id`.
 */
const knownAs = (key: keyof typeof outsiders) => ({ external_id: outsiders[key][1]! })
const IdmUsers: UserSet = {
  admin,
  parent1: parent({ student5a1: student('5a', { lastname: 'Child1', ...knownAs('student9') }) }, knownAs('teacher2')),
  teacher1: teacher(knownAs('teacher1')),
  student1: student(undefined, knownAs('student1')),
}

/**
 * `whole5a` is an array, so its 36 users, an administrator and 35 students, have no keys.
 * `satisfies` checks each set and still keeps the exact preset names in the type.
 */
export const userPresets = {
  adminOnly: { admin },
  allAccountTypes: { admin, parent1: parent({ student5a1: child('Child1') }) },
  basic,
  classbook,
  whole5a: [admin, ...studentsOfGrade5a(35)],
  all,
  kita,
  WebVirmoUsers,
  IdmUsers,
} satisfies Record<string, UserSet>
