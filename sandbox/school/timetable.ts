/*
 * Defines the records of a timetable and plans the week of the demo school. Courses are made
 * first, one for each class and subject, then lessons are handed out slot by slot, and at last the
 * second languages go into hours that year 9 has left free. The plan is greedy and doesn't go back
 * on a choice, so a class may simply have a free hour. Class ids, room ids and positions in GRADES
 * are tied together by adding one. The lookups at the top work for any school whose periods are in
 * the timetable.
 */
import { GRADES } from '../records/grade.ts'
import type { Person } from '../records/person.ts'
import { SUBJECTS, subjectOf } from './subjects.ts'

/** Minutes after midnight. */
const at = (hour: number, minute: number) => hour * 60 + minute

interface Entity {
  id: number
  school_id: number
}

export interface Period extends Entity {
  hour: number
  begins: number
  ends: number
  type: 'LESSON' | 'BREAK'
}

/**
 * Lessons have an id equal to their hour. Breaks have hour 0, so looking up a lesson by its hour
 * can't find one of them, and their ids follow behind the eight lessons.
 */
const hours: Omit<Period, 'school_id'>[] = [
  { id: 1, hour: 1, begins: at(8, 0), ends: at(8, 45), type: 'LESSON' },
  { id: 2, hour: 2, begins: at(8, 50), ends: at(9, 35), type: 'LESSON' },
  { id: 9, hour: 0, begins: at(9, 35), ends: at(9, 55), type: 'BREAK' },
  { id: 3, hour: 3, begins: at(9, 55), ends: at(10, 40), type: 'LESSON' },
  { id: 4, hour: 4, begins: at(10, 45), ends: at(11, 30), type: 'LESSON' },
  { id: 10, hour: 0, begins: at(11, 30), ends: at(11, 45), type: 'BREAK' },
  { id: 5, hour: 5, begins: at(11, 45), ends: at(12, 30), type: 'LESSON' },
  { id: 6, hour: 6, begins: at(12, 35), ends: at(13, 20), type: 'LESSON' },
  { id: 7, hour: 7, begins: at(14, 0), ends: at(14, 45), type: 'LESSON' },
  { id: 8, hour: 8, begins: at(14, 50), ends: at(15, 35), type: 'LESSON' },
]
/** The day of a school. Its ids follow those of the Goethe-Schule. */
export const createPeriods = (school_id: number, after = 0): Period[] =>
  hours.map((period) => ({ ...period, id: after + period.id, school_id }))
export const PERIODS = createPeriods(3)
const HOURS = 8

export interface Subject extends Entity {
  name: string
  shortcut: string
  color: string
}

export interface Room extends Entity {
  name: string
}

export interface Course extends Entity {
  subject: Subject
  grade_ids: number[]
  teacher_ids: number[]
  room_id: number | null
  /** Pupils take one of the courses that have the same choice. */
  choice?: string
}

export interface Lesson {
  id: number
  course: Course
  /** 1 is Monday */
  weekday: number
  /** number of the period */
  hour: number
}

export interface Timetable {
  periods: Period[]
  subjects: Subject[]
  rooms: Room[]
  courses: Course[]
  lessons: Lesson[]
}

/**
 * Hours repeat between schools, so the school has to match as well. A lesson without a matching
 * period falls back to the first hour, 8:00 to 8:45, instead of failing.
 */
export const periodOf = ({ periods }: Timetable, { course, hour }: Pick<Lesson, 'course' | 'hour'>): Period =>
  periods.find((period) => period.school_id === course.school_id && period.hour === hour) ?? PERIODS[0]!

export function endOf(timetable: Timetable, lesson: Lesson, date: Date): Date {
  // The whole time is passed as minutes and setHours carries them over: 525 becomes 8:45 local
  // time. The date is copied first because setHours changes the object it is called on.
  return new Date(new Date(date).setHours(0, periodOf(timetable, lesson).ends, 0, 0))
}

const LANGUAGES = [
  { name: 'Französisch', shortcut: 'F', color: 'cyan' },
  { name: 'Latein', shortcut: 'L', color: 'brown' },
  { name: 'Spanisch', shortcut: 'S', color: 'orange' },
]

