import type { Id, LessonReply, PlannerReply } from '@/api/replies/timetable'
import { batch } from '@/models/records/SortedList'
import { bookables } from './bookables'
import { courses } from './courses'
import { grades } from './grades'
import { holidays } from './holidays'
import { lessonBookable, lessonGrade, lessons, lessonTeacher } from './lessons'
import { subjects } from './subjects'
import { teachers } from './teachers'
import { times } from './times'
import { timetable_meta } from './timetableMeta'

/** What the planner edits. The tables hold either its data or those that the school has published. */
export function storePlannerEntities(data: PlannerReply): void {
  batch(() => {
    subjects.insertOrUpdate(data.subjects ?? [])
    bookables.insertOrUpdate(data.bookables ?? [])
    teachers.insertOrUpdate(data.teachers ?? [])
    grades.insertOrUpdate(data.grades ?? [])
    times.insertOrUpdate(data.times ?? [])
    courses.insertOrUpdate(data.courses ?? [])
    lessons.insertOrUpdate(data.lessons ?? [])
    holidays.insertOrUpdate(data.holidays ?? [])
    timetable_meta.insertOrUpdate(data.timetable_meta ?? [])
  })
}

const tables = [subjects, bookables, teachers, grades, times, courses, lessons, holidays, timetable_meta]
const pivots = [lessonGrade, lessonTeacher, lessonBookable]

export const emptyTimeTableEntities = () => batch(() => [...tables, ...pivots].forEach((table) => table.deleteAll()))

type Links = Partial<Record<`${'teachers' | 'grades' | 'bookables'}_pivot`, Record<string, Id>[]>>
type Placed = Pick<LessonReply, 'id' | 'course_id' | 'day' | 'time_id' | 'date' | 'dates'>

/** When a lesson takes place, where and with whom, as a text that can be compared. */
const placeOf = ({ id, course_id, day, time_id, date, dates }: Placed, people: readonly Id[][]) =>
  [
    [id, course_id, day, time_id],
    dates?.length ? dates : [date],
    ...people.map((ids) => [...new Set(ids)].sort()),
  ].join(' ')

/** The places of all lessons, as the screen shows them. */
export const shownPlaces = (): string[] =>
  lessons
    .all()
    .map((lesson) =>
      placeOf(lesson, [
        lessonTeacher.where('lesson_id', lesson.id).map(({ teacher_id }) => teacher_id),
        lessonGrade.where('lesson_id', lesson.id).map(({ grade_id }) => grade_id),
        lessonBookable.where('lesson_id', lesson.id).map(({ bookable_id }) => bookable_id),
      ]),
    )

/** The same, as the planner has them. It names who takes part by links, or by their records. */
export const plannedPlaces = (data: PlannerReply): string[] =>
  (data.lessons ?? []).map((lesson: LessonReply & Links) =>
    placeOf(lesson, [
      lesson.teachers_pivot?.map((link) => link['teacher_id']!) ?? lesson.teachers?.map(({ id }) => id) ?? [],
      lesson.grades_pivot?.map((link) => link['grade_id']!) ?? lesson.grades?.map(({ id }) => id) ?? [],
      lesson.bookables_pivot?.map((link) => link['bookable_id']!) ?? lesson.bookables?.map(({ id }) => id) ?? [],
    ]),
  )
