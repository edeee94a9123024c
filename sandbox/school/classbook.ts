import { clock } from '../clock.ts'
import { chance } from '../chance.ts'
import type { Item } from '../records/classbook.ts'
import { schoolDays } from '../records/holiday.ts'
import { entryId, occurrenceId } from '../records/lesson.ts'
import type { Person } from '../records/person.ts'
import { day, DAY, moment } from '../times.ts'
import { CATEGORIES, homeworkFor, NOTICES } from './homework.ts'
import { endOf, type Lesson, type Timetable } from './timetable.ts'

/** Around noon, so that a change of the clocks skips no day. */
const daysFrom = (date: Date, days: number) => day(new Date(new Date(date).setHours(12) + days * DAY))

/** The day of a course's next lesson. */
function nextDay({ lessons }: Timetable, { course }: Lesson, date: Date): string {
  const weekdays = lessons.filter((lesson) => lesson.course === course).map(({ weekday }) => weekday)
  const next = [...schoolDays(daysFrom(date, 1), daysFrom(date, 7))].find((later) => weekdays.includes(later.getDay()))
  return day(next!)
}

type Noted = Pick<Item, 'kind'> & { message: string; fields: Record<string, unknown> }

/** What a teacher noted in a lesson: perhaps a homework, perhaps something about a pupil. */
function notesOf(timetable: Timetable, pupils: Person[], lesson: Lesson, date: Date): Noted[] {
  const { below, one } = chance(occurrenceId(lesson, date) + 1)
  const homework = () => ({
    kind: 'homeworks' as const,
    message: one(homeworkFor(lesson.course.subject.name)),
    fields: {
      effort: one([10, 15, 20, 30, null]),
      expires_at: `${nextDay(timetable, lesson, date)} 08:00:00`,
      course_id: lesson.course.id,
    },
  })
  const notice = (category: number) => ({
    kind: 'notices' as const,
    message: one(NOTICES[category]!),
    fields: {
      // the first of a class is noticed more than others, so Ben's mother finds something to read
      users: [(below(3) ? one(pupils) : pupils[0]!).id],
      category_uuid: CATEGORIES[category]!.uuid,
      occurred_at: moment(endOf(timetable, lesson, date)).slice(0, 19),
    },
  })
  return [...(below(3) ? [] : [homework()]), ...(below(6) ? [] : [notice(below(NOTICES.length))])]
}

/** Homework and notices of the lessons of the last two weeks. */
export function createClassbook(timetable: Timetable, people: Person[]): Item[] {
  const pupils = people.filter(({ type, state }) => type === 'STUDENT' && state === 'ACTIVE')
  const today = clock.today()
  const lessons = timetable.lessons.filter(({ course }) => course.school_id === 3)
  return [...schoolDays(daysFrom(today, -14), day(today))]
    .flatMap((date) => lessons.map((lesson) => ({ lesson, date })))
    .filter(({ lesson, date }) => lesson.weekday === date.getDay() && endOf(timetable, lesson, date) < today)
    .flatMap(({ lesson, date }) => {
      const ofClass = pupils.filter(({ grade_id }) => !!grade_id && lesson.course.grade_ids.includes(grade_id))
      const updated_at = moment(endOf(timetable, lesson, date)).slice(0, 19)
      return notesOf(timetable, ofClass, lesson, date).map(({ kind, ...version }) => ({
        kind,
        entry_id: entryId(occurrenceId(lesson, date)),
        deleted_at: null,
        versions: [{ user_id: lesson.course.teacher_ids[0]!, updated_at, ...version }],
      }))
    })
    .map((item, index) => ({ id: index + 1, ...item }))
}
