import { GRADES } from '../records/grade.ts'
import type { Person } from '../records/person.ts'
import { SUBJECTS, subjectOf } from './subjects.ts'

/** Minutes after midnight. */
const at = (hour: number, minute: number) => hour * 60 + minute

export interface Period {
  id: number
  hour: number
  begins: number
  ends: number
  type: 'LESSON' | 'BREAK'
}

export const PERIODS: Period[] = [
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
const HOURS = 8

export interface Room {
  id: number
  name: string
}

export interface Course {
  id: number
  grade_id: number
  /** place in the list of subjects */
  subject: number
  teacher_id: number
  room_id: number
}

export interface Lesson {
  id: number
  course: Course
  /** 1 is Monday */
  weekday: number
  hour: number
}

export interface Timetable {
  rooms: Room[]
  courses: Course[]
  lessons: Lesson[]
}

export function endOf({ hour }: Lesson, date: Date): Date {
  const { ends } = PERIODS.find((period) => period.hour === hour)!
  return new Date(new Date(date).setHours(0, ends, 0, 0))
}

/** Plans the week of all classes, hour by hour, so that nobody has to be in two places at once. */
export function createTimetable(people: Person[]): Timetable {
  const teachers = people.filter(
    ({ type, school_id, state, can }) =>
      type === 'TEACHER' && school_id === 3 && state === 'ACTIVE' && !can['manage-users'],
  )
  const rooms: Room[] = [
    ...GRADES.map((_, index) => String(101 + index + 88 * Math.floor(index / 12))),
    ...new Set(SUBJECTS.flatMap(({ room }) => room ?? [])),
  ].map((name, index) => ({ id: index + 1, name }))
  const courses = GRADES.flatMap((_, grade) =>
    SUBJECTS.map((subject, index): Course => {
      const able = teachers.filter((_, number) => subjectOf(number) === subject)
      return {
        id: (grade + 1) * 100 + index,
        grade_id: grade + 1,
        subject: index,
        // the class 7b has Anna in German
        teacher_id: able[(grade + 1) % able.length]!.id,
        room_id: subject.room ? rooms.find(({ name }) => name === subject.room)!.id : grade + 1,
      }
    }),
  )

  const open = new Map(courses.map((course) => [course, SUBJECTS[course.subject]!.hours as number]))
  const lessons: Lesson[] = []
  for (let hour = 1; hour <= HOURS; hour++)
    for (let weekday = 1; weekday <= 5; weekday++) {
      const busy = new Set<number>()
      const today = new Set(lessons.filter((lesson) => lesson.weekday === weekday).map(({ course }) => course))
      for (let turn = 0; turn < GRADES.length; turn++) {
        const grade_id = ((turn + hour * 7 + weekday) % GRADES.length) + 1
        const [next] = courses
          .filter((course) => course.grade_id === grade_id && open.get(course) && !busy.has(course.teacher_id))
          .sort((one, other) => Number(today.has(one)) - Number(today.has(other)) || open.get(other)! - open.get(one)!)
        if (!next) continue
        busy.add(next.teacher_id)
        open.set(next, open.get(next)! - 1)
        lessons.push({ id: lessons.length + 1, course: next, weekday, hour })
      }
    }
  return { rooms, courses, lessons }
}
