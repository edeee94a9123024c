/*
 * Creates the people of the demo school together with a few accounts of other schools. Fixed
 * accounts and newcomers have small ids that other records refer to, and the rest are drawn by
 * chance with ids from 100 on. createPeople joins the lists, then lets some people leave, then
 * makes usernames unique, and this order matters. Children are linked by id across the lists: the
 * parent with id 9 names child 15, who comes only with createMoreAccounts. The timetable relies on
 * the order of the teachers here.
 */
import { chance } from '../chance.ts'
import { GRADES, gradeId } from '../records/grade.ts'
import { createPerson, tellTeachersApart, type Person } from '../records/person.ts'
import { LARGE } from './large.ts'
import { DAY, HOUR, later } from '../times.ts'
import { BOYS, GIRLS, MEN, SURNAMES, WOMEN } from './names.ts'
import { subjectOf } from './subjects.ts'

/**
 * Whoever holds 'manage-users' is also left out when createTimetable looks for teachers, so
 * granting it to a teacher takes them out of the plan and moves up the numbers of those behind.
 */
export const ADMINISTERS = {
  'manage-users': 1,
  'manage-links': 1,
  'manage-store-links': 1,
  'view-timetables': 1,
  'change-permissions': 1,
  'change-roles': 1,
  'view-timetable-planner': 1,
  'view-all-channels': 1,
  'manage-roles': 1,
  'generate-users': 1,
  'hard-delete': 1,
} as const

/** Those from here on belong to the class 7b. */
export const LATER_PUPILS = 3000

/** They can be signed in to. */
export const createAccounts = () => [
  account(7, 'Anna Weber', { type: 'TEACHER', role: 'Lehrerin', sex: 'f' }),
  account(8, 'Ben Keller', { type: 'STUDENT', role: 'Schüler', sex: 'm', grade_id: gradeId('7b') }),
  account(9, 'Cora Keller', {
    type: 'PARENT',
    role: 'Mutter von Ben',
    sex: 'f',
    children: [
      { id: 8, relation: 'MOTHER' },
      { id: 15, relation: 'MOTHER' },
    ],
  }),
  account(10, 'Cem Yilmaz', { type: 'STUDENT', role: 'Schüler', sex: 'm', grade_id: gradeId('7b') }),
  account(11, 'Ada Brandt', { type: 'TEACHER', role: 'Schulverwaltung', sex: 'f', can: ADMINISTERS }),
  account(12, 'Olga Roth', {
    type: 'TEACHER',
    role: 'Team von Kivo',
    sex: 'f',
    school_id: 1,
    can: { ...ADMINISTERS, 'manage-kivo': 1, 'manage-kivo-sales': 1 },
  }),
  // these two have yet to tell something, and belong to no group before
  account(13, 'Nils', { type: 'TEACHER', role: 'Lehrer', sex: '', state: 'PENDING' }),
  account(14, 'Dora Demir', {
    type: 'PARENT',
    role: 'Mutter von Nuri',
    sex: 'f',
    children: [{ id: 23, relation: null }],
    state: 'PENDING',
  }),
]

/** For what the others don't show: more children, other schools, people without a class or a child. */
export const createMoreAccounts = () => [
  account(15, 'Emma Keller', { type: 'STUDENT', role: 'Schülerin', sex: 'f', grade_id: gradeId('9a') }),
  account(16, 'Hugo Lenz', {
    type: 'TEACHER',
    role: 'Verwaltung einer großen Schule',
    sex: 'm',
    school_id: LARGE,
    can: ADMINISTERS,
  }),
  account(17, 'Lara Vogt', {
    type: 'STUDENT',
    role: 'Schülerin mit 40 Stunden am Tag',
    sex: 'f',
    school_id: LARGE,
    grade_id: 501,
  }),
  account(18, 'Pia Sand', { type: 'STUDENT', role: 'Schülerin ohne Klasse', sex: 'f' }),
  account(19, 'Rolf Sand', { type: 'PARENT', role: 'Vater ohne Kind', sex: 'm' }),
  account(24, 'Cora Keller', {
    type: 'PARENT',
    role: 'Cora an der großen Schule',
    sex: 'f',
    school_id: LARGE,
    username: 'cora2',
  }),
]

