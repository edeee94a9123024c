/*
 * Fills the school with id 5 with classes, teachers, pupils, parents and a full timetable, all
 * pushed into the arrays of the platform it is given. The steps build on each other: classes come
 * before pupils, who need a grade_id, and teachers and pupils before parents, who find their child
 * by its position in the people array. Rooms and lessons are then derived from the teacher's
 * position, so neither has to be searched for a free place. The entry point does this for that one
 * school id and ignores others.
 */
import { chance } from '../chance.ts'
import type { Platform } from '../platform.ts'
import { createPerson, tellTeachersApart, type Person } from '../records/person.ts'
import { schoolYearsOf } from '../records/school.ts'
import { state } from '../state.ts'
import { BOYS, GIRLS, MEN, SURNAMES, WOMEN } from './names.ts'
import { createPeriods, type Course } from './timetable.ts'

/** A school of the size that real ones have, for people who look after speed. */
export const LARGE = 5

/**
 * Ten trades with three years each give 30 classes. Changing the number of trades also changes how
 * the teachers are spread over the classes below.
 */
const TRADES = 'Bau Elektro Gastro Gesundheit Handel Holz IT Metall Pflege Technik'.split(' ')
const SUBJECTS = [
  ...['Deutsch D red', 'Englisch E orange', 'Mathematik M blue', 'Politik PO brown', 'Sport SP green'],
  ...[
    'Religion REL violet',
    'Wirtschaft WI teal',
    'Fachtheorie FT indigo',
    'Fachpraxis FP yellow',
    'Informatik INF cyan',
  ],
]
const FAMILIES = [...SURNAMES, 'Müller', 'Schmidt', 'Meyer']
/**
 * Five weekdays with eight hours each. The number of subjects should divide it evenly, as 40 / 10
 * gives each course four whole slots.
 */
const SLOTS = 40
const TEACHERS = 150
const PUPILS = 40

/**
 * 1,500 people and 1,500 courses. The week has 40 lessons, and in each of them every teacher teaches: 6,000 in all. Every
 * class has 40 lessons a day, five at a time, of which its pupils take one.
 */
const furnished = state((platform) => {
  const { people, grades, timetable, schools } = platform
  const school = schools.find(({ id }) => id === LARGE)!
  const year_id = schoolYearsOf(school).find(({ id }) => id === school.active_year_id)!.id
  const { below, one } = chance(LARGE)
  // Marks where the new people begin, both for finding pupils by position and for the count
  // returned at the end.
  const known = people.length
  const add = (id: number, type: Person['type'], role: string, details: Partial<Person> = {}) => {
    const sex = below(2) ? 'f' : 'm'
    const names = type === 'STUDENT' ? { f: GIRLS, m: BOYS } : { f: WOMEN, m: MEN }
    const person = createPerson(id, `${one(names[sex])} ${one(FAMILIES)}`, {
      type,
      role,
      sex,
      school_id: LARGE,
      ...details,
    })
    // Both strings are built from the old username before Object.assign writes, so the id is
    // appended once to each. The id keeps people of the same name apart.
    people.push(
      Object.assign(person, {
        username: `${person.username}.${id}`,
        email: `${person.username}.${id}@humboldt.example`,
      }),
    )
    return person
  }

  // Ids run from 501 for the first trade in year 1 to 530 for the last in year 3. An account in
  // people.ts relies on 501 being there.
  const classes = TRADES.flatMap((trade, index) =>
    [1, 2, 3].map((year) => ({ id: 501 + index * 3 + year - 1, school_id: LARGE, year_id, name: `${trade} ${year}` })),
  )
  grades.push(...classes)
  const teachers = Array.from({ length: TEACHERS }, (_, index) => add(20_000 + index, 'TEACHER', 'Lehrkraft').id)
  tellTeachersApart(people.filter(({ school_id }) => school_id === LARGE))
  for (const [index, { id, name }] of classes.entries())
    for (let count = 0; count < PUPILS; count++)
      add(21_000 + index * PUPILS + count, 'STUDENT', `Klasse ${name}`, { grade_id: id })
  for (let count = 0; count < 150; count++) {
    // Pupils start right behind the 150 teachers, and every eighth gets a parent, which makes five
    // per class. The last index is 149 * 8 = 1192, still within the 1,200 pupils. Parents are
    // appended behind them and so don't shift these positions.
    const child = people[known + TEACHERS + count * 8]!
    add(23_000 + count, 'PARENT', `Familie von ${child.firstname}`, { children: [{ id: child.id, relation: 'OTHER' }] })
  }

  const subjects = SUBJECTS.map((words, index) => {
    const [name = '', shortcut = '', color = ''] = words.split(' ')
    return { id: 501 + index, school_id: LARGE, name, shortcut, color }
  })
  // One room per teacher, H101 to H250, so two courses can't meet in the same room at once.
  const rooms = teachers.map((_, index) => ({ id: 501 + index, school_id: LARGE, name: `H${101 + index}` }))
  timetable.subjects.push(...subjects)
  timetable.rooms.push(...rooms)
  timetable.periods.push(...createPeriods(LARGE, 500))
  const blocks = SUBJECTS.length
  for (const [place, teacher] of teachers.entries())
    for (let block = 0; block < blocks; block++) {
      // In one block the 150 teachers spread over 30 classes, five to each. The step of 7 shares
      // no factor with 30, so a teacher meets ten different classes: the first has the indexes 0,
      // 7, 14, 21, 28, 5, 12, 19, 26 and 3.
      const grade = classes[(place + block * 7) % classes.length]!
      const course: Course = {
        id: 20_000 + place * blocks + block,
        school_id: LARGE,
        subject: subjects[(place + block) % subjects.length]!,
        grade_ids: [grade.id],
        teacher_ids: [teacher],
        room_id: rooms[place]!.id,
        choice: `${grade.name}, ${block + 1}. Block`,
      }
      timetable.courses.push(course)
      // Block 0 takes slots 0 to 3, block 1 slots 4 to 7, and so on. Slot 7 becomes weekday 3,
      // hour 2.
      for (let slot = (block * SLOTS) / blocks; slot < ((block + 1) * SLOTS) / blocks; slot++) {
        const id = 20_000 + place * SLOTS + slot
        timetable.lessons.push({ id, course, weekday: (slot % 5) + 1, hour: Math.floor(slot / 5) + 1 })
      }
    }
  return { people: people.length - known }
})

/** Fills a school when somebody looks at it for the first time. Only the large one is empty before. */
export function furnish(platform: Platform, school_id: number): void {
  if (school_id === LARGE) furnished(platform)
}
