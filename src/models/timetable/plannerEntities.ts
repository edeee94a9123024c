import type { PlannerReply } from '@/api/replies/timetable'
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