/** They have a letter with a code, and no account yet. */
const createNewcomers = () => [
  newcomer(20, 'Leni Sommer', 'leni23456789', {
    type: 'STUDENT',
    role: 'Schülerin',
    sex: 'f',
    grade_id: gradeId('7b'),
  }),
  newcomer(21, 'Timo Berg', 'timo23456789', { type: 'TEACHER', role: 'Lehrer', sex: 'm' }),
  newcomer(22, 'Paula Sommer', 'paula2345678', {
    type: 'PARENT',
    role: 'Mutter von Leni',
    sex: 'f',
    children: [
      { id: 20, relation: null },
      { id: 25, relation: null },
    ],
  }),
  newcomer(23, 'Nuri Demir', 'nuri23456789', {
    type: 'STUDENT',
    role: 'Schüler',
    sex: 'm',
    grade_id: gradeId('5a'),
  }),
  newcomer(25, 'Luis Sommer', 'luis23456789', {
    type: 'STUDENT',
    role: 'Schüler',
    sex: 'm',
    grade_id: gradeId('5a'),
  }),
]
/** They work with Olga. */
const createStaff = () =>
  ['Jonas Adler', 'Mira Lorenz', 'Pavel Novak'].map((name, index) =>
    createPerson(30 + index, name, {
      type: 'TEACHER',
      role: 'Team von Kivo',
      sex: index === 1 ? 'f' : 'm',
      school_id: 1,
      email: `${name.split(' ')[0]!.toLowerCase()}@kivo.example`,
    }),
  )
/**
 * The blank fields are what distinguishes a newcomer from a pending account: there is nothing to
 * sign in with except the code. Details come last and can replace any of these values.
 */
const newcomer = (id: number, name: string, code: string, details: Parameters<typeof createPerson>[2]) =>
  createPerson(id, name, {
    state: 'PENDING',
    code,
    username: '',
    email: '',
    password: '',
    locale: '', // that of the browser, until they choose one
    ...details,
  })

/**
 * The username is the first word of the name in small letters, so "Anna Weber" becomes "anna".
 * Details can override it, as the second account of Cora does with "cora2".
 */
const account = (id: number, name: string, details: Parameters<typeof createPerson>[2]) =>
  createPerson(id, name, { username: name.split(' ')[0]!.toLowerCase(), ...details })