/** Plans the week of all classes, hour by hour, so that nobody has to be in two places at once. */
export function createTimetable(people: Person[]): Timetable {
  const school_id = 3
  // The position in this list is the number that subjectOf expects, so the order of people decides
  // who teaches what.
  const teachers = people.filter(
    (person) =>
      person.type === 'TEACHER' && person.school_id === 3 && person.state === 'ACTIVE' && !person.can['manage-users'],
  )
  // Class rooms come first, so the room of a class has the same id as the class. Twelve fit on a
  // floor: index 11 is room 112, index 12 is 101 + 12 + 88 = 201. The special rooms follow, each
  // once, and subjects without one add nothing.
  const rooms: Room[] = [
    ...GRADES.map((_, index) => String(101 + index + 88 * Math.floor(index / 12))),
    ...new Set(SUBJECTS.flatMap(({ room }) => room ?? [])),
  ].map((name, index) => ({ id: index + 1, school_id, name }))
  const subjects: Subject[] = [...SUBJECTS, ...LANGUAGES].map(({ name, shortcut, color }, index) => ({
    id: index + 1,
    school_id,
    name,
    shortcut,
    color,
  }))
  const planned = GRADES.flatMap((_, grade) =>
    SUBJECTS.map((subject, index) => {
      // Compares the very objects of SUBJECTS, so a copy of a subject wouldn't match.
      const trained = teachers.filter((_, number) => subjectOf(number) === subject)
      // where those have left the school, others have to step in
      const able = trained.length ? trained : teachers
      // Teachers take turns by class id: with five of them, classes 5 and 10 both get the first.
      // Who teaches 7b therefore depends on its place in GRADES and on the number of teachers for
      // German.
      const course: Course = {
        id: (grade + 1) * 100 + index,
        school_id,
        subject: subjects[index]!,
        grade_ids: [grade + 1],
        // the class 7b has Anna in German
        teacher_ids: [able[(grade + 1) % able.length]!.id],
        room_id: subject.room ? rooms.find(({ name }) => name === subject.room)!.id : grade + 1,
      }
      return { course, hours: subject.hours as number }
    }),
  )
  const courses = planned.map(({ course }) => course)

  // Hours still to be placed for each course. A class needs 29 a week, which leaves 11 of its 40
  // slots empty even if everything fits.
  const open = new Map(planned.map(({ course, hours }) => [course, hours]))
  const lessons: Lesson[] = []
  // The hour is the outer loop, so the first hour of all five days is filled before any second
  // one. Lessons gather in the morning and gaps in the afternoon, where the languages look first.
  for (let hour = 1; hour <= HOURS; hour++)
    for (let weekday = 1; weekday <= 5; weekday++) {
      const busy = new Set<number>()
      // Courses already placed on this day in earlier hours, used to avoid giving a class the same
      // subject twice a day.
      const today = new Set(lessons.filter((lesson) => lesson.weekday === weekday).map(({ course }) => course))
      for (let turn = 0; turn < GRADES.length; turn++) {
        // Each class gets one turn per slot, but the starting point shifts with hour and day, so
        // it isn't the same class that finds the teachers still free every time.
        const grade_id = ((turn + hour * 7 + weekday) % GRADES.length) + 1
        // Courses not yet taught today go first, then those with the most hours left. Equal ones
        // keep the order of SUBJECTS. A second lesson on one day is still possible when nothing
        // else is.
        const [next] = courses
          .filter((course) => course.grade_ids[0] === grade_id && open.get(course) && !busy.has(course.teacher_ids[0]!))
          .sort((one, other) => Number(today.has(one)) - Number(today.has(other)) || open.get(other)! - open.get(one)!)
        if (!next) continue
        busy.add(next.teacher_ids[0]!)
        open.set(next, open.get(next)! - 1)
        lessons.push({ id: lessons.length + 1, course: next, weekday, hour })
      }
    }

  const timetable = { periods: PERIODS, subjects, rooms, courses, lessons }
  // Must run after the loop, since it searches the finished plan for gaps. It appends to the same
  // courses and lessons arrays.
  addLanguages(timetable, teachers)
  return timetable
}

/** The classes of a year learn a second language together, each pupil one of three, when they and three teachers are free. */
function addLanguages({ subjects, rooms, courses, lessons }: Timetable, teachers: Person[]): void {
  const grade_ids = GRADES.flatMap((name, index) => (name.startsWith('9') ? index + 1 : []))
  const at = (weekday: number, hour: number) =>
    lessons.filter((lesson) => lesson.weekday === weekday && lesson.hour === hour).map(({ course }) => course)
  // In order of preference: the seventh hour, then the eighth, then the sixth, each on Tuesday and
  // Thursday before the other days.
  const slots = [7, 8, 6].flatMap((hour) => [2, 4, 1, 3, 5].map((weekday) => ({ weekday, hour })))
  // A slot counts only if no class of the year has a lesson in it. Looking at the first class of a
  // course is enough, as each course planned so far has just one.
  const free = slots.filter(
    ({ weekday, hour }) => !at(weekday, hour).some((course) => grade_ids.includes(course.grade_ids[0]!)),
  )
  const [first, second] = free
  // Two common gaps are needed. With fewer there are no language courses at all.
  if (!first || !second) return
  const busy = [first, second].flatMap(({ weekday, hour }) => at(weekday, hour).flatMap((course) => course.teacher_ids))
  // Ids up to 99 are the fixed accounts, whose timetables stay as they are. The last three
  // teachers free in both slots are taken, and there have to be three.
  const able = teachers.filter(({ id }) => id > 99 && !busy.includes(id)).slice(-LANGUAGES.length)
  LANGUAGES.forEach(({ name }, index) => {
    // Each language uses the room of one class of the year, which is empty because that class has
    // no other lesson then. This needs at least three classes in year 9. The three courses share
    // one grade_ids array, so a change to one would show in all.
    const course: Course = {
      id: 9001 + index,
      school_id: 3,
      subject: subjects.find((subject) => subject.name === name)!,
      grade_ids,
      teacher_ids: [able[index]!.id],
      room_id: rooms[grade_ids[index]! - 1]!.id,
      choice: 'Zweite Fremdsprache',
    }
    courses.push(course)
    // All three languages take the same two slots, so a pupil can attend just one of them. Ids go
    // on from the last planned lesson.
    for (const slot of [first, second]) lessons.push({ id: lessons.length + 1, course, ...slot })
  })
}
