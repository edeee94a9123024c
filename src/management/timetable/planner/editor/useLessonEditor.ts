import { shallowRef, watch } from 'vue'
import type { Key } from '@/core/text/keys'
import { errorReporter } from '@/core/notices/errorReporter'
import { notice } from '@/core/notices/notices'
import { t } from '@/core/text/texts'
import { courseAlreadyExists, courses, type Course } from '@/models/timetable/courses'
import { lessons, lessonsOf, type Lesson, type PlannedLesson } from '@/models/timetable/lessons'
import { withParticipants, type Place } from '../moveLesson'
import type { Chosen, CourseChoice } from './courseChoice'
import { courseFor, joined } from './lessonCourse'
import { timezoneChanged } from './timezoneChanged'

const complain = (key: 'duplicated_lessons_warning' | 'duplicated_course_warning' | ErrorKey) =>
  notice({ type: 'error', text: t(`management.timetable_popover.${key}` satisfies Key) })
type ErrorKey = 'two_subjects_error' | 'add_subject_error' | 'add_timeframe_error' | 'add_date_day_error'

/** Tells us what the user can do nothing about. */
function report(lesson: PlannedLesson, fault: string): void {
  errorReporter.addBreadcrumb({ category: 'tt-planner', message: JSON.stringify(lesson), level: 'warning' })
  errorReporter.throwError(`tt-planner: ${fault}`)
}

interface Opened {
  /** the lesson that is changed, unless it is a new one */
  selectedLesson: () => Lesson | undefined
  /** where a new one takes place */
  timeParams: () => Place
}

const datesOf = ({ date, dates }: Pick<Lesson, 'date' | 'dates'>) => (dates?.length ? dates : [date])

/** A lesson and its course while they are edited. Both are copies until they are saved. */
export function useLessonEditor({ selectedLesson, timeParams }: Opened) {
  const lesson = shallowRef<PlannedLesson>()
  const course = shallowRef<Course>()
  watch(
    [() => selectedLesson()?.id, timeParams],
    () => {
      const opened = selectedLesson()
      lesson.value = opened && withParticipants(opened)
      course.value = courses.find(opened?.course_id)
    },
    { immediate: true },
  )

  /** An opened lesson stays where it is. */
  function place(): Place & Pick<Lesson, 'dates'> {
    const opened = selectedLesson()
    if (!opened) return { ...timeParams(), dates: [] }
    const { day, date, dates, time_id, time_begins_at, time_ends_at, hour } = opened
    return { day, date, dates, time_id, time_begins_at, time_ends_at, hour }
  }
  /** Whether a course has another lesson then. */
  function isTaken(by: Course): boolean {
    const [wanted, opened] = [place(), selectedLesson()]
    return lessonsOf(by).some(
      (other) =>
        other.id !== opened?.id &&
        other.day === wanted.day &&
        other.time_begins_at === wanted.time_begins_at &&
        other.time_ends_at === wanted.time_ends_at &&
        datesOf(other).some((date) => datesOf(wanted).includes(date)),
    )
  }

  function selectCourse({ course: chosen, lesson: earlier, teachers, grades, bookables }: CourseChoice): void {
    if (isTaken(chosen)) return complain('duplicated_lessons_warning')
    const start = selectedLesson() ? lesson.value : { ...lessons.make(), ...earlier, id: '', bookables }
    lesson.value = { ...start!, teachers, grades, course_id: chosen.id, ...place() }
    course.value = joined(chosen, { teachers, grades })
  }

  function createCourse(chosen: Chosen, color: string): void {
    const [subject, ...others] = chosen.subjects
    if (!subject) return complain('add_subject_error')
    if (others.length) return complain('two_subjects_error')
    const { teachers, grades } = chosen
    course.value = { ...courseFor(subject, chosen), color }
    lesson.value = { ...lessons.make(), id: selectedLesson()?.id ?? '', teachers, grades, bookables: [], ...place() }
  }

  /** The id of the lesson, unless something is wrong with it. */
  function save(): Lesson['id'] | undefined {
    if (!course.value || !lesson.value) return undefined
    if (courseAlreadyExists(course.value)) return void complain('duplicated_course_warning')
    courses.updateAndPush(course.value)
    const next = { ...lesson.value, id: lesson.value.id || crypto.randomUUID(), course_id: course.value.id }
    if (!next.time_begins_at && !next.time_ends_at) {
      report(next, 'lesson without time')
      return void complain('add_timeframe_error')
    }
    if (timezoneChanged(next)) {
      report(next, 'lesson date is on a different day')
      return void complain('add_date_day_error')
    }
    lessons.updateAndPush(next)
    return next.id
  }

  function deleteLesson(): void {
    if (lesson.value?.id) lessons.deleteAndPush(lesson.value)
  }

  return { lesson, course, selectCourse, createCourse, save, deleteLesson }
}