/** The accounts, 40 teachers, 16 pupils in each class and a parent for every third of them. */
export function createPeople(): Person[] {
  // The fixed accounts come first, so in a clash of usernames they keep theirs and the generated
  // person gets the longer one.
  const people = [...createAccounts(), ...createNewcomers(), ...createStaff()]
  const { one, below } = chance(7)
  // Sex and first name are drawn together so that they fit each other. The surname is left to the
  // caller, because a parent takes that of the child.
  const adult = () => (below(2) ? { sex: 'f' as const, name: one(WOMEN) } : { sex: 'm' as const, name: one(MEN) })
  // Teachers get 100 to 139. Each class then uses 22 ids, 16 pupils and 6 parents, so the first
  // class has 140 to 161. The filters in retire depend on these ranges.
  let id = 100
  for (let count = 0; count < 40; count++) {
    const { sex, name } = adult()
    // Number 0 is Anna, so the first teacher generated is number 1. Together they are 41, just the
    // sum of the teachers in SUBJECTS. With count 3 the subject is still Deutsch, with count 4 it
    // is Mathematik. createTimetable numbers its teachers in the same order, so the role shown
    // fits the lessons given.
    const role = `${sex === 'f' ? 'Lehrerin' : 'Lehrer'} für ${subjectOf(count + 1).name}`
    people.push(createPerson(id++, `${name} ${one(SURNAMES)}`, { type: 'TEACHER', role, sex }))
  }
  GRADES.forEach((grade, index) => {
    for (let count = 0; count < 16; count++) {
      const sex = below(2) ? 'f' : 'm'
      const surname = one(SURNAMES)
      const firstname = one(sex === 'f' ? GIRLS : BOYS)
      const role = `${sex === 'f' ? 'Schülerin' : 'Schüler'} der ${grade}`
      // Class ids are the position in GRADES plus one, a rule the timetable shares.
      const pupil = createPerson(id++, `${firstname} ${surname}`, { type: 'STUDENT', role, sex, grade_id: index + 1 })
      people.push(pupil)
      // Only the counts 0, 3, 6, 9, 12 and 15 go on to get a parent, whose id directly follows
      // that of the child.
      if (count % 3) continue
      const parent = adult()
      const kin = `${parent.sex === 'f' ? 'Mutter' : 'Vater'} von ${firstname}`
      const details = {
        type: 'PARENT' as const,
        role: kin,
        sex: parent.sex,
        children: [{ id: pupil.id, relation: parent.sex === 'f' ? 'MOTHER' : 'FATHER' }],
      }
      people.push(createPerson(id++, `${parent.name} ${surname}`, details))
    }
  })
  // so many that calling the roll takes a while
  for (let more = 0; more < 12; more++) {
    const sex = below(2) ? 'f' : 'm'
    const name = `${one(sex === 'f' ? GIRLS : BOYS)} ${one(SURNAMES)}`
    const role = `${sex === 'f' ? 'Schülerin' : 'Schüler'} der 7b`
    // Their ids, 3000 to 3011, lie outside the range from which retire picks, so none of them
    // leaves the class.
    people.push(createPerson(LATER_PUPILS + more, name, { type: 'STUDENT', role, sex, grade_id: gradeId('7b') }))
  }
  people.push(...createMoreAccounts())
  // Has to come before usernames are compared: it blanks one account, whose former name then no
  // longer counts as taken.
  retire(people)
  const taken = new Set<string>()
  for (const person of people) {
    // Newcomers all have an empty username, which must stay empty and is no clash. Otherwise the
    // first in the list keeps the name and a later one gets the id appended: a second "cora" with
    // id 24 would become "cora24".
    if (person.username && taken.has(person.username)) {
      person.username += person.id
      person.email = `${person.username}@goethe.example`
    }
    taken.add(person.username)
  }
  tellTeachersApart(people)
  return people
}

/** Some accounts of the demo school have left it, and some people want to. */
function retire(people: Person[]): void {
  // An arbitrary but steady choice: every 61st id, which gives 190, 251, 312, 373, 434 and so on.
  // 129 would fit too but belongs to a teacher, and teachers stay because the timetable needs
  // them.
  const leaving = people.filter(({ type, id }) => type !== 'TEACHER' && id >= 100 && id < 3000 && id % 61 === 7)
  // They left 2, 7, 12, 17 and 22 days ago. The blanked account below is the fifth, id 434, so
  // there must be at least 14 classes for it to exist.
  leaving.slice(0, 5).forEach((person, index) => {
    Object.assign(person, { state: 'DELETED', left_at: later(-(2 + index * 5) * DAY) })
  })
  // one of them had never registered, and had no name yet
  Object.assign(leaving[4]!, { firstname: '', lastname: '', username: '', email: '', code: 'gone23456789' })
  // The next three, gone for 40, 70 and 100 days.
  leaving.slice(5, 8).forEach((person, index) => {
    Object.assign(person, { state: 'ARCHIVED', left_at: later(-(40 + index * 30) * DAY) })
  })
  // Checked after the changes above, so a parent who has just been marked as deleted or archived
  // isn't also asking to leave.
  const asking = people.filter(({ type, id, state }) => type === 'PARENT' && id >= 100 && state === 'ACTIVE')
  // Picks the 41st to 43rd of these parents. The requests are 1 day, 2 days and 1 hour, and 3 days
  // and 2 hours old.
  asking.slice(40, 43).forEach((person, index) => {
    person.deletion_requested_at = later(-(1 + index) * DAY - index * HOUR)
    person.deletion_email = person.email
  })
}
