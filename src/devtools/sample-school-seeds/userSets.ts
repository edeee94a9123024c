/*
 * Builds user records for sample schools. Small builders give an account its type and lay optional
 * details over it; `named` and `pending` produce such details, so `student(undefined,
 * pending(code, name))` describes a named student without a class whose account still waits. Two
 * ready-made collections are put together from these builders, one for the class book and one for
 * edge cases. Their objects are made once, at load, and shared by whoever imports them.
 */
import type { SeedUser } from '@/api/sampleSchool'

/**
 * Leaves out `type` and `grade` because the builders spread the details after them, where they
 * would replace what the builder has set.
 */
type Details = Omit<SeedUser, 'type' | 'grade'>

/**
 * Has no `type`; the teaching variant below adds one. The spread there is shallow, so both share
 * the same departments array.
 */
export const administrator: SeedUser = { departments: ['ADMIN', 'TEACHER'] }
export const teachingAdministrator: SeedUser = { type: 'TEACHER', ...administrator }

export const teacher = (details: Details = {}): SeedUser => ({ type: 'TEACHER', ...details })
/**
 * Without a grade the key is left out entirely instead of being set to undefined: spreading a
 * falsy value adds nothing.
 */
export const student = (grade?: string, details: Details = {}): SeedUser => ({
  type: 'STUDENT',
  ...(grade && { grade }),
  ...details,
})
/**
 * `childs` comes last, so the first argument wins over any children in the details.
 */
export const parent = (childs: Record<string, SeedUser>, details: Details = {}): SeedUser => ({
  type: 'PARENT',
  ...details,
  childs,
})

/** From "normal Parent": the last name may have several words. */
export function named(name: string): Details {
  // Only the first space separates: 'Signed Student MIXED' gives the first name Signed and the
  // last name Student MIXED.
  const [firstname = '', ...lastname] = name.split(' ')
  // A single word leaves no rest, so the last name is then an empty string, not undefined.
  return { firstname, lastname: lastname.join(' ') }
}
/** An account that waits for its owner. Those without a name are for anybody. */
export const pending = (code: string, name?: string): Details => ({ ...(name && named(name)), state: 'PENDING', code })

/** Students whose keys say their class: "student5a1 student6a2". */
export const studentsOf = (keys: string): Record<string, SeedUser> =>
  Object.fromEntries(keys.split(' ').map((key) => [key, student(/^student(\d+[a-z])/.exec(key)?.[1])]))

/** So many that a list has to be searched. */
export const studentsOfGrade5a = (count: number): SeedUser[] => Array.from({ length: count }, () => student('5a'))

/** The people of whom the class book of `wholeSampleTimetableSeed` speaks, and their classes. */
export const classbookSchoolUsers: Record<string, SeedUser> = {
  admin: teachingAdministrator,
  courseTeacher: teacher({ shortcut: 'XHJ' }),
  gradeTeacher: teacher({ shortcut: 'JMK' }),
  parent1: parent(studentsOf('student5a1')),
  student: student('5a', { firstname: 'Student' }),
  parentMultiChild: parent(studentsOf('student5a2 student5a3')),
  ...studentsOf('student5a1 student5a2 student5a3 student5a4 student6a1 student6a2 student6a3 student6a4'),
  ...studentsOf('student7a1 student7a2 student7a3 student7a4 student8a1 student8a2 student8a3 student8a4'),
  ...studentsOf('student9a1 student9a2 student9a3 student9a4'),
  studentNoGrade: student(),
}

/** Accounts of every kind, registered or not, with and without class, child and parent. */
export const edgeCaseUsers: Record<string, SeedUser> = {
  admin: administrator,
  parent: parent({ studentWithClass: student('5a', named('student With Class')) }, named('normal Parent')),
  parentNoGrade: parent({ studentNoGrade: student(undefined, named('student NoGrade')) }),
  parentMultiChild: parent(
    { student1: student('5a', named('student Child1')), student2: student(undefined, named('student Child2')) },
    named('parent MultiChild'),
  ),
  studentNoParent: student('5a', named('student NoParent')),
  teacher: teacher({ ...named('teacher Shortcut'), shortcut: 'AR' }),
  teacherWithoutShortcut: teacher(named('teacher NoShortcut')),
  parentCode1: parent({ studentCode1: student(undefined, pending('neutral.student')) }, pending('neutral.parent')),
  studentNeutralNoParent: student(undefined, pending('neutral.student.no.parent')),
  teacherNeutral: teacher(pending('neutral.teacher')),
  signedParentCode1: parent(
    { signedStudentCode1: student(undefined, pending('signed.student', 'Signed Student 1')) },
    pending('signed.parent', 'Signed Parent1'),
  ),
  studentSignedWithoutParent: student(undefined, pending('signed.student.no.parent', 'Singed Student')),
  teacherSigned: teacher(pending('signed.teacher', 'teacher Signed')),
  registeredParentMixed: parent(
    { signedStudentMixed: student(undefined, pending('signed.student.mixed', 'Signed Student MIXED')) },
    named('Registered Parent1 MIXED'),
  ),
  signedParentMixed: parent(
    { registeredStudentMixed: student(undefined, named('Registered Student MIXED')) },
    pending('signed.parent.mixed', 'Signed Parent1'),
  ),
}
